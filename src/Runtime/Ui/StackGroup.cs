using System.Numerics;

namespace Runtime.Ui;

/// <summary>
/// Puts its children in a line. One that states a size gets it; the others get what their content likes best, fill the
/// group where it stretches them, and shrink when there is too little room.
/// </summary>
public abstract class StackGroup(int axis) : LayoutGroup
{
    [Setting] float gap = 16;
    [Setting] bool stretchesWidth = axis == 1, stretchesHeight = axis == 0, turnsUpright;

    public float Gap { get => gap; set => Set(ref gap, value); }
    public bool StretchesWidth { get => stretchesWidth; set => Set(ref stretchesWidth, value); }
    public bool StretchesHeight { get => stretchesHeight; set => Set(ref stretchesHeight, value); }

    /// <summary>On an upright screen its line runs, and stretches, the other way.</summary>
    public bool TurnsUpright { get => turnsUpright; set => Set(ref turnsUpright, value); }

    bool IsTurned => turnsUpright && UiFrame.ScreenSize.Y > UiFrame.ScreenSize.X;
    int Along => IsTurned ? 1 - axis : axis;
    bool Stretches(int axis) => axis == 0 != IsTurned ? stretchesWidth : stretchesHeight;

    protected override float ContentSize(int axis)
    {
        float total = 0;
        foreach (var child in Children)
        {
            float length = UiLayout.SizeOf(child, axis).Preferred;
            total = axis == Along ? total + length + (length > 0 ? gap : 0) : Math.Max(total, length);
        }
        return axis == Along ? Math.Max(total - gap, 0) : total;
    }

    protected override void Place(int axis, float length)
    {
        if (axis == Along) PlaceInLine(axis, length);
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
        var all = Add(axis);
        float left = length - all.Gaps - all.Preferred;
        float shrink = left < 0 && all.Preferred > all.Min ? Math.Min(-left / (all.Preferred - all.Min), 1) : 0;
        float grow = left > 0 && all.Appetite > 0 ? left / all.Appetite : 0;
        // Those that only fill the group get equal parts, unless one of them needs more.
        float part = all.Stretched == all.Appetite ? (left + all.StretchedLength) / all.Stretched : 0;
        float at = grow > 0 || left < 0 ? 0 : left * ShareBefore(axis);
        foreach (var child in Children)
        {
            var size = UiLayout.SizeOf(child, axis);
            float own = size.Preferred - (size.Preferred - size.Min) * shrink + Appetite(size, axis) * grow;
            if (grow > 0 && part >= all.LongestStretched && IsStretched(size, axis)) own = part;
            Put(child, axis, at, own);
            at += own + (TakesRoom(size, axis) ? gap : 0);
        }
    }

    record struct Totals(float Min, float Preferred, float Appetite, float Gaps, int Stretched, float StretchedLength, float LongestStretched);

    Totals Add(int axis)
    {
        var all = new Totals { Gaps = -gap };
        foreach (var child in Children)
        {
            var size = UiLayout.SizeOf(child, axis);
            all.Min += size.Min;
            all.Preferred += size.Preferred;
            all.Appetite += Appetite(size, axis);
            if (TakesRoom(size, axis)) all.Gaps += gap;
            if (!IsStretched(size, axis)) continue;
            all.Stretched++;
            all.StretchedLength += size.Preferred;
            all.LongestStretched = Math.Max(all.LongestStretched, size.Preferred);
        }
        return all with { Gaps = Math.Max(all.Gaps, 0) };
    }

    /// <summary>An empty text leaves no gap.</summary>
    bool TakesRoom(ChildSize size, int axis) => size.Preferred > 0 || Appetite(size, axis) > 0;

    /// <summary>Its share of what is left over.</summary>
    float Appetite(ChildSize size, int axis) => size.Flexible >= 0 ? size.Flexible : IsStretched(size, axis) ? 1 : 0;

    bool IsStretched(ChildSize size, int axis) => size.Flexible < 0 && Stretches(axis) && !size.IsStated;
}

/// <summary>Side by side, from the left.</summary>
public class HorizontalGroup() : StackGroup(0);

/// <summary>One below the other, from the top.</summary>
public class VerticalGroup() : StackGroup(1);
