namespace Runtime.Ui;

/// <summary>
/// Gives graphics shades of one colour, such as a team's. Their own colours say how: "+15%" is lighter than it, "-30%"
/// darker, "28%" clearer.
/// </summary>
public sealed class Dye : Component
{
    [Setting] Color? hue;

    /// <summary>Those that it colours; nothing for the one on its own object.</summary>
    [Setting] List<Graphic> parts = [];

    /// <summary>Without one it leaves them alone: another dye, further up, may have them.</summary>
    public Color? Hue
    {
        get => hue;
        set { hue = value; Apply(); }
    }

    void Apply()
    {
        if (hue is not { } color) return;
        foreach (var part in parts) part.Hue = color;
        if (parts.Count == 0 && Get<Graphic>().OrNull() is { } own) own.Hue = color;
    }

    protected internal override void OnCreate() => Apply();
}
