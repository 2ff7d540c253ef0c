using System.Globalization;
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// Fills its image as far as something is done, moving there smoothly. Below zero it fills from the other end, outwards.
/// </summary>
[FindsParts]
public class Bar : Component
{
    const float SmallestChange = 0.001f;

    /// <summary>Its fill says from which side.</summary>
    public Image FillImage = null!;

    /// <summary>Goes along with the end of what is filled.</summary>
    public Rect? FillEndTransform;

    public BarValueSettings ValueSettings = new();
    public LerpSettings AnimationSettings = new();
    public BarStylingSettings StylingSettings = new();
    public BarProgressSettings ProgressSettings = new();
    public Listeners OnAnimationStarted = new(), OnAnimationEnded = new();

    float targetProgress, progress;
    double lastTextUpdate = double.MinValue;
    FloatLerper progressLerper = null!;

    /// <summary>0 for a bar that lies, 1 for one that stands, none for one that turns.</summary>
    int? axis;

    /// <summary>It fills from the right or from the top.</summary>
    bool isAxisFlipped;

    public Rect RectTransform => Get<Rect>()!;
    public bool IsAnimating { get; private set; }

    /// <summary>0 to 1.</summary>
    public float TargetProgress { get => targetProgress; set => SetTargetProgress(value); }

    /// <summary>What is seen now, -1 to 1. Setting it doesn't change where the bar is going.</summary>
    public float Progress { get => progress; set => SetProgress(value); }

    public float ProgressValue => GetRoundedValue(progress);

    public void SetTargetProgress(float value) => targetProgress = Math.Clamp(value, 0, 1);

    public float GetProgress(BarProgressTarget target) => GetRoundedValue(target == BarProgressTarget.Target ? targetProgress : progress);

    protected override void OnCreate()
    {
        axis = FillImage.Fill switch
        {
            Fill.FromLeft or Fill.FromRight => 0,
            Fill.FromBottom or Fill.FromTop => 1,
            _ => null,
        };
        isAxisFlipped = FillImage.Fill is Fill.FromRight or Fill.FromTop;
        progressLerper = new(AnimationSettings);
        progressLerper.OnStarted += () => SetAnimating(true);
        progressLerper.OnFinished += () => SetAnimating(false);
        progress = FillImage.FillAmount;
        if (FindPivot() is { } pivot)
        {
            var (min, max) = (RectTransform.OffsetMin, RectTransform.OffsetMax);
            RectTransform.Pivot = pivot;
            (RectTransform.OffsetMin, RectTransform.OffsetMax) = (min, max);
        }
        UpdateStyle();
    }

    protected override void OnStart()
    {
        UpdateFillEndTransform();
        if (ProgressSettings.SnapOnAwake) SetProgress(targetProgress);
        UpdateValueText();
    }

    protected override void Tick()
    {
        if (progressLerper.Update(progress, targetProgress, out float next)) SetProgress(next);
        UpdateFillEndTransform();
    }

    void SetAnimating(bool isAnimating)
    {
        IsAnimating = isAnimating;
        (isAnimating ? OnAnimationStarted : OnAnimationEnded).Raise();
    }

    public void SetProgress(float value, bool ignoreDirty = false)
    {
        value = Math.Clamp(value, -1, 1);
        if (value == progress && !ignoreDirty) return;
        int previousSign = SignOf(progress);
        progress = value;
        FillImage.FillAmount = MathF.Abs(value);
        FillImage.Fill = FindFill();
        MovePivot();
        UpdateValueText();
        UpdateFillEndTransform();
        if (SignOf(value) != previousSign) UpdateStyle();
    }

    static int SignOf(float progress) => progress < -SmallestChange ? -1 : progress > SmallestChange ? 1 : 0;

    /// <summary>What is filled begins at the right or at the top.</summary>
    bool IsTurned => isAxisFlipped != progress < 0;

    Fill FindFill() => axis switch
    {
        0 => IsTurned ? Fill.FromRight : Fill.FromLeft,
        1 => IsTurned ? Fill.FromTop : Fill.FromBottom,
        _ => FillImage.Fill,
    };

    /// <summary>Where the fill begins; none if it is there already.</summary>
    Vector2? FindPivot()
    {
        var pivot = RectTransform.Pivot;
        if (axis is not { } along) return null;
        pivot[along] = IsTurned ? 1 : 0;
        return Vector2.Distance(pivot, RectTransform.Pivot) < SmallestChange ? null : pivot;
    }

    /// <summary>The zero point stays, and the bar reaches from there to the other side.</summary>
    void MovePivot()
    {
        if (FindPivot() is not { } pivot) return;
        var place = Transform.LocalPosition;
        RectTransform.Pivot = pivot;
        Transform.LocalPosition = place;
    }

    void UpdateStyle()
    {
        if (!StylingSettings.UseStyles) return;
        var style = SignOf(progress) < 0 ? StylingSettings.NegativeStyle : StylingSettings.PositiveStyle;
        (FillImage.Sprite, FillImage.Color) = (style.Sprite, style.Color);
    }

    void UpdateFillEndTransform()
    {
        if (!FillEndTransform.Exists()) return;
        var place = Vector3.Zero;
        if (axis is { } along) place[along] = RectTransform.Size[along] * (isAxisFlipped ? -progress : progress);
        if (Vector3.Distance(FillEndTransform.Transform.LocalPosition, place) >= SmallestChange) FillEndTransform.Transform.LocalPosition = place;
    }

    float GetRoundedValue(float share)
    {
        float value = float.Lerp(ValueSettings.Range.X, ValueSettings.Range.Y, share);
        return ValueSettings.Rounding switch
        {
            BarValueRoundingMethod.Round => MathF.Round(value),
            BarValueRoundingMethod.Floor => MathF.Floor(value),
            BarValueRoundingMethod.Ceil => MathF.Ceiling(value),
            _ => value,
        };
    }

    void UpdateValueText()
    {
        var settings = ValueSettings.TextSettings;
        if (!settings.Text.Exists()) return;
        double now = TimeTools.GetTime(AnimationSettings.TimeSpace);
        bool isUnderWay = progress != targetProgress; // The last number is always the right one.
        if (settings.RestrictUpdateInterval && isUnderWay && now - lastTextUpdate < settings.UpdateInterval) return;
        lastTextUpdate = now;
        settings.Text.Text = string.Format(CultureInfo.InvariantCulture, settings.Format, GetProgress(settings.ValueTarget), ValueSettings.Range.Y);
    }
}
