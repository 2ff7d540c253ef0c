using System.Numerics;

namespace Runtime.Ui;

/// <summary>
/// Puts its children in a line. One that states a size gets it; the others get what their content likes best, fill the
/// group where it stretches them, and shrink when there is too little room.
/// </summary>
public abstract class StackGroup(int along) : LayoutGroup
{
    [Setting] float gap = 16;
    [Setting] bool stretchesWidth = along == 1, stretchesHeight = along == 0;

    public float Gap { get => gap; set => Set(ref gap, value); }
    public bool StretchesWidth { get => stretchesWidth; set => Set(ref stretchesWidth, value); }
    public bool StretchesHeight { get => stretchesHeight; set => Set(ref stretchesHeight, value); }

    bool Stretches(int axis) => axis == 0 ? stretchesWidth : stretchesHeight;
    float Gaps => gap * Math.Max(Children.Count - 1, 0);

    protected override float ContentSize(int axis)
    {
        float total = 0;
        foreach (var child in Children)
        {
            float length = UiLayout.SizeOf(child, axis).Preferred;
            total = axis == along ? total + length : Math.Max(total, length);
        }
        return axis == along ? total + Gaps : total;
    }

    protected override void Place(int axis, float length)
    {
        if (axis == along) PlaceInLine(axis, length);
        else foreach (var child in Children) PlaceAcross(child, axis, length);
    }

    void PlaceAcross(Rect child, int axis, float length)
    {
        var size = UiLayout.SizeOf(child, axis);
        float own = (Stretches(axis) || size.Flexible > 0) && !size.IsStated ? Math.Max(length, size.Min) : size.Preferred;
        Put(child, axis, (length - own) * ShareBefore(axis), own);
    }

    void PlaceInLine(int axis, float length)
    {
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in Children)
        {
            var size = UiLayout.SizeOf(child, axis);
            min += size.Min;
            preferred += size.Preferred;
            flexible += Appetite(size, axis);
        }
        float left = length - Gaps - preferred;
        float shrink = left < 0 && preferred > min ? Math.Min(-left / (preferred - min), 1) : 0;
        float grow = left > 0 && flexible > 0 ? left / flexible : 0;
        float at = grow > 0 || left < 0 ? 0 : left * ShareBefore(axis);
        foreach (var child in Children)
        {
            var size = UiLayout.SizeOf(child, axis);
            float own = size.Preferred - (size.Preferred - size.Min) * shrink + Appetite(size, axis) * grow;
            Put(child, axis, at, own);
            at += own + gap;
        }
    }

    /// <summary>Its share of what is left over.</summary>
    float Appetite(ChildSize size, int axis) => size.Flexible >= 0 ? size.Flexible : Stretches(axis) && !size.IsStated ? 1 : 0;
}

/// <summary>Side by side, from the left.</summary>
public class HorizontalGroup() : StackGroup(0);

/// <summary>One below the other, from the top.</summary>
public class VerticalGroup() : StackGroup(1);
