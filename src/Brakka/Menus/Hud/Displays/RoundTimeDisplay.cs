/*
 * Shows the remaining round time in two ways, both fed by RoundTimeDisplay.SecondsLeft. The clock
 * rewrites its text when the whole second changes. The popout also watches for that change, and
 * near the end moves a box out and back by steering progress between 0 and 1.
 */
using Brakka.Rules;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How long the round still takes.</summary>
[FindsParts]
public sealed class RoundTimeDisplay : Component
{
    public Label Time = null!;

    int shown = -1;

    /// <summary>Whole seconds, those begun included; none without a time limit.</summary>
    public static int? SecondsLeft =>
        BrakkaGameState.Instance.OrNull()?.RoundManager is { RoundEndTime: > 0.0001f and var end } ? (int)MathF.Ceiling(MathF.Max(end - (float)NetplayManager.Time, 0)) : null;

    protected override void OnCreate() => Time.Text = "∞";

    protected override void Tick()
    {
        // Without a limit the text stays as it is, at first the infinity sign.
        if (SecondsLeft is not { } seconds || seconds == shown) return;
        shown = seconds;
        Time.Text = NumberText.OfTime(seconds);
    }
}

/// <summary>The last seconds slide out of the clock, one by one.</summary>
[FindsParts]
public sealed class TimeLeftPopoutDisplay : Component
{
    public Rect Box = null!;
    public Label SecondsLeft = null!;
    public int ShowFromTimeLeft = 10;
    public float PopoutDuration = 0.2f, PopoutStayDuration = 0.5f;
    public System.Numerics.Vector2 PopoutDirection = new(0, -1);

    CanvasGroup group = null!;
    System.Numerics.Vector2 rest;
    float progress;
    double hideTime;
    int shown = -1;

    protected override void OnCreate()
    {
        group = Box.Object.GetOrAdd<CanvasGroup>();
        group.BlocksHits = false;
        rest = Box.AnchoredPosition;
    }

    /// <summary>What was out while the display was hidden is old.</summary>
    protected override void OnActivated()
    {
        (progress, hideTime) = (0, 0);
        // Needed here, because Tick does not place the box while progress already equals its
        // target.
        Place();
    }

    protected override void Tick()
    {
        if (RoundTimeDisplay.SecondsLeft is { } seconds && seconds != shown)
        {
            // Remembered above the threshold too, so that a second is handled once.
            shown = seconds;
            if (seconds <= ShowFromTimeLeft) Show(seconds);
        }
        // With the default times a number is out after 0.2 s, turns back at 0.5 s and is gone by
        // 0.7 s, before the next one.
        float target = Clock.Time < hideTime ? 1 : 0;
        if (progress == target) return;
        progress = Maths.MoveTowards(progress, target, Clock.Delta / PopoutDuration);
        Place();
    }

    void Show(int seconds)
    {
        SecondsLeft.Text = NumberText.Of(seconds);
        hideTime = Clock.Time + PopoutStayDuration;
    }

    void Place()
    {
        // Eases both ends of the move: progress 0.25 gives about 0.16, 0.5 gives 0.5.
        float amount = progress * progress * (3 - 2 * progress);
        // Normalizing leaves just the direction, which must not be zero; the distance is the box's
        // own size, so (0, -1) moves it down by its height.
        Box.AnchoredPosition = rest + Box.Size * System.Numerics.Vector2.Normalize(PopoutDirection) * amount;
        group.Alpha = amount;
    }
}
