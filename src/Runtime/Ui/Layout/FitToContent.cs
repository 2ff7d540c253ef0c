namespace Runtime.Ui;

/// <summary>Makes its rectangle as large as its text or its layout group likes best: the content of a scrolled list.</summary>
public sealed class FitToContent : Component, ILayout
{
    [Setting] bool fitsWidth, fitsHeight = true;

    public bool FitsWidth { get => fitsWidth; set { fitsWidth = value; UiLayout.Invalidate(Transform); } }
    public bool FitsHeight { get => fitsHeight; set { fitsHeight = value; UiLayout.Invalidate(Transform); } }

    void ILayout.Arrange(int axis)
    {
        if (!(axis == 0 ? fitsWidth : fitsHeight) || Transform.Placer is not Rect rect) return;
        float least = Get<LayoutElement>().OrNull()?.Along(axis).X ?? 0;
        rect.Fit(axis, Math.Max(UiLayout.ContentSize(rect, axis).Preferred, least));
    }

    protected internal override void OnActivated() => UiLayout.Invalidate(Transform);
}
