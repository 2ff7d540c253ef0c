using Runtime.Physics;

namespace Halcyra.World;

/// <summary>
/// Room for the answers of the physics, shared by all who ask. It is theirs until they return; then they clear what they have
/// used, or it would hold on to what is gone.
/// </summary>
public static class PhysicsManager
{
    public static readonly RayHit[] HitBuffer = new RayHit[200];
    public static readonly Collider[] ColliderBuffer = new Collider[200];

    public static void ClearHitBuffer(int index, int length) => Array.Clear(HitBuffer, index, length);
    public static void ClearColliderBuffer(int index, int length) => Array.Clear(ColliderBuffer, index, length);
}
