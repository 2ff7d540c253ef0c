using System.Numerics;

namespace Halcyra.World;

/// <summary>Works out an offset that leaves its rest and comes back. Whoever is to be shaken adds it to a pose.</summary>
public abstract class Shaker : Component
{
    const float Still = 1e-5f;

    /// <summary>Shakes its own object too.</summary>
    public bool ApplyToTransform;

    /// <summary>The part of each push that counts, for each axis. Nothing turns sideways, which would look like steering.</summary>
    public Vector3 PositionMask = Vector3.One, RotationMask = new(1, 0, 1);

    public Vector3 Position { get; set; }

    /// <summary>Degrees.</summary>
    public Vector3 EulerRotation { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    /// <summary>What the last frame has changed.</summary>
    public Vector3 PositionDelta { get; set; }

    public Quaternion RotationDelta { get; set; } = Quaternion.Identity;

    protected override void Tick()
    {
        var (position, angles) = (Position, EulerRotation);
        UpdateShake();
        (PositionDelta, RotationDelta) = (Position - position, Maths.Rotation(EulerRotation - angles));
        Rotation = Maths.Rotation(EulerRotation);
        // At rest it leaves its object alone: a HUD that is moved is painted anew.
        if (ApplyToTransform && (PositionDelta.Length() > Still || (EulerRotation - angles).Length() > Still)) Transform.SetPose(Transform.Position + PositionDelta, Transform.Rotation * RotationDelta);
    }

    protected abstract void UpdateShake();
}
