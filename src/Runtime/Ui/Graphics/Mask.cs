namespace Runtime.Ui;

/// <summary>Clips everything below it, and its hits, to the shape of its image, or to its rectangle. Turned masks clip too.</summary>
public sealed class Mask : Component
{
    [Setting] bool showsImage = true;

    /// <summary>Off, the image only gives the shape.</summary>
    public bool ShowsImage
    {
        get => showsImage;
        set { showsImage = value; UiFrame.Recollect(); }
    }

    internal Corners Corners => Get<Shape>().OrNull()?.Corners ?? default;

    protected internal override void OnActivated() => UiFrame.Recollect();
    protected internal override void OnDeactivated() => UiFrame.Recollect();
}
