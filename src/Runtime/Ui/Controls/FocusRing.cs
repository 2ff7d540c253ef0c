using System.Numerics;

namespace Runtime.Ui;

/// <summary>Shows where keys and gamepads are: its object is laid around the control that has the focus.</summary>
public sealed class FocusRing : Component
{
    /// <summary>How far it stands off.</summary>
    public float Distance = 9;

    const float LargestPart = 0.9f;

    static FocusRing? current;
    Selectable? around;

    protected internal override void OnCreate() => current = this;

    /// <summary>After layout, when everything has its place.</summary>
    internal static void Follow()
    {
        if (current.Exists()) current.Surround(FocusKeys.AreInUse && FocusKeys.Area.Exists() ? (EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<Selectable>()).OrNull() : null);
    }

    void Surround(Selectable? control)
    {
        if (control is InputField { IsFocused: true } || control.Exists() && FillsScreen(control.Get<Rect>()!)) control = null; // Its own frame shows it, or there is no other.
        Object.IsActive = control.Exists();
        if (!control.Exists()) return;
        var (rect, own) = (control.Get<Rect>()!, Get<Rect>()!);
        if (own.Parent.OrNull() is not { } parent) return;
        parent.FromScreen(rect.ToScreen(rect.Area.Min), out var low);
        parent.FromScreen(rect.ToScreen(rect.Area.Max), out var high);
        var place = new Area(low - new Vector2(Distance) - parent.Area.Min, high - low + new Vector2(2 * Distance));
        if (control == around && own.OffsetMin == place.Min && own.OffsetMax == place.Max) return;
        around = control;
        (own.AnchorMin, own.AnchorMax) = (default, default);
        (own.OffsetMin, own.OffsetMax) = (place.Min, place.Max);
        if (Get<Shape>().OrNull() is { } ring && ((control.Face as Shape).OrNull() ?? control.Get<Shape>()).OrNull() is { } face)
            (ring.Corners, ring.Slant) = (face.Corners.Grown(Distance / 2), face.Slant);
    }

    static bool FillsScreen(Rect place)
    {
        var size = place.ToScreen(place.Area.Max) - place.ToScreen(place.Area.Min);
        return size.X >= LargestPart * UiFrame.ScreenSize.X && size.Y >= LargestPart * UiFrame.ScreenSize.Y;
    }
}
