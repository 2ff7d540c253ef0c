using System.Numerics;

namespace Runtime.Ui;

/// <summary>
/// The surface that the UI objects below it are drawn on. One at the top covers the screen, or stands in the world
/// like any object; one further down only orders what is below it.
/// </summary>
public sealed class Canvas : Component
{
    [Setting] bool isInWorld;
    [Setting] int? order;
    [Setting] float sharpness = 1;

    internal static List<Canvas> Active { get; } = [];

    /// <summary>It stands where its transform says, instead of covering the screen.</summary>
    public bool IsInWorld
    {
        get => isInWorld;
        set { isInWorld = value; Transform.Moved(); UiFrame.Recollect(); }
    }

    /// <summary>Higher ones are drawn later. Without an order of its own, a canvas is drawn where it stands in the tree.</summary>
    public int? Order
    {
        get => order;
        set { order = value; UiFrame.Recollect(); }
    }

    /// <summary>Pixels that letters are made with for each unit: the screen's, or as stated for a canvas in the world.</summary>
    public float Scale => isInWorld ? sharpness : Get<CanvasScaler>().OrNull()?.ScaleOn(UiFrame.ScreenSize) ?? 1;

    internal bool IsOnScreen => !isInWorld;
    internal CanvasContent Content { get; } = new();

    /// <summary>No other canvas is above it.</summary>
    internal bool IsRoot => !(Transform.Parent.OrNull()?.Object.GetInParents<Canvas>()).Exists();

    /// <summary>The canvas at the top, above an object or on it.</summary>
    public static Canvas? RootOf(Component component)
    {
        Canvas? found = null;
        for (var at = component.Transform; at.Exists(); at = at.Parent)
            if (at.Object.Get<Canvas>().OrNull() is { } canvas) found = canvas;
        return found;
    }

    /// <summary>Lays itself over the screen, where one unit of the world is one pixel; returns its size in units.</summary>
    internal Vector2 PlaceOnScreen(Vector2 pivot, ref Vector3 position, ref Quaternion rotation, ref Vector3 scale)
    {
        var screen = UiFrame.ScreenSize;
        (position, rotation, scale) = (new(screen * pivot, 0), Quaternion.Identity, new(Scale));
        return screen / Scale;
    }

    /// <summary>The point of the canvas's plane that a point of the screen shows.</summary>
    internal bool FromScreen(Vector2 screenPoint, out Vector3 point, out float distance)
    {
        (point, distance) = (new(screenPoint, 0), 0);
        return IsOnScreen;
    }

    protected internal override void OnActivated()
    {
        Active.Add(this);
        UiFrame.Recollect();
    }

    protected internal override void OnDeactivated()
    {
        Active.Remove(this);
        UiFrame.Recollect();
    }
}
