using System.Numerics;
using Runtime.Devices;

namespace Halcyra.Devices;

/// <summary>What the game knows of a headset. It is switched on and off with the headset.</summary>
public abstract class VrSdkWrapper : Component
{
    public virtual void SetVrEnabled(bool isEnabled) => Headset.IsRendering = isEnabled;

    /// <summary>Against looking straight ahead.</summary>
    public abstract Quaternion GetHeadRotation();
}

/// <summary>A viewer that holds the screen itself. Its straps know nothing of the head, so the mouse turns it.</summary>
public sealed class GvrWrapper : VrSdkWrapper
{
    /// <summary>Degrees for a pixel.</summary>
    public float Turn = 0.15f;

    Vector2 angles;

    public override Quaternion GetHeadRotation() => Headset.Rotation;

    protected override void OnDeactivated() => (angles, Headset.Rotation) = (default, Quaternion.Identity);

    protected override void Tick()
    {
        var movement = Input.Mouse.Movement;
        if (!VrManager.IsHeadTrackingEnabled || movement == default) return;
        angles = new(Math.Clamp(angles.X - movement.Y * Turn, -90, 90), (angles.Y + movement.X * Turn) % 360);
        Headset.Rotation = Maths.Rotation(angles.X, angles.Y, 0);
    }
}
