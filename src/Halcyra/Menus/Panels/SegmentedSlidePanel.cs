/*
 * Moves the children of a panel, each by its own progress instead of the inherited SlideT.
 * Initialization collects the segments, then the base class works out its positions and calls back
 * to give each segment its two ends. A change of Show only notes a target and a start time per
 * segment. The base Tick calls UpdateLerp while IsAnimating: it takes up the targets that are due,
 * moves the segments and finishes once all have arrived.
 */
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Slides its children in and out one after another.</summary>
public class SegmentedSlidePanel : SlidePanel
{
    /// <summary>One of the children.</summary>
    public sealed class Segment(Rect rect)
    {
        public Rect RectTransform => rect;
        public Image BlockingPlane { get; } = CreateBlockingPlane(rect);
        public Vector2 ShowPosition, HidePosition;
        public float SlideT, TargetSlideT;

        /// <summary>What becomes its target then.</summary>
        public (float SlideT, double Time)? Pending;
    }

    const float SameProgress = 0.001f;

    public Vector2 SegmentShowPosition;

    /// <summary>Seconds between the first and the last start.</summary>
    public float Duration = 0.5f;

    readonly List<Segment> segments = [];

    /// <summary>
    /// Each segment brings its own plane, so the base one isn't created and UpdateBlockingPlane
    /// must not call its base.
    /// </summary>
    protected override void CreatePlane() { }

    protected override void InitializeInternal()
    {
        UiLayout.Update();
        foreach (var child in RectTransform.Transform.Children)
            if (child.Object.Get<Rect>().OrNull() is { } rect && child.Object.Get<LayoutElement>().OrNull() is not { IgnoresLayout: true })
                segments.Add(new(rect));
        // Comes after the collecting, since the base call configures positions and may already
        // show or skip, which loops over the segments.
        base.InitializeInternal();
    }

    protected override void OnPositionsConfigured() => ConfigureSegmentPositions();

    /// <summary>Again after the content has changed.</summary>
    public void ConfigureSegmentPositions()
    {
        foreach (var segment in segments)
        {
            segment.RectTransform.Pivot = RectTransform.Pivot;
            (segment.ShowPosition, segment.HidePosition) = (EndPosition(segment.RectTransform, SegmentShowPosition), EndPosition(segment.RectTransform, HidePosition));
            Place(segment);
        }
    }

    /// <summary>Along an axis that the panel doesn't move on, a segment stays where it is.</summary>
    Vector2 EndPosition(Rect segment, Vector2 from)
    {
        // In a panel 400 wide with pivot X 1, a segment anchored at X 0 gets 400 added to from.X.
        var target = from + RectTransform.Size * (RectTransform.Pivot - segment.AnchorMin);
        return new(MovementSign.X == 0 ? segment.AnchoredPosition.X : target.X, MovementSign.Y == 0 ? segment.AnchoredPosition.Y : target.Y);
    }

    protected override void UpdatePosition() => segments.ForEach(Place);

    void Place(Segment segment) =>
        segment.RectTransform.AnchoredPosition = segment.HidePosition + (segment.ShowPosition - segment.HidePosition) * GetMoveT(segment.SlideT);

    protected override void OnShowChangedInternal()
    {
        base.OnShowChangedInternal();
        int active = 0;
        foreach (var segment in segments)
        {
            // Four active segments with a Duration of 0.5 start after 0, 0.125, 0.25 and 0.375
            // seconds. An inactive one shares its time with the next.
            segment.Pending = (DesiredSlideT, Clock.UnscaledTime + Duration / segments.Count * active);
            if (segment.RectTransform.Object.IsActive) active++;
        }
    }

    protected override void UpdateLerp()
    {
        bool isDone = true;
        foreach (var segment in segments)
        {
            if (segment.Pending is { } pending && pending.Time <= Clock.UnscaledTime) (segment.TargetSlideT, segment.Pending) = (pending.SlideT, null);
            if (segment.SlideT != segment.TargetSlideT)
            {
                // The exact comparisons around this rely on MoveTowards ending on the target
                // itself.
                segment.SlideT = Maths.MoveTowards(segment.SlideT, segment.TargetSlideT, Math.Max(Step, SameProgress));
                Place(segment);
            }
            // A waiting segment rests at its old target: without the Pending test a slide could
            // finish in a gap between two starts.
            isDone &= segment.Pending is null && segment.SlideT == segment.TargetSlideT;
        }
        if (isDone) Finish();
    }

    public override void SkipAnimation(bool forceFireAnimationFinished = false)
    {
        foreach (var segment in segments)
        {
            (segment.SlideT, segment.TargetSlideT, segment.Pending) = (DesiredSlideT, DesiredSlideT, null);
            Place(segment);
        }
        Finish();
    }

    protected override void UpdateBlockingPlane()
    {
        foreach (var segment in segments) segment.BlockingPlane.TakesHits = !Show;
    }
}
