namespace Runtime.Ui;

/// <summary>Makes its rectangle as large as its text or its layout group likes best: the content of a scrolled list.</summary>
public sealed class FitToContent : Component, ILayout
{
    [Setting] bool fitsWidth, fitsHeight = true;

    public bool FitsWidth { get => fitsWidth; set { fitsWidth = value; UiLayout.Invalidate(Transform); } }
    public bool FitsHeight { get => fitsHeight; set { fitsHeight = value; UiLayout.Invalidate(Transform); } }

    void ILayout.Arrange(int axis)
    {
        if (Along(axis) is { } length) ((Rect)Transform.Placer!).Fit(axis, length);
    }

    /// <summary>How long it makes its rectangle, if it has a say in that.</summary>
    internal float? Along(int axis)
    {
        if (!(axis == 0 ? fitsWidth : fitsHeight) || Transform.Placer is not Rect rect) return null;
        float least = Get<LayoutElement>().OrNull()?.Along(axis).X ?? 0;
        return Math.Max(UiLayout.ContentSize(rect, axis).Preferred, least);
    }

    protected internal override void OnActivated() => UiLayout.Invalidate(Transform);
}
