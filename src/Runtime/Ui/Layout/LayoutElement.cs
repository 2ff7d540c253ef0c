using System.Numerics;

namespace Runtime.Ui;

/// <summary>What has a size of its own for layout groups: a text, a group with its children.</summary>
interface ISized
{
    /// <summary>What it can't do without and what it likes best. Asked for the height only when the width is settled.</summary>
    (float Least, float Preferred) SizeAlong(int axis);
}

/// <summary>Tells the layout group above how large its object wants to be, or to leave it alone. Below 0 means unstated.</summary>
public sealed class LayoutElement : Component
{
    [Setting] bool ignoresLayout;
    [Setting] float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1, flexibleHeight = -1;

    /// <summary>The group above leaves it where it is.</summary>
    public bool IgnoresLayout { get => ignoresLayout; set { ignoresLayout = value; UiLayout.Invalidate(Transform.Parent); } }

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }

    /// <summary>Its share of the space that is left over.</summary>
    public float FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }
    public float FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }

    internal Vector3 Along(int axis) => axis == 0 ? new(minWidth, preferredWidth, flexibleWidth) : new(minHeight, preferredHeight, flexibleHeight);

    void Set(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        UiLayout.Invalidate(Transform);
    }

    protected internal override void OnActivated() => UiLayout.Invalidate(Transform);
    protected internal override void OnDeactivated() => UiLayout.Invalidate(Transform);
}
