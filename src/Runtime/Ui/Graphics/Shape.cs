using System.Numerics;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>A plate with cut or round corners, shaded from top to bottom, with a border and a shadow: smooth at any size.</summary>
public sealed class Shape : Image
{
    [Setting] Corners corners;
    [Setting] Color? shade;
    [Setting] float border, slant, softness, stripes;
    [Setting] Color borderColor = Color.White;
    [Setting] Color? borderShade, shadow;
    [Setting] float shadowDrop = 6, shadowSoftness = 12;
    [Setting] bool isGlass;

    public Corners Corners { get => corners; set => Set(ref corners, value); }

    /// <summary>The colour at the bottom, if it is another one than at the top.</summary>
    public Color? Shade { get => shade; set => Set(ref shade, value); }

    public float Border { get => border; set => Set(ref border, value); }
    public Color BorderColor { get => borderColor; set => Set(ref borderColor, value); }
    public Color? BorderShade { get => borderShade; set => Set(ref borderShade, value); }

    /// <summary>How far the upper side leans to the right for each unit of height.</summary>
    public float Slant { get => slant; set => Set(ref slant, value); }

    /// <summary>The width of its blurred edge.</summary>
    public float Softness { get => softness; set => Set(ref softness, value); }

    /// <summary>The width of diagonal stripes, which alternate between its two colours; 0 for none.</summary>
    public float Stripes { get => stripes; set => Set(ref stripes, value); }

    public Color? Shadow { get => shadow; set => Set(ref shadow, value); }
    public float ShadowDrop { get => shadowDrop; set => Set(ref shadowDrop, value); }
    public float ShadowSoftness { get => shadowSoftness; set => Set(ref shadowSoftness, value); }

    /// <summary>Lets what is behind it shine through, blurred, as far as its colour is clear.</summary>
    public bool IsGlass { get => isGlass; set => Set(ref isGlass, value); }

    internal override void Draw(Painter painter)
    {
        if (StateColor is { A: 0 }) return;
        var area = Rect.Area;
        if (shadow is { } dark)
            painter.Shape(this, area with { Min = area.Min - new Vector2(0, shadowDrop) },
                new Brush { Corners = corners, Top = dark, Bottom = dark, Softness = shadowSoftness, Slant = slant });
        painter.Shape(this, area, new Brush
        {
            Corners = corners, Top = Ground(ShownColor), Bottom = Ground(StateColor ?? Hue.Tinted(shade ?? Color)),
            Border = border, Line = StateColor?.Lit(0.1f) ?? borderColor, LineBottom = StateColor?.Lit(0.1f) ?? borderShade ?? borderColor,
            Slant = slant, Softness = softness, Stripes = stripes, IsGlass = isGlass && Quality.Current.IsRich, FillSlant = Fill is Fill.FromLeft or Fill.FromRight ? 0.25f : 0,
        });
    }

    /// <summary>Weak machines don't blur what is behind glass, but darken it more.</summary>
    Color Ground(Color color) => isGlass && !Quality.Current.IsRich ? color.WithAlpha(MathF.Max(color.A, 0.75f)) : color;
}

/// <summary>How a shape is painted.</summary>
record struct Brush
{
    public Corners Corners;
    public Color Top, Bottom, Line, LineBottom;
    public float Border, Softness, Slant, Stripes, FillSlant;
    public bool IsGlass;
}
