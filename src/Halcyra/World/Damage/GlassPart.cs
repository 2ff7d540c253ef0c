using System.Numerics;
using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>A window: hits craze it, then it bursts.</summary>
public class GlassPart : VehiclePart
{
    /// <summary>How bright the cracks are.</summary>
    const float Crack = 0.55f;

    /// <summary>Metres from which it feels a hit: frames carry the shock.</summary>
    const float Shock = 0.7f;

    public ParticleEffect? BurstTemplate;

    public override Box Bounds => new(base.Bounds.Min - new Vector3(Shock), base.Bounds.Max + new Vector3(Shock));

    public override void Hit(float damage, Vector3 impactPosition, Vector3 impactVelocity)
    {
        base.Hit(damage, impactPosition, impactVelocity);
        if (!IsBroken && !App.IsHeadless) Craze();
    }

    /// <summary>Nothing is left that could lie about.</summary>
    public override void Detach()
    {
        if (BurstTemplate.Exists()) SceneObject.Instantiate(BurstTemplate, Bounds.Center, Maths.LookRotation(Vector3.UnitY, Vector3.UnitZ)).Object.Destroy(3);
        Object.Destroy();
    }

    /// <summary>Shards lean a little, each its own way, and catch the light.</summary>
    void Craze()
    {
        if (Get<MeshRenderer>().OrNull()?.OwnMesh().OrNull() is not { } mesh) return;
        foreach (ref var vertex in mesh.Vertices.AsSpan())
        {
            float shard = MathF.Abs(MathF.Sin(61 * vertex.Position.X + 47 * vertex.Position.Y + 53 * vertex.Position.Z));
            vertex.Color = new(Vector3.Lerp(vertex.Color.AsVector3(), new(Crack), shard), vertex.Color.W);
            vertex.Gloss *= 1 - 0.5f * shard;
            vertex.Normal = Vector3.Normalize(vertex.Normal + 0.25f * new Vector3(shard - 0.5f, 0.5f - shard, shard - 0.3f));
        }
        mesh.Changed();
    }
}
