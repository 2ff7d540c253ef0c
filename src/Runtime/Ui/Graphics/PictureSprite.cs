using System.Numerics;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>A texture or a part of one. With borders its corners keep their size, and only what is between them is stretched.</summary>
public sealed class PictureSprite : Sprite
{
    public Texture? Texture;

    /// <summary>Left, top, width and height in pixels; no width for the whole texture.</summary>
    public Vector4 Part;

    /// <summary>In pixels.</summary>
    public Sides Borders;

    public bool IsSliced => Borders != default;

    Vector4 Source => Part.Z > 0 ? Part : new(0, 0, Texture!.Width, Texture.Height);

    public override Vector2 Size => Texture.Exists() ? new(Source.Z, Source.W) : new(1);

    internal override void Draw(Painter painter, Image image, Area area)
    {
        if (!Texture.Exists()) return;
        if (!IsSliced)
        {
            Draw(painter, image, area, Source);
            return;
        }
        area = image.Rect.Area;
        Span<float> x = [0, Borders.Left, area.Size.X - Borders.Right, area.Size.X], y = [0, Borders.Top, area.Size.Y - Borders.Bottom, area.Size.Y];
        Span<float> u = [0, Borders.Left, Source.Z - Borders.Right, Source.Z], v = [0, Borders.Top, Source.W - Borders.Bottom, Source.W];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var size = new Vector2(x[column + 1] - x[column], y[row + 1] - y[row]);
                Draw(painter, image, new(new(area.Min.X + x[column], area.Max.Y - y[row] - size.Y), size),
                    new(Source.X + u[column], Source.Y + v[row], u[column + 1] - u[column], v[row + 1] - v[row]));
            }
    }

    void Draw(Painter painter, Image image, Area area, Vector4 source) =>
        painter.Picture(image, area, source / new Vector4(Texture!.Width, Texture.Height, Texture.Width, Texture.Height), Texture);
}
