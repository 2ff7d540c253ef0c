using System.Numerics;
using Brakka.World;
using Runtime.Physics;

namespace Brakka.Bots;

/// <summary>What a driver sees in one direction.</summary>
public readonly record struct LookResult(float Distance, bool HasRaycastHit, RayHit Hit, BrakkaCar? Car)
{
    public RigidBody? Rigidbody => HasRaycastHit ? Hit.Body : null;
}

// Eyes. They sit low, so that they see kerbs and barriers.
public abstract partial class BrakkaAiPlayer
{
    const float EyeHeight = 0.5f;

    /// <summary>Metres: what it would touch at once.</summary>
    const float Touch = 0.3f;

    /// <summary>What never moves: walls, ramps, rocks.</summary>
    public LayerMask WorldLayer;

    readonly RayHit[] hitBuffer = new RayHit[20];

    public Vector3 GetRaycastOrigin() => Car!.Transform.Position + EyeHeight * Vector3.UnitY;

    public bool IsInWorldLayer(SceneObject other) => WorldLayer.Has(other.Layer);

    public bool IsTargetInFront(float maxInFrontAngle) => TrackingInfo.AbsAngleToTarget < maxInFrontAngle;

    /// <summary>The nearest thing that isn't its own car.</summary>
    public LookResult Look(Vector3 direction, float distance, LayerMask layers, bool carsBlockLook)
    {
        int count = PhysicsWorld.RayCastAll(new(GetRaycastOrigin(), direction), hitBuffer, distance, layers);
        PhysicsTools.SortRaycastHits(hitBuffer, count);
        foreach (var hit in hitBuffer.AsSpan(0, count))
            if (!hit.Body.Exists() || hit.Body != Car!.Rigidbody)
                return new(distance, true, hit, carsBlockLook && hit.Body.Exists() ? hit.Object.Get<BrakkaCar>() : null);
        return new(distance, false, default, null);
    }

    public bool IsObjectInWay(Vector3 direction, float maxDistance, LayerMask layers, bool staticObjectsOnly, out RayHit hit)
    {
        var seen = Look(direction, maxDistance, staticObjectsOnly ? WorldLayer : layers, carsBlockLook: false);
        hit = seen.Hit;
        return seen.HasRaycastHit;
    }

    /// <summary>By a loose thing of the arena.</summary>
    public bool IsBeingBlocked(Vector3 direction, out RayHit blockHit)
    {
        if (Car!.Rigidbody!.Sweep(direction, Touch, out blockHit, WorldLayer) && blockHit.Body.Exists()) return true;
        blockHit = default;
        return false;
    }
}
