using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>The mark of one skid. Once it is stopped it stays on the ground, fades, and is free for the next skid.</summary>
[Needs(typeof(TrailRenderer))]
public sealed class SkidTrail : Component
{
    TrailRenderer trail = null!;

    public void Stop() => trail.Stop();

    protected override void OnCreate() => trail = Get<TrailRenderer>()!;

    protected override void LateTick()
    {
        if (trail.IsOver) Object.IsActive = false;
    }
}
