using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

public enum BlobUpdateMethod { Tick, PhysicsTick, LateTick }

public enum BlobRotationMethod { None, YOnly, Full }

public sealed class BlobUpdateSettings
{
    public BlobUpdateMethod UpdateMethod = BlobUpdateMethod.PhysicsTick;

    /// <summary>As the rigid body moves its object: with the frames or with the physics steps.</summary>
    public bool AutoConfigureUpdateMethod;
    public RigidBody? AssociatedRigidbody;
}

public sealed class BlobRaycastSettings
{
    /// <summary>Where the ray begins, in the space of the object.</summary>
    public Vector3 Offset;

    public LayerMask LayerMask;
    public bool IgnoreRigidbodies = true;

    /// <summary>Along the light of the sun, or else in a direction of the world.</summary>
    public bool UseSunlightDirection = true;
    public Vector3 Direction = -Vector3.UnitY;
}

public sealed class BlobPoseSettings
{
    /// <summary>From the ground back into it, along the axes of the blob.</summary>
    public Vector3 Offset;

    public BlobRotationMethod RotationMethod = BlobRotationMethod.Full;

    /// <summary>The higher the object, the larger the blob.</summary>
    public bool UpdateScale = true;
    public Vector3 DefaultScale = Vector3.One;
}

/// <summary>Lays a dark blob on the ground below its object, so that one sees where that stands.</summary>
public class BlobShadow : Component
{
    public Transform? BlobRoot;
    public BlobUpdateSettings UpdateSettings = new();
    public BlobRaycastSettings RaycastSettings = new();
    public BlobPoseSettings PoseSettings = new();

    Light? sunLight;

    public virtual void SetSunLight(Light? light) => sunLight = light;

    public void UpdatePose()
    {
        if (!BlobRoot.Exists()) return;
        bool isOverGround = TryCastRay(out var hit);
        BlobRoot.Object.IsActive = isOverGround;
        if (!isOverGround) return;
        var rotation = RotationOn(hit.Normal);
        BlobRoot.SetPose(hit.Point - Vector3.Transform(PoseSettings.Offset, rotation), rotation);
        if (PoseSettings.UpdateScale) BlobRoot.LocalScale = PoseSettings.DefaultScale * (1 + 0.05f * Vector3.Distance(Transform.Position, hit.Point));
    }

    protected override void OnCreate()
    {
        SetSunLight(Light.Sun);
        if (sunLight.Exists() || !RaycastSettings.UseSunlightDirection) return;
        Log.Warning("Can't use sunlight direction for the blob shadow because the sun light is not configured in the world settings.", this);
        RaycastSettings.UseSunlightDirection = false;
    }

    protected override void OnStart()
    {
        if (!UpdateSettings.AutoConfigureUpdateMethod) return;
        if (UpdateSettings.AssociatedRigidbody.Exists())
            UpdateSettings.UpdateMethod = UpdateSettings.AssociatedRigidbody.IsBlended ? BlobUpdateMethod.LateTick : BlobUpdateMethod.PhysicsTick;
        else Log.Warning("Could not auto-configure the update method for the blob shadow because no associated rigidbody is provided.", this);
    }

    protected override void PhysicsTick() => UpdateAt(BlobUpdateMethod.PhysicsTick);
    protected override void Tick() => UpdateAt(BlobUpdateMethod.Tick);
    protected override void LateTick() => UpdateAt(BlobUpdateMethod.LateTick);

    void UpdateAt(BlobUpdateMethod moment)
    {
        if (UpdateSettings.UpdateMethod == moment && !App.IsHeadless) UpdatePose();
    }

    bool TryCastRay(out RayHit hit)
    {
        var direction = RaycastSettings.UseSunlightDirection && sunLight.Exists() ? sunLight.Transform.Forward : RaycastSettings.Direction;
        var from = Transform.Position + Transform.DirectionToWorld(RaycastSettings.Offset);
        var hits = PhysicsManager.HitBuffer;
        int count = PhysicsWorld.RayCastAll(new(from, direction), hits, layers: RaycastSettings.LayerMask);
        PhysicsTools.SortRaycastHits(hits, count);
        hit = default;
        for (int i = 0; i < count && hit == default; i++)
            if (!RaycastSettings.IgnoreRigidbodies || !hits[i].Body.Exists()) hit = hits[i];
        PhysicsManager.ClearHitBuffer(0, count);
        return hit != default;
    }

    /// <summary>Flat on the ground, heading as its object.</summary>
    Quaternion RotationOn(Vector3 normal) => PoseSettings.RotationMethod switch
    {
        BlobRotationMethod.None => Quaternion.Identity,
        BlobRotationMethod.YOnly => Maths.Rotation(0, Transform.Angles.Y, 0),
        _ => Maths.LookRotation(Maths.ProjectOnPlane(Transform.Forward, normal), normal),
    };
}
