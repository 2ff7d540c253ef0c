using System.Numerics;

namespace Runtime.Ui;

/// <summary>Something to see in a rectangle, which also catches the pointer, whatever its colour.</summary>
public abstract class Graphic : Component
{
    [Setting] Color color = Color.White;
    [Setting] bool takesHits = true;

    static readonly List<Graphic> fading = [];
    Color tint = Color.White, hue = Color.White, fadeFrom, fadeTo;
    float fadeTime, fadeLength;
    Color? stateColor;

    public Rect Rect => (Rect)Transform.Placer!;

    public Color Color { get => color; set => Set(ref color, value); }

    /// <summary>Off, the pointer reaches what lies behind it.</summary>
    public bool TakesHits { get => takesHits; set => Set(ref takesHits, value); }

    /// <summary>Laid over its colours. Controls show their state with it.</summary>
    public Color Tint
    {
        get => tint;
        set
        {
            fading.Remove(this);
            Set(ref tint, value);
        }
    }

    /// <summary>Shown instead of its own colours while a control is in some state.</summary>
    internal Color? StateColor { get => stateColor; set => Set(ref stateColor, value); }

    /// <summary>What its colours are shades of.</summary>
    internal Color Hue { get => hue; set => Set(ref hue, value); }

    internal Color ShownColor => StateColor ?? hue.Tinted(color);

    /// <summary>Lets the tint change over some seconds of unscaled time.</summary>
    public void FadeTint(Color to, float seconds)
    {
        if (seconds <= 0 || !IsRunning) { Tint = to; return; }
        if (to == (fading.Contains(this) ? fadeTo : tint)) return;
        (fadeFrom, fadeTo, fadeTime, fadeLength) = (tint, to, 0, seconds);
        if (!fading.Contains(this)) fading.Add(this);
    }

    public void FadeAlpha(float to, float seconds) => FadeTint(tint.WithAlpha(to), seconds);

    internal static void AdvanceFades(float seconds)
    {
        for (int i = fading.Count - 1; i >= 0; i--)
        {
            var graphic = fading[i];
            graphic.fadeTime += seconds;
            graphic.tint = Color.Lerp(graphic.fadeFrom, graphic.fadeTo, graphic.fadeTime / graphic.fadeLength);
            if (graphic.fadeTime >= graphic.fadeLength || !graphic.IsRunning)
            {
                graphic.tint = graphic.fadeTo;
                fading.RemoveAt(i);
            }
            UiFrame.Redraw(graphic.Rect);
        }
    }

    /// <summary>Draws itself in its own space.</summary>
    internal abstract void Draw(Painter painter);

    /// <summary>True if the point, in its own space, lies on it.</summary>
    internal virtual bool Covers(Vector2 point) => Rect.Area.Contains(point);

    protected bool Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        if (IsRunning) UiFrame.Redraw(Rect);
        return true;
    }

    protected internal override void OnCreate()
    {
        if (Transform.Placer is not Ui.Rect) Object.Add<Rect>();
    }

    protected internal override void OnActivated()
    {
        UiFrame.Recollect();
        UiFrame.Redraw(Rect); // It may have changed while it was off.
    }

    protected internal override void OnDeactivated() => UiFrame.Recollect();
}
