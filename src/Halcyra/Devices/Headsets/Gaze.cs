using System.Numerics;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Physics;
using Runtime.Ui;

namespace Halcyra.Devices;

/// <summary>On the player's camera: finds what he looks at.</summary>
public sealed class GazeRaycaster : Raycaster
{
    public LayerMask EventMask = LayerMask.All;

    public override Camera? Camera => Get<Camera>();

    public override void Find(PointerEvent pointer, List<Hit> hits)
    {
        if (PhysicsWorld.RayCast(Transform.Position, Transform.Forward, out var hit, VrManager.MaxGazeDistance, EventMask))
            hits.Add(new(hit.Collider.Object, this, hit.Distance, hit.Point, hit.Normal));
    }
}

/// <summary>One pointer, which stays in the middle of the picture: the head moves it. The left mouse button presses.</summary>
public sealed class GazeInputModule : PointerModule
{
    /// <summary>So many pixels of a drag are a degree of the head.</summary>
    const float PixelsPerDegree = 20;

    /// <summary>Seconds that a press lasts at least, and so long nothing else is pressed.</summary>
    const float ClickTime = 0.1f;

    Vector2 lastPose;
    double pressedSince = double.MinValue;
    bool isPressed;

    protected override void Read(List<PointerState> found)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, VrManager.GetHeadRotation());
        var pose = new Vector2(MathF.Atan2(ahead.X, ahead.Z), MathF.Asin(Math.Clamp(ahead.Y, -1, 1))) * Maths.ToDegrees;
        var (wentDown, wentUp) = ReadButton(Input.Mouse.Buttons);
        found.Add(new(-1, Headset.IsRendering ? Headset.EyeSize / 2 : new Vector2(Screen.Width, Screen.Height) / 2, wentDown, wentUp, Turn: (pose - lastPose) * PixelsPerDegree));
        lastPose = pose;
    }

    (bool WentDown, bool WentUp) ReadButton(Buttons buttons)
    {
        if (Clock.UnscaledTime - pressedSince < ClickTime) return default;
        bool wentDown = !isPressed && buttons.IsDown(0), wentUp = isPressed && !buttons.IsHeld(0);
        if (wentDown) pressedSince = Clock.UnscaledTime;
        isPressed = wentDown || isPressed && !wentUp;
        return (wentDown, wentUp);
    }
}
