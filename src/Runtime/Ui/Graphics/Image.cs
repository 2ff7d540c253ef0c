using System.Numerics;

namespace Runtime.Ui;

/// <summary>From where an image is filled; the last two turn about its middle.</summary>
public enum Fill { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, Anticlockwise }

/// <summary>A picture, or without one a plain rectangle.</summary>
public class Image : Graphic, ISized
{
    [Setting] Sprite? sprite;
    [Setting] Fill fill;
    [Setting] float fillAmount = 1, fillStart;
    [Setting] bool keepsAspect = true, hidesEmpty;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (!Set(ref sprite, value)) return;
            UiLayout.Invalidate(Transform);
            if (hidesEmpty) Object.IsActive = sprite.Exists();
        }
    }

    /// <summary>Shows only a part of it: a bar, or the rest of a waiting time.</summary>
    public Fill Fill { get => fill; set => Set(ref fill, value); }

    /// <summary>0 for nothing, 1 for all.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    /// <summary>Where a turning fill begins, in degrees clockwise from the top.</summary>
    public float FillStart { get => fillStart; set => Set(ref fillStart, value); }

    /// <summary>Off, the picture is stretched to the rectangle.</summary>
    public bool KeepsAspect { get => keepsAspect; set => Set(ref keepsAspect, value); }

    /// <summary>Its object is switched on and off with the sprite, so that a button without an icon has no hole.</summary>
    public bool HidesEmpty { get => hidesEmpty; set => hidesEmpty = value; }

    (float Least, float Preferred) ISized.SizeAlong(int axis) => (0, sprite.OrNull() is { } picture ? picture.Size[axis] : 0);

    internal override void Draw(Painter painter)
    {
        if (sprite.Exists()) sprite.Draw(painter, this, keepsAspect ? Fit(Rect.Area, sprite.Size) : Rect.Area);
        else painter.Shape(this, Rect.Area, new Brush { Top = ShownColor, Bottom = ShownColor });
    }

    protected internal override void OnCreate()
    {
        base.OnCreate();
        if (hidesEmpty && !sprite.Exists()) Object.IsActive = false;
    }

    static Area Fit(Area area, Vector2 size)
    {
        var fitted = size * MathF.Min(area.Size.X / size.X, area.Size.Y / size.Y);
        return new(area.Middle - fitted / 2, fitted);
    }
}
