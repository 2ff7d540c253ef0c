using System.Numerics;
using System.Runtime.InteropServices;
using Runtime.Drawing;

namespace Runtime.Ui;

enum ElementKind { Plain, Glyph, Stripes, Picture, Glass }

/// <summary>One quad as the graphics card gets it. Lengths are pixels of the canvas, from its top left corner.</summary>
[StructLayout(LayoutKind.Sequential)]
record struct Element(Vector4 Place, Vector4 Axes, Vector4 Corners, Vector4 Edge, Vector4 Source, Vector4 Kind, uint Top, uint Bottom, uint Line, uint LineBottom);

/// <summary>The shape of a mask as the graphics card gets it: how to reach its space, its half size, its corners and the mask around it.</summary>
[StructLayout(LayoutKind.Sequential)]
record struct ClipShape(Vector4 Axes, Vector4 Place, Vector4 Corners, Vector4 Outer);

/// <summary>Some elements that are drawn in one go: all use the same texture.</summary>
readonly record struct Batch(int First, int Count, Texture? Texture, bool NeedsGlass);

/// <summary>Turns the graphics of a canvas into elements, in order. It needs no window.</summary>
sealed class Painter(GlyphAtlas atlas)
{
    /// <summary>What the shader has room for on one canvas; things under further ones are clipped by the masks around those.</summary>
    public const int MostMasks = 128;

    public List<Element> Elements { get; } = [];
    public List<ClipShape> Clips { get; } = [];
    public List<Batch> Batches { get; } = [];

    Matrix4x4 toCanvas;
    Vector2 corner;
    float scale;
    bool isOnScreen;
    Batch batch;

    // Of the graphic that draws itself now.
    Vector2 origin, right, down;
    bool isUpright;
    float alpha, clip;
    Color tint;

    /// <summary>Some graphics that follow each other, with all masks of the canvas at the top.</summary>
    public void Paint(Canvas canvas, CanvasContent content, int first, int count)
    {
        Elements.Clear();
        Clips.Clear();
        Batches.Clear();
        batch = default;
        var area = ((Rect)canvas.Transform.Placer!).Area;
        toCanvas = canvas.Transform.Inverse;
        corner = new(area.Min.X, area.Max.Y);
        scale = canvas.Scale;
        isOnScreen = !canvas.IsInWorld;
        for (int i = 0; i < Math.Min(content.Masks.Count, MostMasks); i++) AddClip(content.Masks[i]);
        for (int i = first; i < first + count; i++)
        {
            var shown = content.Graphics[i];
            if (shown.Alpha <= 0) continue;
            Enter(shown.Graphic.Transform);
            (alpha, clip, tint) = (shown.Alpha, content.DrawnMask(shown.Mask) + 1, shown.Graphic.Tint);
            shown.Graphic.Draw(this);
        }
        EndBatch();
    }

    /// <summary>Goes into the space of an object.</summary>
    void Enter(Transform transform)
    {
        var matrix = transform.Matrix * toCanvas;
        origin = new Vector2(matrix.M41 - corner.X, corner.Y - matrix.M42) * scale;
        right = new(matrix.M11, -matrix.M12);
        down = new(-matrix.M21, matrix.M22);
        isUpright = isOnScreen && MathF.Abs(right.X - 1) + MathF.Abs(right.Y) + MathF.Abs(down.X) + MathF.Abs(down.Y - 1) < 1e-3f;
        if (isUpright) (right, down) = (Vector2.UnitX, Vector2.UnitY);
    }

    void AddClip(ShownMask mask)
    {
        Enter(mask.Mask.Transform);
        var area = ((Rect)mask.Mask.Transform.Placer!).Area;
        var middle = ToPixels(new(area.Middle.X, -area.Middle.Y));
        var half = area.Size / 2 * scale;
        float turned = right.X * down.Y - right.Y * down.X;
        float inverse = turned == 0 ? 0 : 1 / turned;
        Clips.Add(new(new(down.Y * inverse, -right.Y * inverse, -down.X * inverse, right.X * inverse), new(middle, half.X, half.Y),
            Pack(mask.Mask.Corners), new(mask.Outer + 1, 0, 0, 0)));
    }

    public void Shape(Graphic graphic, Area area, in Brush brush)
    {
        var image = graphic as Image;
        float faded = alpha;
        if (brush.IsGlass) alpha = 1; // It fades as a whole.
        var (place, half) = Snap(area);
        if (half.X <= 0 || half.Y <= 0 || brush is { Top.A: 0, Bottom.A: 0, IsGlass: false } && (brush.Border == 0 || brush is { Line.A: 0, LineBottom.A: 0 })) return;
        var kind = brush.IsGlass ? ElementKind.Glass : brush.Stripes > 0 ? ElementKind.Stripes : ElementKind.Plain;
        if (brush.IsGlass)
        {
            EndBatch();
            batch = batch with { NeedsGlass = true };
        }
        Elements.Add(new(new(place, half.X, half.Y), new(right, down.X - brush.Slant * right.X, down.Y - brush.Slant * right.Y), Pack(brush.Corners),
            new(brush.Border == 0 ? 0 : MathF.Max(1, MathF.Round(brush.Border * scale)), brush.Softness * scale, clip, brush.IsGlass ? faded : brush.Stripes * 2 * scale),
            new(0, 0, 1, 1), FillOf(image, kind, brush.FillSlant),
            Pack(brush.Top), Pack(brush.Bottom), Pack(brush.Line), Pack(brush.LineBottom)));
        alpha = faded;
    }

    public void Picture(Image image, Area area, Vector4 source, Texture texture)
    {
        var (place, half) = Snap(area);
        if (half.X <= 0 || half.Y <= 0) return;
        if (batch.Texture.Exists() && batch.Texture != texture) EndBatch();
        batch = batch with { Texture = texture };
        uint color = Pack(image.ShownColor);
        Elements.Add(new(new(place, half.X, half.Y), new(right, down.X, down.Y), default, new(0, 0, clip, 0), source,
            FillOf(image, ElementKind.Picture, 0), color, color, 0, 0));
    }

    public void Icon(IconSprite icon, Image image, Area area)
    {
        int width = (int)MathF.Round(area.Size.X * scale), height = (int)MathF.Round(area.Size.Y * scale);
        if (width <= 0 || height <= 0) return;
        var at = new Vector2(area.Min.X, -area.Max.Y) * scale;
        if (isUpright) at = Round(origin + at) - origin;
        AddGlyph(atlas.Icon(icon, width, height), at, Pack(image.ShownColor), 0, FillOf(image, ElementKind.Glyph, 0));
    }

    /// <summary>Writes a label's letters, moved by some units to the right and up. Ink is a colour for all of them.</summary>
    public void Text(Label label, Vector2 move, float outline, Color color, bool isInk)
    {
        var layout = label.Layout;
        var start = (label.Corner + move) * new Vector2(1, -1) * scale;
        int spread = outline <= 0 ? 0 : Math.Max(1, (int)MathF.Round(outline * scale));
        uint packed = Pack(color);
        var kind = new Vector4((float)ElementKind.Glyph, 0, 1, 0);
        var letters = CollectionsMarshal.AsSpan(layout.Letters);
        foreach (var line in layout.Lines)
        {
            float left = start.X + label.Indent(line) * scale, baseline = start.Y + line.Baseline * scale;
            if (isUpright) baseline = MathF.Round(origin.Y + baseline) - origin.Y;
            for (int i = line.First; i < line.First + line.Count; i++)
            {
                ref var letter = ref letters[i];
                int size = Math.Max((int)MathF.Round(letter.Size * scale), 1);
                float pen = left + (letter.X + letter.Shift.X) * scale, whole = isUpright ? MathF.Floor(origin.X + pen) - origin.X : pen;
                var glyph = atlas.Letter(letter.Letter, size, isUpright ? (int)((pen - whole) * 4) & 3 : 0, spread);
                if (glyph.Width == 0) continue;
                uint ink = letter.Color is { } own && !isInk ? Pack(own.WithAlpha(own.A * color.A)) : packed;
                AddGlyph(glyph, new(whole + glyph.Left, baseline - letter.Shift.Y * scale + glyph.Top), ink, letter.IsItalic ? 0.2f : 0, kind);
            }
        }
    }

    void AddGlyph(Glyph glyph, Vector2 at, uint color, float slant, Vector4 kind)
    {
        var half = new Vector2(glyph.Width, glyph.Height) / 2;
        Elements.Add(new(new(ToCanvas(at + half), half.X, half.Y), new(right, down.X - slant * right.X, down.Y - slant * right.Y), default,
            new(0, 0, clip, 0), new Vector4(glyph.X, glyph.Y, glyph.Width, glyph.Height) / GlyphAtlas.Size, kind, color, color, 0, 0));
    }

    /// <summary>The middle and half the size in pixels. What stands upright on the screen ends at whole pixels, so that it is sharp.</summary>
    (Vector2 Middle, Vector2 Half) Snap(Area area)
    {
        var (near, far) = (new Vector2(area.Min.X, -area.Max.Y) * scale, new Vector2(area.Max.X, -area.Min.Y) * scale);
        if (isUpright) (near, far) = (Round(origin + near) - origin, Round(origin + far) - origin);
        return (ToCanvas((near + far) / 2), (far - near) / 2);
    }

    static Vector2 Round(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));

    Vector2 ToPixels(Vector2 units) => ToCanvas(units * scale);
    Vector2 ToCanvas(Vector2 pixels) => origin + right * pixels.X + down * pixels.Y;

    Vector4 Pack(Corners corners) => new Vector4(corners.TopLeft, corners.TopRight, corners.BottomRight, corners.BottomLeft) * scale;

    static Vector4 FillOf(Image? image, ElementKind kind, float slant) =>
        !image.Exists() || image.Fill == Fill.Whole ? new((float)kind, 0, 1, 0)
        : new((float)kind, (float)image.Fill, image.FillAmount, image.Fill >= Fill.Clockwise ? image.FillStart / 360 : slant);

    uint Pack(Color color)
    {
        color = color.Tinted(tint);
        static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
        return Byte(color.R) | Byte(color.G) << 8 | Byte(color.B) << 16 | Byte(color.A * alpha) << 24;
    }

    /// <summary>What comes next can't be drawn together with what came before.</summary>
    void EndBatch()
    {
        if (Elements.Count > batch.First) Batches.Add(batch with { Count = Elements.Count - batch.First });
        batch = new(Elements.Count, 0, null, false);
    }
}
