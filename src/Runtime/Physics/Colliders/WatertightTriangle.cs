using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Runtime.Physics;

/// <summary>
/// TriangleShape misses every ray that runs exactly through an edge or a vertex, so rays fall through the seams of
/// level geometry built on a grid. This one lets neighbours overlap by a hair.
/// </summary>
sealed class WatertightTriangle(TriangleMesh mesh, int index) : TriangleShape(mesh, index)
{
    const float Slack = 1e-4f;

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        ref readonly var t = ref Mesh.Indices[Index];
        var (a, b, c) = (Mesh.Vertices[t.IndexA], Mesh.Vertices[t.IndexB], Mesh.Vertices[t.IndexC]);
        normal = t.Normal;
        lambda = 0;
        float facing = JVector.Dot(normal, direction);
        if (facing >= 0) return false;                                       // back faces do not count
        lambda = JVector.Dot(normal, a - origin) / facing;
        if (lambda < 0) return false;
        var (ab, ac, ap) = (b - a, c - a, origin + lambda * direction - a);
        float d00 = JVector.Dot(ab, ab), d01 = JVector.Dot(ab, ac), d11 = JVector.Dot(ac, ac);
        float d20 = JVector.Dot(ap, ab), d21 = JVector.Dot(ap, ac), scale = 1 / (d00 * d11 - d01 * d01);
        float v = (d11 * d20 - d01 * d21) * scale, w = (d00 * d21 - d01 * d20) * scale;
        return v >= -Slack && w >= -Slack && v + w <= 1 + Slack;
    }
}
