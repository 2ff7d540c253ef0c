using System.Numerics;

namespace Runtime.Ui;

/// <summary>A value that is dragged from left to right.</summary>
public class Slider : Selectable, IPotentialDrag, IDrag
{
    [Setting] float min, max = 1, value;
    [Setting] bool isWhole;
    [Setting] Image? bar;
    [Setting] Rect? handle;

    /// <summary>Gets the new value.</summary>
    public Listeners OnChanged = new();

    public float Min { get => min; set { min = value; Value = this.value; ShowValue(); } }
    public float Max { get => max; set { max = value; Value = this.value; ShowValue(); } }

    /// <summary>Only whole numbers.</summary>
    public bool IsWhole { get => isWhole; set { isWhole = value; Value = this.value; } }

    public float Value
    {
        get => value;
        set
        {
            value = InRange(value);
            if (value == this.value) return;
            this.value = value;
            ShowValue();
            OnChanged.Raise(value);
        }
    }

    float InRange(float wanted) => Math.Clamp(isWhole ? MathF.Round(wanted) : wanted, Math.Min(min, max), Math.Max(min, max));

    /// <summary>0 at the least, 1 at the most.</summary>
    public float NormalizedValue { get => Maths.InverseLerp(min, max, value); set => Value = Maths.Lerp(min, max, value); }

    public override void OnPointerDown(PointerEvent? pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        if (pointer is not null) pointer.HasDragThreshold = false;
    }

    public void OnDrag(PointerEvent? pointer) => Follow(pointer);

    void Follow(PointerEvent? pointer)
    {
        var track = (handle.OrNull()?.Parent).OrNull() ?? Get<Rect>().OrNull();
        if (pointer is null || !IsUsable || !track.Exists() || !track.FromScreen(pointer.Position, out var point)) return;
        NormalizedValue = (point.X - track.Area.Min.X) / track.Width;
    }

    void ShowValue()
    {
        float share = NormalizedValue;
        if (bar.Exists()) bar.FillAmount = share;
        if (!handle.Exists()) return;
        handle.AnchorMin = new(share, handle.AnchorMin.Y);
        handle.AnchorMax = new(share, handle.AnchorMax.Y);
    }

    protected internal override void OnCreate()
    {
        value = InRange(value);
        ShowValue();
    }
}
