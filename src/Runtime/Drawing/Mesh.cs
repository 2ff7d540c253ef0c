using System.Numerics;

namespace Runtime.Drawing;

/// <summary>
/// Triangles with colours. A mesh of a file is shared by all that show it: take a <see cref="Copy"/> to change it.
/// Seen from outside, the corners of a triangle run clockwise in the game's space.
/// </summary>
public sealed class Mesh : DataAsset
{
    int[]? twins;
    uint[]? coarseIndices, shadowIndices;

    public Mesh() : this([], []) { }

    public Mesh(Vertex[] vertices, uint[] indices)
    {
        (Vertices, Indices) = (vertices, indices);
        UpdateBounds();
    }

    /// <summary>Call <see cref="Changed"/> after writing to them.</summary>
    public Vertex[] Vertices { get; }

    public uint[] Indices { get; }

    /// <summary>In the space of the mesh.</summary>
    public Box Bounds { get; private set; }

    /// <summary>For a look from afar, where nobody sees an error of so many metres.</summary>
    internal uint[] CoarseIndices => coarseIndices ??= CoarseMesh.Indices(Vertices, Indices, Bounds, isForShadow: false);
    internal uint[] ShadowIndices => shadowIndices ??= CoarseMesh.Indices(Vertices, Indices, Bounds, isForShadow: true);
    internal float CoarseError { get; private set; }

    internal MeshMemory? Memory { get; set; }
    internal int Version { get; private set; }

    /// <summary>A renderer made it for itself.</summary>
    internal bool HasOwner { get; set; }

    /// <summary>For one owner, who may change it. The triangles stay shared.</summary>
    public Mesh Copy() => new([.. Vertices], Indices) { Name = Name, twins = FindTwins(), coarseIndices = CoarseIndices, shadowIndices = ShadowIndices };

    public void Changed()
    {
        Version++;
        UpdateBounds();
    }

    /// <summary>Turns the normals to the present shape, as after a dent. Edges that were sharp stay sharp.</summary>
    public void RecomputeNormals()
    {
        twins = FindTwins();
        for (int i = 0; i < Vertices.Length; i++) Vertices[i].Normal = default;
        for (int i = 0; i < Indices.Length; i += 3)
        {
            int a = twins[Indices[i]], b = twins[Indices[i + 1]], c = twins[Indices[i + 2]];
            var from = Vertices[a].Position;
            var normal = Vector3.Cross(Vertices[c].Position - from, Vertices[b].Position - from); // As long as the triangle is large.
            Vertices[a].Normal += normal;
            Vertices[b].Normal += normal;
            Vertices[c].Normal += normal;
        }
        for (int i = 0; i < Vertices.Length; i++)
            if (twins[i] == i && Vertices[i].Normal is var sum && sum != default) Vertices[i].Normal = Vector3.Normalize(sum);
        for (int i = 0; i < Vertices.Length; i++) Vertices[i].Normal = Vertices[twins[i]].Normal;
        Version++;
    }

    /// <summary>
    /// For each vertex the first one with the same place and normal: a smooth surface has several at one place
    /// where its colour changes.
    /// </summary>
    int[] FindTwins()
    {
        if (twins is not null) return twins;
        var first = new Dictionary<(Vector3, Vector3), int>(Vertices.Length);
        var found = new int[Vertices.Length];
        for (int i = 0; i < found.Length; i++)
            if (!first.TryGetValue((Vertices[i].Position, Vertices[i].Normal), out found[i])) first[(Vertices[i].Position, Vertices[i].Normal)] = found[i] = i;
        return twins = found;
    }

    void UpdateBounds()
    {
        var bounds = Box.Empty;
        foreach (ref readonly var vertex in Vertices.AsSpan()) bounds = bounds.With(vertex.Position);
        Bounds = bounds;
        CoarseError = CoarseMesh.ErrorOf(bounds);
    }
}
