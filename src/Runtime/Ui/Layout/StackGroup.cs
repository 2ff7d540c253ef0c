namespace Runtime.Ui;

/// <summary>
/// Puts its children in a line. One that states a size gets it; the others get what their content likes best, fill the
/// group where it stretches them, and shrink when there is too little room: first those that get what is left over.
/// </summary>
public abstract class StackGroup(int line) : LayoutGroup
{
    [Setting] float gap = 16;
    [Setting] bool stretchesWidth = line == 1, stretchesHeight = line == 0, turnsUpright;

    public float Gap { get => gap; set => Set(ref gap, value); }
    public bool StretchesWidth { get => stretchesWidth; set => Set(ref stretchesWidth, value); }
    public bool StretchesHeight { get => stretchesHeight; set => Set(ref stretchesHeight, value); }

    /// <summary>On an upright screen its line runs, and stretches, the other way.</summary>
    public bool TurnsUpright { get => turnsUpright; set => Set(ref turnsUpright, value); }

    bool IsTurned => turnsUpright && UiFrame.ScreenSize.Y > UiFrame.ScreenSize.X;
    int Along => IsTurned ? 1 - line : line;
    bool Stretches(int axis) => axis == 0 != IsTurned ? stretchesWidth : stretchesHeight;

    protected override (float Least, float Preferred) ContentSize(int axis)
    {
        var all = Add(axis);
        return axis == Along ? (all.Least + all.Gaps, all.Preferred + all.Gaps) : (all.LongestLeast, all.Longest);
    }

    protected override void Place(int axis, float length)
    {
        if (axis == Along) PlaceInLine(axis, length);
        else for (int i = 0; i < Children.Count; i++) PlaceAcross(Children[i], Sizes[i], axis, length);
    }

    void PlaceAcross(Rect child, ChildSize size, int axis, float length)
    {
        float own = (Stretches(axis) || size.Flexible > 0) && !size.IsStated ? Math.Max(length, size.Least) : size.Preferred;
        Put(child, axis, (length - own) * ShareBefore(axis), own);
    }

    void PlaceInLine(int axis, float length)
    {
        var all = Add(axis);
        float left = length - all.Gaps - all.Preferred;
        float equalPart = EqualPart(all, left);
        bool isFilled = left < 0 || all.Appetite > 0;
        float at = isFilled ? 0 : left * ShareBefore(axis);
        for (int i = 0; i < Children.Count; i++)
        {
            var size = Sizes[i];
            float own = equalPart == 0 ? Fit(size, axis, all, left) : IsStretched(size, axis) ? equalPart : size.Preferred;
            Put(Children[i], axis, at, own);
            at += own + (TakesRoom(size, axis) ? gap : 0);
        }
    }

    /// <summary>For children that only fill the group: they are of one length, unless one of them needs more. Then it is 0.</summary>
    static float EqualPart(in Totals all, float left)
    {
        if (all.Stretched == 0 || all.Stretched != all.Appetite) return 0;
        float part = (left + all.StretchedLength) / all.Stretched;
        return part >= all.StretchedLeast ? Math.Max(part, 0) : 0;
    }

    /// <summary>Those with an appetite share what is left over. They are also the first to shrink when there is too little.</summary>
    float Fit(ChildSize size, int axis, in Totals all, float left)
    {
        float appetite = Appetite(size, axis);
        if (left >= 0) return all.Appetite > 0 ? size.Preferred + left / all.Appetite * appetite : size.Preferred;
        float shrinking = appetite > 0 ? Part(-left, all.GrowingSlack) : Part(-left - all.GrowingSlack, all.Preferred - all.Least - all.GrowingSlack);
        return size.Preferred - (size.Preferred - size.Least) * shrinking;
    }

    static float Part(float lack, float slack) => lack > 0 && slack > 0 ? Math.Min(lack / slack, 1) : 0;

    /// <summary>What all children want together.</summary>
    struct Totals
    {
        public float Least, Preferred, Gaps, LongestLeast, Longest, Appetite;

        /// <summary>How much shorter those with an appetite can become.</summary>
        public float GrowingSlack;

        /// <summary>Those that fill the group without saying how much.</summary>
        public int Stretched;
        public float StretchedLength, StretchedLeast;
    }

    Totals Add(int axis)
    {
        var all = new Totals { Gaps = -gap };
        foreach (var size in Sizes)
        {
            all.Least += size.Least;
            all.Preferred += size.Preferred;
            all.Appetite += Appetite(size, axis);
            if (Appetite(size, axis) > 0) all.GrowingSlack += size.Preferred - size.Least;
            all.LongestLeast = Math.Max(all.LongestLeast, size.Least);
            all.Longest = Math.Max(all.Longest, size.Preferred);
            if (TakesRoom(size, axis)) all.Gaps += gap;
            if (!IsStretched(size, axis)) continue;
            all.Stretched++;
            all.StretchedLength += size.Preferred;
            all.StretchedLeast = Math.Max(all.StretchedLeast, size.Least);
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
