/*
 * Works out each tick which whole second of the countdown it is, and acts when that second
 * changes. Show then pops up the number with its sound, once per second; outside the countdown the
 * label is hidden.
 */
using Brakka.Rules;
using Halcyra.Devices;
using Halcyra.Sessions;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Counts down to the start of a round.</summary>
[FindsParts]
public sealed class CountdownDisplay : Component
{
    const float FadeTime = 0.2f, StayTime = 0.6f, StartScale = 2;

    public Label Number = null!;
    public string GoText = "Go!";
    public Color GoColor = Color.White;
    public SoundClip? TickClip, GoClip;

    Color numberColor;
    int shown = int.MinValue;

    protected override void OnCreate()
    {
        numberColor = Number.Color;
        Number.Object.IsActive = false;
    }

    protected override void Tick()
    {
        var rounds = BrakkaGameState.Instance.OrNull()?.RoundManager;
        // The lowest float means no countdown, so isCounting is false whenever rounds is null.
        float left = rounds is { HasCountdownStarted: true, IsRoundInProgress: true } ? rounds.CountdownEndTime - (float)NetplayManager.Time : float.MinValue;
        // With a duration of 3.5 nothing is seen until 3.0 is left. From 0 down to -1 the ceiling
        // is 0, which gives the go text its second.
        bool isCounting = left > -1 && left <= MathF.Floor(rounds!.CountdownDuration); // Only whole seconds: before the first one is a moment to look round.
        int second = isCounting ? (int)MathF.Ceiling(left) : int.MinValue;
        if (second == shown) return;
        shown = second;
        if (second >= 0) Show(second);
        else Number.Object.IsActive = false;
    }

    void Show(int second)
    {
        Number.Text = second > 0 ? NumberText.Of(second) : GoText;
        Number.Color = second > 0 ? numberColor : GoColor;
        Popping.Show(Number.Object, StayTime, FadeTime, StartScale);
        AudioManager.PlayClip2D(second > 0 ? TickClip : GoClip);
    }
}
