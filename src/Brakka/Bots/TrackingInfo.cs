using System.Numerics;
using Brakka.World;
using Runtime.Physics;

namespace Brakka.Bots;

/// <summary>Where a car has its target. Angles are in degrees, below 0 to the left.</summary>
/// <param name="usePrediction">Aims at where the target will be when the car gets there.</param>
public sealed class TrackingInfo(bool usePrediction)
{
    /// <summary>Nearer than this there is no direction.</summary>
    const float SmallestDistance = 0.01f;

    /// <summary>Metres per second that a car at rest counts with, and the most seconds that it looks ahead.</summary>
    const float SlowestSpeed = 5, FarthestLook = 2;

    RigidBody? targetRigidbody;

    public BrakkaCar? Owner { get; private set; }
    public Transform? Target { get; private set; }

    public Vector3 DirectionToTarget { get; private set; } = Vector3.UnitZ;
    public Vector3 LocalDirectionToTarget { get; private set; } = Vector3.UnitZ;
    public float AngleToTarget { get; private set; }
    public float AbsAngleToTarget => MathF.Abs(AngleToTarget);

    /// <summary>For driving backwards.</summary>
    public float ReverseAbsAngleToTarget => 180 - AbsAngleToTarget;
    public float ReverseAngleToTarget => ReverseAbsAngleToTarget * MathF.Sign(AngleToTarget);

    /// <summary>To where it is now.</summary>
    public float DistanceToTarget { get; private set; }

    public void SetOwner(BrakkaCar? car) => Owner = car;

    public void SetTarget(Transform? target) => (Target, targetRigidbody) = (target, target.OrNull()?.Object.Get<RigidBody>());

    /// <summary>Without a car or a target everything stays as it was.</summary>
    public void Update()
    {
        if (!Owner.Exists() || !Target.Exists()) return;
        var way = Target.Position - Owner.Transform.Position;
        DistanceToTarget = way.Length();
        if (usePrediction && targetRigidbody.Exists())
            way += targetRigidbody.Velocity * Math.Min(DistanceToTarget / Math.Max(Owner.AbsSpeedMs, SlowestSpeed), FarthestLook);
        if (way.Length() < SmallestDistance) return;
        DirectionToTarget = Vector3.Normalize(way);
        LocalDirectionToTarget = Owner.Transform.DirectionToLocal(DirectionToTarget);
        AngleToTarget = MathF.Atan2(LocalDirectionToTarget.X, LocalDirectionToTarget.Z) * Maths.ToDegrees;
    }
}
