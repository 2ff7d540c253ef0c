namespace Runtime.Ui;

/// <summary>Shows which part of a long content is seen; dragging its handle shows another one.</summary>
public class ScrollBar : Selectable, IPotentialDrag, IDrag
{
    [Setting] Rect? handle;
    [Setting] bool isHorizontal;
    float value = 1, grip;

    /// <summary>The part of the content that is seen.</summary>
    float share = 1;

    public ScrollBar() => FocusRank = FocusRank.Never;

    /// <summary>Gets the new value.</summary>
    public Listeners OnChanged = new();

    /// <summary>0 at the bottom or left, 1 at the top or right.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (!Show(Math.Clamp(value, 0, 1), share)) return;
            OnChanged.Raise(this.value);
        }
    }

    int Axis => isHorizontal ? 0 : 1;

    /// <summary>Follows its scroll view, without telling it. False when nothing changes.</summary>
    internal bool Show(float newValue, float newShare)
    {
        newShare = Math.Clamp(newShare, 0.05f, 1);
        if (newValue == value && newShare == share) return false;
        (value, share) = (newValue, newShare);
        PlaceHandle();
        return true;
    }

    void PlaceHandle()
    {
        if (!handle.Exists()) return;
        float start = value * (1 - share);
        handle.AnchorMin = isHorizontal ? new(start, 0) : new(0, start);
        handle.AnchorMax = isHorizontal ? new(start + share, 1) : new(1, start + share);
        (handle.OffsetMin, handle.OffsetMax) = (default, default);
    }

    /// <summary>Pressed beside the handle, its middle jumps there.</summary>
    public override void OnPointerDown(PointerEvent? pointer)
    {
        base.OnPointerDown(pointer);
        if (!TryFind(pointer, out float at)) return;
        float start = value * (1 - share);
        grip = at >= start && at <= start + share ? at - start : share / 2;
        OnDrag(pointer);
    }

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        if (pointer is not null) pointer.HasDragThreshold = false;
    }

    public void OnDrag(PointerEvent? pointer)
    {
        if (TryFind(pointer, out float at) && share < 1) Value = (at - grip) / (1 - share);
    }

    bool TryFind(PointerEvent? pointer, out float at)
    {
        at = 0;
        if (pointer is null || !IsUsable || Transform.Placer is not Rect rect || !rect.FromScreen(pointer.Position, out var point)) return false;
        at = ((point - rect.Area.Min) / rect.Size)[Axis];
        return true;
    }

    protected internal override void OnCreate() => PlaceHandle();
}
