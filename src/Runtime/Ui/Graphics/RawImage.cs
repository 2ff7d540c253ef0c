using System.Numerics;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>Shows a texture, also one that was made or drawn while running.</summary>
public sealed class RawImage : Image
{
    [Setting] Texture? texture;
    [Setting] Vector4 part = new(0, 0, 1, 1);

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>The part that is shown: left, top, width and height, 0 to 1.</summary>
    public Vector4 Part { get => part; set => Set(ref part, value); }

    internal override void Draw(Painter painter)
    {
        if (texture.Exists()) painter.Picture(this, Rect.Area, part, texture);
        else base.Draw(painter);
    }
}
