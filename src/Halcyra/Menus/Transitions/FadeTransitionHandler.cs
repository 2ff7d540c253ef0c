using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Fades the whole menu.</summary>
public sealed class FadeTransitionHandler : TransitionHandler
{
    const float SameAlpha = 0.001f;

    /// <summary>The share of what is left that it covers in a second, quick at first.</summary>
    public float Speed = 15;

    CanvasGroup group = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        group = Object.GetOrAdd<CanvasGroup>();
    }

    protected override void PrepareForTransition()
    {
        base.PrepareForTransition();
        if (EventArgs.IsOpening) group.Alpha = 0;
    }

    protected override void UpdateTransition()
    {
        float target = EventArgs.IsOpening ? 1 : 0;
        group.Alpha = Maths.Lerp(group.Alpha, target, Clock.UnscaledDelta * Speed);
        if (Math.Abs(target - group.Alpha) <= SameAlpha) StopTransition();
    }

    protected override void StopTransitionInternal(TransitionEventArgs args) => group.Alpha = args.IsOpening ? 1 : 0;
}
