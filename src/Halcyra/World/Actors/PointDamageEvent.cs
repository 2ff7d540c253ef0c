using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A hurt by something that hit one point.</summary>
public sealed class PointDamageEvent : DamageEvent
{
    public RayHit HitInfo;
}
