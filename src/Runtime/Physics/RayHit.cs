using System.Numerics;

namespace Runtime.Physics;

/// <summary>Where a ray or a moved box meets a collider.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    /// <summary>None for what stands still.</summary>
    public RigidBody? Body => Collider.Body;

    /// <summary>The object of the body, or that of the collider if it has none.</summary>
    public SceneObject Object => Collider.HitObject;
}
