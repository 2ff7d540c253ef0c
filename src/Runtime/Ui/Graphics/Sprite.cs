using System.Numerics;

namespace Runtime.Ui;

/// <summary>A picture for images: an icon made of lines, or a part of a texture.</summary>
public abstract class Sprite : DataAsset
{
    /// <summary>In canvas units, as it was drawn.</summary>
    public abstract Vector2 Size { get; }

    internal abstract void Draw(Painter painter, Image image, Area area);
}
