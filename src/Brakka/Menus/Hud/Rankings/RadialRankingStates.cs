/*
 * Runs the fading of a ranking display as a state machine in which the Update of the current state
 * picks the next one. A mode waiting in PendingDisplayMode leads from hidden through the fade-in
 * to idle, which takes it and hands it to ProcessDisplayModeState; that swaps the texts and
 * returns to idle. Idle with nothing waiting leads to the fade-out and back to hidden. The states
 * share nothing but their owner, above all its alpha and its pending mode.
 */
namespace Brakka.Menus;

/// <summary>What the ranking on its arc is doing: hidden, coming, at rest, changing its texts, or going.</summary>
public abstract class RadialRankingState : State<RadialRankingDisplay, RadialRankingState>
{
    protected const float SameAlpha = 0.001f;

    double entryTime;

    protected double TimeInState => Clock.Time - entryTime;

    /// <summary>
    /// A state that overrides this without calling it must not read TimeInState, as HiddenState
    /// does not.
    /// </summary>
    public override void Enter() => entryTime = Clock.Time;

    /// <summary>
    /// Goes a fraction of the remaining way each frame, so it nears the target without quite
    /// landing on it; hence the tolerance SameAlpha. At speed 15 and a frame of 0.02 s, alpha 1 on
    /// its way to 0 becomes 0.7, then 0.49.
    /// </summary>
    protected void Fade(float target, float speed) =>
        Owner.CanvasGroup.Alpha = Maths.Lerp(Owner.CanvasGroup.Alpha, target, Clock.Delta * speed);
}

sealed class HiddenState : RadialRankingState
{
    public override void Enter() => Owner.CanvasGroup.Alpha = Owner.MinAlpha;

    public override void Update()
    {
        if (Owner.PendingDisplayMode != DisplayMode.None) Owner.ChangeState(new FadeInState());
    }
}

sealed class FadeInState : RadialRankingState
{
    public override void Update()
    {
        if (Owner.CanvasGroup.Alpha < Owner.MaxAlpha - SameAlpha) Fade(Owner.MaxAlpha, Owner.FadeInSpeed);
        else if (TimeInState > 1) Owner.ChangeState(new IdleState());
    }
}

sealed class IdleState : RadialRankingState
{
    public override void Update()
    {
        if (Owner.PendingDisplayMode is not DisplayMode.None and var next)
        {
            // Cleared before the mode is processed, so that it is shown once and a mode that comes
            // in meanwhile waits for the next idle.
            Owner.PendingDisplayMode = DisplayMode.None;
            Owner.ChangeState(new ProcessDisplayModeState(next, skipFade: next == Owner.DisplayMode));
        }
        else if (TimeInState > 2 && Owner.IsToldOut) Owner.ChangeState(new FadeOutState());
    }
}

/// <summary>The texts go, change, and come back; those that stay the same are only shown longer.</summary>
sealed class ProcessDisplayModeState(DisplayMode mode, bool skipFade) : RadialRankingState
{
    const float FadeSpeed = 15;

    bool hasChangedMode;

    public override void Update()
    {
        // Down to 0 first, then up again once the texts have changed. With skipFade the alpha is
        // left alone and the mode is set in the first update.
        float target = hasChangedMode ? Owner.MaxAlpha : 0;
        if (!skipFade && Math.Abs(Owner.CanvasGroup.Alpha - target) > SameAlpha) Fade(target, FadeSpeed);
        else if (!hasChangedMode)
        {
            hasChangedMode = true;
            Owner.SetDisplayMode(mode);
        }
        // Counted from entry, so both fades are part of ShowDuration.
        if (TimeInState > Owner.ShowDuration) Owner.ChangeState(new IdleState());
    }
}

sealed class FadeOutState : RadialRankingState
{
    public override void Update()
    {
        if (Owner.CanvasGroup.Alpha <= Owner.MinAlpha + SameAlpha)
        {
            Owner.ChangeState(new HiddenState());
            return;
        }
        Fade(Owner.MinAlpha, Owner.FadeOutSpeed);
        if (Owner.PendingDisplayMode != DisplayMode.None) Owner.ChangeState(new FadeInState());
    }
}
