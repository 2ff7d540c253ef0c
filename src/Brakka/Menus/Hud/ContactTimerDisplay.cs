/*
 * Reads the local contact timer each tick and shows its box while there is one. Visibility follows
 * at once, but the digits change at most twenty times a second.
 */
using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How long the player may still go without touching an opponent, in modes that ask for it.</summary>
[FindsParts]
public sealed class ContactTimerDisplay : Component
{
    const double UpdateInterval = 0.05;

    public SceneObject Box = null!;
    public Label SecondsText = null!, HundredthsText = null!;

    int shownSeconds = -1, shownHundredths = -1;
    double lastUpdate = double.MinValue;

    protected override void Tick()
    {
        var timer = DestructionGameState.Instance.OrNull() is { AreContactTimersEnabled: true } state ? state.ContactTimer : null;
        Box.IsActive = timer is not null;
        if (timer is null || Clock.Time - lastUpdate < UpdateInterval) return;
        lastUpdate = Clock.Time;
        // Hundredths as a whole number: 12.34 s gives 1234, shown as 12 and 34. The small addend
        // keeps 1233.9999 from being cut to 1233.
        int left = (int)(timer.RemainingTime * 100 + 0.001f);
        if (left / 100 != shownSeconds) SecondsText.Text = NumberText.Of(shownSeconds = left / 100);
        if (left % 100 != shownHundredths) HundredthsText.Text = NumberText.OfHundredths(shownHundredths = left % 100);
    }
}
