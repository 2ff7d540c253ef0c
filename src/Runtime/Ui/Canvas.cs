using System.Numerics;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>
/// The surface that the UI objects below it are drawn on. One at the top covers the screen, or stands in the world
/// like any object; one further down only orders what is below it.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>How far before its camera a canvas of the screen stands, in metres.</summary>
    const float Distance = 10;

    [Setting] Camera? camera;
    [Setting] bool isInWorld;
    [Setting] int? order;
    [Setting] float sharpness = 1;

    CanvasPicture? picture;
    Camera? drawnBy;
    (Camera?, int, float) seenFrom;

    internal static List<Canvas> Active { get; } = [];

    /// <summary>Draws it, over all else that it sees. Without one, a canvas of the screen lies over the last camera, and one in the world is seen by the main camera.</summary>
    public Camera? Camera
    {
        get => camera.OrNull() ?? (isInWorld ? Camera.Main : LastOnScreen);
        set { camera = value; Transform.Moved(); UiFrame.Recollect(); }
    }

    static Camera? LastOnScreen
    {
        get
        {
            for (int i = Camera.Running.Count - 1; i >= 0; i--)
                if (!Camera.Running[i].Target.Exists()) return Camera.Running[i];
            return null;
        }
    }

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

    internal CanvasContent Content { get; } = new();

    /// <summary>Grows whenever something on it looks different than before, but for what lies on canvases further down.</summary>
    internal int Changes { get; set; }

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

    /// <summary>Covers what its own camera shows. Without one a unit of the world is a pixel. Returns the size in units.</summary>
    internal Vector2 PlaceOnScreen(Vector2 pivot, ref Vector3 position, ref Quaternion rotation, ref Vector3 scale)
    {
        var size = UiFrame.ScreenSize / Scale;
        if (EyeBefore().OrNull() is not { } eye)
        {
            (position, rotation, scale) = (new(UiFrame.ScreenSize * pivot, 0), Quaternion.Identity, new(Scale));
            return size;
        }
        float unit = Distance * eye.HeightAhead / size.Y;
        var turn = eye.Transform.Rotation;
        var place = eye.Transform.Position + Vector3.Transform(new Vector3((pivot - new Vector2(0.5f)) * size * unit, Distance), turn);
        (position, rotation, scale) = (place, turn, new(unit));
        if (Transform.Parent.OrNull() is not { } parent) return size;
        (position, rotation, scale) = (parent.ToLocal(place), Quaternion.Inverse(parent.Rotation) * turn, Maths.Divide(scale, parent.WorldScale));
        return size;
    }

    /// <summary>Its own camera, unless that one moves with the canvas.</summary>
    Camera? EyeBefore() => camera.OrNull() is { } eye && eye.Object != Object && !eye.Transform.IsBelow(Transform) ? eye : null;

    /// <summary>The point of the canvas's plane that a point of the screen shows; false when the camera doesn't see it there.</summary>
    internal bool FromScreen(Vector2 screenPoint, out Vector3 point, out float distance)
    {
        (point, distance) = (default, 0);
        if (!isInWorld)
        {
            var rect = (Rect)Transform.Placer!;
            point = Transform.ToWorld(new(screenPoint / Scale + rect.Area.Min, 0));
            return true;
        }
        if (Camera.OrNull() is not { } eye) return false;
        var ray = eye.ScreenToRay(screenPoint);
        if (ray.To(new Plane(Transform.Forward, -Vector3.Dot(Transform.Forward, Transform.Position))) is not { } length) return false;
        (point, distance) = (ray.At(length), length);
        return true;
    }

    internal Vector2 ToScreen(Vector3 point) => isInWorld
        ? Camera.OrNull()?.WorldToScreen(point).AsVector2() ?? default
        : (Transform.ToLocal(point).AsVector2() - ((Rect)Transform.Placer!).Area.Min) * Scale;

    /// <summary>Once a frame: it follows its camera, and is drawn by the right one.</summary>
    internal void Follow()
    {
        if (!isInWorld && EyeBefore().OrNull() is { } eye && seenFrom != (eye, eye.Transform.Version, eye.FieldOfView))
        {
            seenFrom = (eye, eye.Transform.Version, eye.FieldOfView);
            Transform.Moved();
        }
        var wanted = IsRunning && IsRoot ? Camera : null;
        if (wanted == drawnBy) return;
        picture ??= new(this);
        drawnBy.OrNull()?.Overlays.Remove(picture);
        drawnBy = wanted;
        wanted.OrNull()?.Overlays.Add(picture);
        UiFrame.Recollect();
    }

    /// <summary>Those over the same camera lie upon each other by their order; among equals, the last one switched on is on top.</summary>
    internal static void Stack()
    {
        for (int i = 1; i < Active.Count; i++)
            for (int k = i; k > 0 && (Active[k - 1].order ?? 0) > (Active[k].order ?? 0); k--) (Active[k - 1], Active[k]) = (Active[k], Active[k - 1]);
        foreach (var canvas in Active)
            if (canvas.picture is { } picture && canvas.drawnBy.OrNull()?.Overlays is { } overlays && overlays.Remove(picture)) overlays.Add(picture);
    }

    protected internal override void OnActivated()
    {
        Active.Add(this);
        UiFrame.Recollect();
    }

    protected internal override void OnDeactivated()
    {
        Active.Remove(this);
        Follow();
        UiFrame.Recollect();
    }
}
