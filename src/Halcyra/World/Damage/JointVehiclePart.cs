/*
 * Ties a part's health to the share of its joints that still hold: they are counted on creation,
 * and losing the last one breaks the part.
 */
using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>One that hangs on joints of its own: it loses its health with them, not by hits.</summary>
public class JointVehiclePart : VehiclePart, ICollisionListener, IJointListener
{
    int jointsLeft, totalJoints;

    public override void Hit(float damage, Vector3 impactPosition, Vector3 impactVelocity) { }

    public void OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        if (!IsBroken && Owner.Exists() && collision.OtherBody != Owner.Rigidbody) Owner.VehicleDamage!.OnPartCollisionInternal(this, collision);
    }

    public void OnJointBroken(Joint joint, float force)
    {
        jointsLeft--;
        // Of 4 joints with a MaxHealth of 100, the first to go leaves 100 * 3 / 4 = 75.
        SetHealth(MaxHealth * jointsLeft / totalJoints);
    }

    protected override void OnCreate()
    {
        var joints = new List<Joint>();
        Object.GetOwn(joints);
        totalJoints = jointsLeft = joints.Count;
        base.OnCreate();
    }
}
