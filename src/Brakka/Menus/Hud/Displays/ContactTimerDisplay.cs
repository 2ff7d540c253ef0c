using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>In modes that ask for contact: how long the player may still go without touching an opponent, once it becomes urgent.</summary>
[FindsParts]
public sealed class ContactTimerDisplay : Component
{
    const double UpdateInterval = 0.05;

    /// <summary>Seconds left from which it is seen.</summary>
    public float ShowFromTimeLeft = 15;

    public SceneObject Box = null!;
    public Label SecondsText = null!, HundredthsText = null!;

    int shownSeconds = -1, shownHundredths = -1;
    double lastUpdate = double.MinValue;

    protected override void Tick()
    {
        var timer = DestructionGameState.Instance.OrNull() is { AreContactTimersEnabled: true } state ? state.ContactTimer : null;
        Box.IsActive = timer is not null && timer.RemainingTime < ShowFromTimeLeft;
        if (timer is null || !Box.IsActive || Clock.Time - lastUpdate < UpdateInterval) return;
        lastUpdate = Clock.Time;
        int left = (int)(timer.RemainingTime * 100 + 0.001f);
        if (left / 100 != shownSeconds) SecondsText.Text = NumberText.Of(shownSeconds = left / 100);
        if (left % 100 != shownHundredths) HundredthsText.Text = NumberText.OfHundredths(shownHundredths = left % 100);
    }
}
