using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Scrolls the list on its object smoothly to something in it.</summary>
[Needs(typeof(ScrollView))]
public sealed class ScrollHelper : Component
{
    public LerpSettings AnimationSettings = new(LerpMethod.Smoothed, 13, TimeSpace.Unscaled);

    /// <summary>The place in the window where the target comes, 0 to 1.</summary>
    public Vector2 ViewportAnchor = new(0.5f);

    /// <summary>Off, it keeps following the target.</summary>
    public bool AutoClearTarget = true;

    Rect? target;
    Vector2 targetPivot;
    double scrollStartTime;
    FloatLerper lerper = null!;

    public event Action? OnScrollEnded;

    public bool IsScrolling => target.Exists();

    /// <param name="pivot">The point of the target that counts, 0 to 1.</param>
    public void ScrollTo(Rect newTarget, Vector2 pivot, Vector2 viewportAnchor, float delay = 0) =>
        (target, targetPivot, ViewportAnchor, scrollStartTime) = (newTarget, pivot, viewportAnchor, Clock.UnscaledTime + delay);

    public void ClearTarget()
    {
        target = null;
        OnScrollEnded.InvokeEach();
    }

    protected override void OnCreate() => lerper = new(AnimationSettings);

    protected override void Tick()
    {
        var view = Get<ScrollView>()!;
        if (!target.Exists() || !view.Content.Exists() || Clock.UnscaledTime < scrollStartTime) return;
        var point = view.Content.Transform.ToLocal(target.Transform.ToWorld(new(target.Area.Min + target.Size * targetPivot, 0))).AsVector2();
        var goal = view.GetNormalizedScrollPosition(point, ViewportAnchor);
        if (view.IsHorizontal && lerper.Update(view.HorizontalPosition, goal.X, out float across)) view.HorizontalPosition = across;
        else if (view.IsVertical && lerper.Update(view.VerticalPosition, goal.Y, out float down)) view.VerticalPosition = down;
        else if (AutoClearTarget) ClearTarget();
    }
}
