using System.Numerics;
using Runtime.Devices;

namespace Runtime.Drawing;

/// <summary>What is behind the things that a camera shows. With None they are drawn over the cameras before.</summary>
public enum Clear { Sky, Color, None }

/// <summary>Shows the scene from the place of its object. Points of the screen are pixels from the bottom left corner.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> running = [];

    /// <summary>Cameras with a higher one are drawn later, over the others.</summary>
    public float Depth;

    /// <summary>Its part of the screen, 0 to 1.</summary>
    public Rectangle Viewport = Rectangle.Whole;

    /// <summary>Upright, in degrees.</summary>
    public float FieldOfView = 60;

    /// <summary>Moves the whole picture by this part of its size, so that what the camera looks at stands beside the middle.</summary>
    public Vector2 Shift;

    public float Near = 0.1f, Far = 500;
    public Clear Clear;
    public Color Background = Color.Black;
    public LayerMask Layers = LayerMask.All;

    /// <summary>Draws here instead of on the screen.</summary>
    public PictureTexture? Target;

    /// <summary>Drawn over what the camera sees, in their order.</summary>
    public List<IOverlay> Overlays { get; } = [];

    /// <summary>Right before and after the camera draws.</summary>
    public event Action<Camera>? Drawing, Drawn;

    /// <summary>The first active one tagged "MainCamera".</summary>
    public static Camera? Main => running.Find(static camera => camera.Object.Tag == "MainCamera" && !camera.Object.IsLeaving);

    /// <summary>All active ones, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> Running
    {
        get
        {
            SortByDepth();
            return running;
        }
    }

    public Vector2 PixelSize => Target.Exists()
        ? new Vector2(Target.Width, Target.Height) * Viewport.Size
        : (Headset.Eye != 0 ? Headset.EyeSize : new Vector2(Screen.Width, Screen.Height)) * Viewport.Size;

    /// <summary>From the world to what the graphics card clips and draws.</summary>
    public Matrix4x4 View
    {
        get
        {
            var size = PixelSize;
            float aspect = size is { X: > 0, Y: > 0 } ? size.X / size.Y : 1;
            return Matrix4x4.CreateLookToLeftHanded(Transform.Position + Transform.Right * Headset.Offset, Transform.Forward, Transform.Up)
                * Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(Angle, aspect, Near, Math.Max(Far, Near + 0.01f))
                * (Matrix4x4.Identity with { M41 = 2 * Shift.X, M42 = 2 * Shift.Y });
        }
    }

    /// <summary>From 0, 0 at the bottom left to 1, 1; z is the distance ahead, below zero for what lies behind.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector4.Transform(new Vector4(point, 1), View);
        float scale = seen.W == 0 ? 0 : 0.5f / seen.W;
        return new(seen.X * scale + 0.5f, seen.Y * scale + 0.5f, seen.W);
    }

    /// <param name="point">In the viewport, with the distance ahead as z.</param>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var ray = ViewportToRay(new(point.X, point.Y));
        return ray.At(point.Z / Vector3.Dot(ray.Direction, Transform.Forward));
    }

    /// <summary>From the camera through a point of its picture.</summary>
    public Ray ViewportToRay(Vector2 point)
    {
        float height = HeightAhead / 2;
        var size = PixelSize;
        float width = size.Y > 0 ? height * size.X / size.Y : height;
        point -= Shift;
        var direction = Transform.Forward + Transform.Right * ((point.X * 2 - 1) * width) + Transform.Up * ((point.Y * 2 - 1) * height);
        return new(Transform.Position, Vector3.Normalize(direction));
    }

    public Vector3 WorldToScreen(Vector3 point) => ToPixels(WorldToViewport(point));
    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ToViewport(point));
    public Ray ScreenToRay(Vector2 point) => ViewportToRay(ToViewport(new(point, 0)).AsVector2());

    /// <summary>How many metres it sees from bottom to top, one metre ahead.</summary>
    internal float HeightAhead => 2 * MathF.Tan(Angle / 2);

    internal void BeginDraw() => Drawing?.Invoke(this);
    internal void EndDraw() => Drawn?.Invoke(this);

    protected internal override void OnActivated() => running.Add(this);
    protected internal override void OnDeactivated() => running.Remove(this);

    Vector3 ToPixels(Vector3 point) => new((point.AsVector2() * Viewport.Size + Corner) * new Vector2(Screen.Width, Screen.Height), point.Z);

    Vector3 ToViewport(Vector3 pixels) => new((pixels.AsVector2() / new Vector2(Screen.Width, Screen.Height) - Corner) / Viewport.Size, pixels.Z);

    float Angle => Math.Clamp(FieldOfView, 1, 179) * Maths.ToRadians;

    Vector2 Corner => new(Viewport.X, Viewport.Y);

    /// <summary>Stable, and free when nothing changed.</summary>
    static void SortByDepth()
    {
        for (int i = 1; i < running.Count; i++)
            for (int k = i; k > 0 && running[k - 1].Depth > running[k].Depth; k--) (running[k - 1], running[k]) = (running[k], running[k - 1]);
    }
}

/// <summary>Something else that a camera draws: menus and the HUD.</summary>
public interface IOverlay
{
    /// <summary>Draws over all that the camera sees, in the colours of the screen. The camera's part of the picture is set as the place to draw to.</summary>
    void Draw(Camera camera);

    /// <summary>
    /// Draws as a part of the scene, which solid things hide. Colours are amounts of light there: "toLight" of
    /// screen.glsl makes them.
    /// </summary>
    void DrawInScene(Camera camera, in Matrix4x4 view) { }
}
