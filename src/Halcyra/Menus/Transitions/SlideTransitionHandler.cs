using System.Numerics;

namespace Halcyra.Menus;

public enum SlideTransitionDirection { Left, Right, Up, Down }

/// <summary>Moves the whole menu in, in its direction, and back out again.</summary>
public class SlideTransitionHandler : TransitionHandler
{
    const float NearEnough = 0.1f;

    public SlideTransitionDirection Direction = SlideTransitionDirection.Right;

    /// <summary>The share of the way left that it covers in a second, quick at first.</summary>
    public float Speed = 15;

    Vector2 start, end;

    /// <summary>Where it waits: a whole menu before its place.</summary>
    Vector2 Outside => RectTransform.Size * Direction switch
    {
        SlideTransitionDirection.Left => Vector2.UnitX,
        SlideTransitionDirection.Right => -Vector2.UnitX,
        SlideTransitionDirection.Up => -Vector2.UnitY,
        _ => Vector2.UnitY,
    };

    protected virtual Vector2 GetStartPosition() => EventArgs.IsOpening ? Outside : RectTransform.AnchoredPosition;
    protected virtual Vector2 GetEndPosition() => EventArgs.IsOpening ? default : Outside;
    protected virtual bool IsSlideDone() => Vector2.Distance(RectTransform.AnchoredPosition, end) <= NearEnough;

    protected override void PrepareForTransition()
    {
        base.PrepareForTransition();
        (start, end) = (GetStartPosition(), GetEndPosition());
        if (EventArgs.IsOpening) RectTransform.AnchoredPosition = start;
    }

    protected override void UpdateTransition()
    {
        RectTransform.AnchoredPosition = Vector2.Lerp(RectTransform.AnchoredPosition, end, Math.Min(Clock.UnscaledDelta * Speed, 1));
        if (IsSlideDone()) StopTransition();
    }

    protected override void StopTransitionInternal(TransitionEventArgs args) => RectTransform.AnchoredPosition = end;
}
