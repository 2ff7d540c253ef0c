using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>The mark of one skid. Once it is stopped, it stays on the ground and fades.</summary>
public sealed class SkidTrail : Component
{
    public void Stop()
    {
        Transform.SetParent(null, keepWorld: true);
        Get<TrailRenderer>().OrNull()?.Stop();
    }
}
