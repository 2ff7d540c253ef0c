using Runtime.Drawing;
using Runtime.Ui;

namespace Halcyra.Devices;

/// <summary>A ring before the camera, at the distance of what one looks at: it opens over what can be clicked.</summary>
public sealed class GazeReticle : Component
{
    /// <summary>In metres.</summary>
    const float Nearest = 0.45f, Farthest = 10;

    /// <summary>Degrees that the ring covers, closed and open.</summary>
    const float ClosedAngle = 0.5f, OpenAngle = 2;

    /// <summary>The part of the way to what one looks at, so that it lies before that, and the width of its line for each metre.</summary>
    const float Lift = 0.97f, Thickness = 0.004f;

    public int ReticleSegments = 20;
    public float ReticleGrowthSpeed = 8;

    LineRenderer? ring;
    float angle = ClosedAngle;

    protected override void OnCreate()
    {
        ring = Get<LineRenderer>();
        if (ring.Exists()) ring.PointCount = ReticleSegments + 1;
    }

    protected override void LateTick()
    {
        if (!ring.Exists() || Camera.Main.OrNull() is not { } camera) return;
        var gaze = (EventSystem.Current.OrNull()?.Module as GazeInputModule).OrNull();
        ring.IsEnabled = gaze.Exists();
        if (!gaze.Exists()) return;
        var hit = EventSystem.Current!.FindHit(new() { Position = gaze.Position });
        bool isOpen = hit.Object.OrNull()?.Get<IPointerEnter>() is not null;
        angle = Maths.Lerp(angle, isOpen ? OpenAngle : ClosedAngle, Math.Min(Clock.Delta * ReticleGrowthSpeed, 1));
        Draw(camera.Transform, hit.Object.Exists() ? Math.Clamp(hit.Distance, Nearest, Farthest) : Farthest);
    }

    void Draw(Transform eye, float distance)
    {
        distance *= Lift;
        float radius = MathF.Tan(angle / 2 / Maths.ToDegrees) * distance;
        ring!.Width = Thickness * distance;
        for (int i = 0; i <= ReticleSegments; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / ReticleSegments);
            ring[i] = eye.Position + eye.Forward * distance + (eye.Right * sin + eye.Up * cos) * radius;
        }
    }
}
