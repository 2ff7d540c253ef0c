namespace Runtime.Physics;

/// <summary>For components beside a <see cref="RigidBody"/>, or beside a collider that belongs to none.</summary>
public interface ICollisionListener
{
    void OnPhysicsCollisionEnter(PhysicsCollision collision);

    /// <summary>In every further step of the contact, while one side is awake.</summary>
    void OnPhysicsCollisionStay(PhysicsCollision collision) { }

    void OnPhysicsCollisionExit(PhysicsCollision collision) { }
}
