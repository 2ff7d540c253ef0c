using System.Numerics;
using Halcyra.Controls;
using Halcyra.Devices;

namespace Halcyra.World;

/// <summary>Turns two actions of a player into where he looks. In a headset his head does that.</summary>
/// <param name="owner">What he sits on or is: he turns with it.</param>
public sealed class LookHandler(Transform? owner, Controls.Action? lookX, Controls.Action? lookY)
{
    /// <summary>Degrees per second at full tilt.</summary>
    const float TurnSpeed = 50;

    /// <summary>Degrees of pitch.</summary>
    public Vector2 VerticalLimits = new(-90, 90);

    /// <summary>Pitch and yaw so far, in degrees.</summary>
    Vector2 angles;

    /// <summary>Comes before all that he does.</summary>
    public Quaternion RotationOffset { get; set; } = Quaternion.Identity;

    /// <summary>In a headset: where he had turned to before he put it on.</summary>
    public Quaternion Ahead => RotationOffset * Maths.Rotation(0, angles.Y, 0);

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public void Update(Controller controller) => Update(new Vector2(controller.Input.GetAxisValue(lookX), controller.Input.GetAxisValue(lookY)));

    public void Update(Vector2 delta)
    {
        if (VrManager.IsHeadLeading)
        {
            Rotation = Ahead * VrManager.GetHeadRotation();
            return;
        }
        float turn = InputManager.Sensitivity * TurnSpeed * Clock.Delta;
        angles = new(Math.Clamp(angles.X - delta.Y * turn, VerticalLimits.X, VerticalLimits.Y), (angles.Y + delta.X * turn) % 360);
        Rotation = (owner.OrNull()?.Rotation ?? Quaternion.Identity) * RotationOffset * Maths.Rotation(angles.X, angles.Y, 0);
    }

    /// <summary>Where his head points now is ahead, about each axis that is 1.</summary>
    public void CalibrateGyro(Vector3 axes)
    {
        if (!VrManager.IsHeadLeading) return;
        RotationOffset = Quaternion.Inverse(Maths.Rotation(Maths.Angles(VrManager.GetHeadRotation()) * axes));
        ResetRotation();
    }

    public void CalibrateGyro() => CalibrateGyro(Vector3.One);

    /// <summary>Only his heading.</summary>
    public void CalibrateGyroY() => CalibrateGyro(Vector3.UnitY);

    /// <summary>Straight ahead again.</summary>
    public void ResetRotation() => (angles, Rotation) = (default, (owner.OrNull()?.Rotation ?? Quaternion.Identity) * RotationOffset);
}
