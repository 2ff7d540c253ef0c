using System.Numerics;

namespace Runtime.Drawing;

/// <summary>
/// Fewer triangles for the same vertices: for shadows, and for what is far away. All vertices that lie close together
/// become one of them.
/// </summary>
static class CoarseMesh
{
    /// <summary>Nobody sees a smaller error, whatever the size of the mesh; a larger mesh may be off by more.</summary>
    const float SmallestError = 0.1f, LargestPart = 1 / 32f;

    /// <summary>With more, walls would lie in their own shadow.</summary>
    const float LargestShadowError = 0.3f;

    /// <summary>Not worth the loss of its colours.</summary>
    const int FewTriangles = 400;

    public static float ErrorOf(Box bounds) => MathF.Max(SmallestError, bounds.Size.Length() * LargestPart);

    /// <param name="isForShadow">Only the shape counts then, and it has no gaps.</param>
    public static uint[] Indices(Vertex[] vertices, uint[] indices, Box bounds, bool isForShadow)
    {
        if (!isForShadow && indices.Length < FewTriangles * 3) return indices;
        float error = isForShadow ? MathF.Min(ErrorOf(bounds), LargestShadowError) : ErrorOf(bounds);
        var chosen = Choose(vertices, bounds.Center, error, isForShadow);
        var kept = new List<uint>(indices.Length / 4);
        for (int i = 0; i < indices.Length; i += 3)
        {
            uint a = chosen[indices[i]], b = chosen[indices[i + 1]], c = chosen[indices[i + 2]];
            if (a == b || b == c || c == a) continue;
            kept.Add(a);
            kept.Add(b);
            kept.Add(c);
        }
        return [.. kept];
    }

    /// <summary>
    /// Of each group the outermost one. What looks another way or has another colour is another group, but at an edge both
    /// mostly have the same place in common, so that hardly a gap opens and the outline stays.
    /// </summary>
    static uint[] Choose(Vertex[] vertices, Vector3 center, float cell, bool isForShadow)
    {
        var outermost = new Dictionary<(int, int, int, int, Vector3), uint>();
        var groups = new (int, int, int, int, Vector3)[vertices.Length];
        for (uint i = 0; i < vertices.Length; i++)
        {
            var place = vertices[i].Position / cell;
            var (side, color) = isForShadow ? (0, default) : (SideOf(vertices[i].Normal), vertices[i].Color.AsVector3());
            groups[i] = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y), (int)MathF.Floor(place.Z), side, color);
            if (!outermost.TryGetValue(groups[i], out uint best) || Distance(i) > Distance(best) + 1e-4f) outermost[groups[i]] = i;
        }
        return Array.ConvertAll(groups, group => outermost[group]);

        float Distance(uint vertex) => Vector3.DistanceSquared(vertices[vertex].Position, center);
    }

    /// <summary>Which of six ways a surface looks.</summary>
    static int SideOf(Vector3 normal)
    {
        var n = Vector3.Abs(normal);
        return n.X >= n.Y && n.X >= n.Z ? (normal.X > 0 ? 0 : 1) : n.Y >= n.Z ? (normal.Y > 0 ? 2 : 3) : normal.Z > 0 ? 4 : 5;
    }
}
