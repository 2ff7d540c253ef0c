namespace Runtime.Ui;

/// <summary>
/// Places the rectangles directly below it. Inactive, ignored and dying ones don't count, nor do those whose file states
/// a side: they stand where they say, like a badge at the corner of a button.
/// </summary>
public abstract class LayoutGroup : Component, ISized, ILayout
{
    [Setting] Sides padding;
    [Setting] Alignment align;
    [Setting] bool isReversed;
    int childrenSeen;

    internal static List<LayoutGroup> Active { get; } = [];

    /// <summary>Those to place, in order. Filled anew for each pass.</summary>
    protected List<Rect> Children { get; } = [];

    /// <summary>How long each of them wants to be along the axis of this pass.</summary>
    private protected List<ChildSize> Sizes { get; } = [];

    public Sides Padding { get => padding; set => Set(ref padding, value); }
    public Alignment Align { get => align; set => Set(ref align, value); }

    /// <summary>The last child comes first.</summary>
    public bool IsReversed { get => isReversed; set => Set(ref isReversed, value); }

    /// <summary>Places the children along one axis: 0 across, 1 down. A subclass may leave one of them alone.</summary>
    protected abstract void Place(int axis, float length);

    /// <summary>The length that the children can't do without and the one they like best, without padding.</summary>
    protected abstract (float Least, float Preferred) ContentSize(int axis);

    /// <summary>What it needs for all its children at the size they like best.</summary>
    public float PreferredWidth => SizeAlong(0).Preferred;
    public float PreferredHeight => SizeAlong(1).Preferred;

    (float Least, float Preferred) ISized.SizeAlong(int axis) => SizeAlong(axis);

    (float Least, float Preferred) SizeAlong(int axis)
    {
        Measure(axis);
        var (near, far) = padding.Along(axis);
        var (least, preferred) = ContentSize(axis);
        return (near + least + far, near + preferred + far);
    }

    void ILayout.Arrange(int axis)
    {
        Measure(axis);
        var (near, far) = padding.Along(axis);
        Place(axis, ((Rect)Transform.Placer!).Size[axis] - near - far);
        foreach (var child in Children) UiLayout.Arrange(child, axis);
    }

    /// <summary>Puts a child at a distance from the near side of the padded space.</summary>
    protected void Put(Rect child, int axis, float at, float length) => child.Drive(axis, padding.Along(axis).Near + at, length);

    /// <summary>The share of free space before the content.</summary>
    protected float ShareBefore(int axis) => axis == 0 ? align.Shares().X : align.Shares().Y;

    protected void Set<T>(ref T field, T value) where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        UiLayout.Invalidate(Transform);
    }

    void Measure(int axis)
    {
        Children.Clear();
        Sizes.Clear();
        foreach (var child in Transform.ChildList)
            if (child.Object.IsActive && child.Placer is Rect { StatesSide: false } rect && child.Object.Get<LayoutElement>().OrNull() is not { IgnoresLayout: true, IsEnabled: true })
                Children.Add(rect);
        if (isReversed) Children.Reverse();
        foreach (var child in Children) Sizes.Add(UiLayout.SizeOf(child, axis));
    }

    /// <summary>True when other children stand below it than at the last question, or in another order.</summary>
    internal bool HasOtherChildren()
    {
        var hash = new HashCode();
        foreach (var child in Transform.ChildList)
            if (child.Object.IsActive) hash.Add(child.Id);
        int now = hash.ToHashCode();
        if (now == childrenSeen) return false;
        childrenSeen = now;
        return true;
    }

    protected internal override void OnActivated()
    {
        Active.Add(this);
        UiLayout.Invalidate(Transform);
    }

    protected internal override void OnDeactivated() => Active.Remove(this);
}
