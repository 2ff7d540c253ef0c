using Runtime.Devices;

namespace Halcyra.Devices;

[Flags]
public enum ScreenEdge { Top = 1, Right = 2, Bottom = 4, Left = 8 }

/// <summary>Where the picture keeps clear of notches and round corners.</summary>
public sealed class ScreenSafeAreaSettings
{
    /// <summary>Nowhere.</summary>
    public bool RenderOutsideSafeArea;

    /// <summary>At these edges, of a screen that is held upright or with its left side down.</summary>
    public ScreenEdge ClippingEdges = ScreenEdge.Left;

    /// <summary>Pretends that the screen has this safe area, in pixels.</summary>
    public bool TestSafeArea;
    public Rectangle TestingSafeArea = new(0, 0, 1920, 1080);

    /// <summary>The part of the screen that is drawn on, 0 to 1.</summary>
    public Rectangle GetRenderArea()
    {
        if (RenderOutsideSafeArea) return Rectangle.Whole;
        var safe = TestSafeArea ? TestingSafeArea : Screen.SafeArea;
        var edges = GetAdjustedClippingEdges();
        float left = edges.HasFlag(ScreenEdge.Left) ? safe.X / Screen.Width : 0;
        float bottom = edges.HasFlag(ScreenEdge.Bottom) ? safe.Y / Screen.Height : 0;
        float right = edges.HasFlag(ScreenEdge.Right) ? safe.Right / Screen.Width : 1;
        float top = edges.HasFlag(ScreenEdge.Top) ? safe.Top / Screen.Height : 1;
        return new(left, bottom, right - left, top - bottom);
    }

    /// <summary>The notch moves to the other side when the device is turned by half a turn.</summary>
    public ScreenEdge GetAdjustedClippingEdges() => Screen.Orientation switch
    {
        ScreenOrientation.LandscapeRight => Swap(ClippingEdges, ScreenEdge.Left, ScreenEdge.Right),
        ScreenOrientation.PortraitUpsideDown => Swap(ClippingEdges, ScreenEdge.Top, ScreenEdge.Bottom),
        _ => ClippingEdges,
    };

    static ScreenEdge Swap(ScreenEdge edges, ScreenEdge one, ScreenEdge other) =>
        edges.HasFlag(one) == edges.HasFlag(other) ? edges : edges ^ (one | other);
}
