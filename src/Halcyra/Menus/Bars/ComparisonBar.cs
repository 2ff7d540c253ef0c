namespace Halcyra.Menus;

/// <summary>A value and a change of it, which its second bar shows where the first one ends.</summary>
[FindsParts]
public class ComparisonBar : Component
{
    public Bar MainBar = null!, DifferenceBar = null!;
    public float MaxValue = 100;

    /// <summary>When the first bar begins to move, and when both stand still.</summary>
    public Listeners OnAnimationStarted = new(), OnAnimationEnded = new();

    bool isAnimating;

    /// <summary>The part of the bar that is filled now, and will be.</summary>
    public float Fill => MainBar.Progress;
    public float TargetFill => MainBar.TargetProgress;
    public float DifferenceFill => DifferenceBar.Progress;
    public float TargetDifferenceFill => DifferenceBar.TargetProgress;

    public float Value => MaxValue * Fill;
    public float DifferenceValue => MaxValue * DifferenceFill;
    public float TargetValue { get => MaxValue * TargetFill; set => SetTargetValue(value); }
    public float TargetDifferenceValue { get => MaxValue * TargetDifferenceFill; set => SetTargetDifferenceValue(value); }

    protected override void OnCreate()
    {
        foreach (var bar in (ReadOnlySpan<Bar>)[MainBar, DifferenceBar])
        {
            bar.OnAnimationStarted.Add(_ => InvalidateAnimationState());
            bar.OnAnimationEnded.Add(_ => InvalidateAnimationState());
        }
    }

    /// <param name="snap">Without moving there.</param>
    public void SetTargetValue(float value, bool snap = false) => SetBarTargetFill(MainBar, Math.Clamp(ShareOf(value), 0, 1), snap);

    /// <summary>Returns what doesn't fit into the bar.</summary>
    public float SetTargetDifferenceValue(float value, bool snap = false)
    {
        float share = ShareOf(value), excess = MathF.Max(0, MathF.Abs(share + TargetFill) - 1);
        SetBarTargetFill(DifferenceBar, share < 0 ? share + excess : share - excess, snap);
        return excess * MaxValue;
    }

    float ShareOf(float value) => MaxValue > 0 ? value / MaxValue : 0;

    static void SetBarTargetFill(Bar bar, float fill, bool snap)
    {
        bar.SetTargetProgress(fill);
        if (snap) bar.SetProgress(fill);
    }

    void InvalidateAnimationState()
    {
        bool isMoving = MainBar.IsAnimating || DifferenceBar.IsAnimating;
        if (isMoving == isAnimating) return;
        isAnimating = isMoving;
        (isMoving ? OnAnimationStarted : OnAnimationEnded).Raise();
    }
}
