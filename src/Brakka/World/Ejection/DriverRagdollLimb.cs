using Runtime.Physics;

namespace Brakka.World;

/// <summary>Tells the driver what one of his limbs has hit.</summary>
public sealed class DriverRagdollLimb : Component, ICollisionListener
{
    public event Action<PhysicsCollision>? OnCollision;

    public void OnPhysicsCollisionEnter(PhysicsCollision collision) => OnCollision.InvokeEach(collision);
}
