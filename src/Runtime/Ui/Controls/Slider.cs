namespace Runtime.Ui;

/// <summary>A value that is dragged from left to right.</summary>
public class Slider : Selectable, IPotentialDrag, IDrag, IMove
{
    const float Steps = 20;

    [Setting] float min, max = 1, value;
    [Setting] bool isWhole;
    [Setting] Image? bar;
    [Setting] Rect? handle;
    float grip;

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

    /// <summary>Pressed beside the handle, its middle jumps there.</summary>
    public override void OnPointerDown(PointerEvent? pointer)
    {
        base.OnPointerDown(pointer);
        if (!TryFind(pointer, out float at)) return;
        grip = at - NormalizedValue;
        if (handle.Exists() && MathF.Abs(grip) <= handle.Width / Track!.Width / 2) return;
        grip = 0;
        NormalizedValue = at;
    }

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        if (pointer is not null) pointer.HasDragThreshold = false;
    }

    public void OnDrag(PointerEvent? pointer)
    {
        if (TryFind(pointer, out float at)) NormalizedValue = at - grip;
    }

    /// <summary>By a twentieth of the way, or to the next whole number.</summary>
    public bool OnMove(Direction direction)
    {
        if (direction is Direction.Up or Direction.Down) return false;
        float step = isWhole ? Math.Max(1, MathF.Round((max - min) / Steps)) : (max - min) / Steps;
        float former = Value;
        Value += direction == Direction.Right ? step : -step;
        return Value != former;
    }

    Rect? Track => handle.Exists() ? handle.Parent : Get<Rect>();

    bool TryFind(PointerEvent? pointer, out float at)
    {
        at = 0;
        if (pointer is null || !IsUsable || Track.OrNull() is not { } track || !track.FromScreen(pointer.Position, out var point)) return false;
        at = (point.X - track.Area.Min.X) / track.Width;
        return true;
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
