using System.Numerics;
using System.Runtime.CompilerServices;

namespace Runtime.Drawing;

/// <summary>
/// Triangles with colours. A mesh of a file is shared by all that show it: take a <see cref="Copy"/> to change it.
/// Seen from outside, the corners of a triangle run clockwise in the game's space.
/// </summary>
public sealed class Mesh : DataAsset
{
    /// <summary>Copies for which there is memory ahead. To get new memory takes longer than to write to it.</summary>
    const int MostRooms = 4;

    /// <summary>Held by who reads one: another thread may read ahead.</summary>
    static readonly Lock reading = new();

    /// <summary>Room to work in, the same for all.</summary>
    static bool[] touched = [];

    volatile Func<(Vertex[], uint[])>? read;
    Vertex[] vertices = [];
    uint[] indices = [];
    Box bounds;
    int[]? twins;
    uint[]? coarseIndices, shadowIndices;
    readonly Stack<Vertex[]> rooms = [];
    Mesh? original;

    public Mesh() : this([], []) { }

    public Mesh(Vertex[] vertices, uint[] indices)
    {
        (this.vertices, this.indices) = (vertices, indices);
        UpdateBounds();
    }

    /// <summary>Reads them once somebody needs them: most of what there is never comes into a scene.</summary>
    internal Mesh(Func<(Vertex[], uint[])> read) => this.read = read;

    /// <summary>Call <see cref="Changed()"/> after writing to them.</summary>
    public Vertex[] Vertices { get { Read(); return vertices; } }

    public uint[] Indices { get { Read(); return indices; } }

    /// <summary>In the space of the mesh.</summary>
    public Box Bounds { get { Read(); return bounds; } private set => bounds = value; }

    /// <summary>For a look from afar, where nobody sees an error of so many metres.</summary>
    internal uint[] CoarseIndices => coarseIndices ??= CoarseMesh.Indices(Vertices, Indices, Bounds, isForShadow: false);
    internal uint[] ShadowIndices => shadowIndices ??= CoarseMesh.Indices(Vertices, Indices, Bounds, isForShadow: true);
    internal float CoarseError { get; private set; }

    internal MeshMemory? Memory { get; set; }
    internal int Version { get; private set; }

    /// <summary>The vertices that changed since they were last read for the graphics card.</summary>
    internal Range Unread { get; private set; }

    /// <summary>A renderer made it for itself.</summary>
    internal bool HasOwner { get; set; }

    void Read()
    {
        if (read is null) return;
        lock (reading)
        {
            if (read is not { } reader) return;
            (vertices, indices) = reader();
            UpdateBounds();
            read = null;
        }
    }

    /// <summary>Does now what its first picture, or the first thing that bumps into it, would wait for. May be called from any thread.</summary>
    internal void ReadAhead(bool isDrawn)
    {
        Read();
        if (isDrawn) _ = (CoarseIndices, ShadowIndices);
    }

    /// <summary>For one owner, who may change it. The triangles stay shared.</summary>
    public Mesh Copy()
    {
        var room = rooms.Count > 0 ? rooms.Pop() : new Vertex[Vertices.Length];
        Vertices.CopyTo(room, 0);
        return new(room, Indices) { Name = Name, original = this, twins = FindTwins(), coarseIndices = CoarseIndices, shadowIndices = ShadowIndices };
    }

    /// <summary>Does now what the first copies would take long for.</summary>
    public void PrepareCopies()
    {
        _ = (FindTwins(), CoarseIndices, ShadowIndices);
        while (rooms.Count < MostRooms) rooms.Push([.. Vertices]);
    }

    /// <summary>Nobody needs this copy any more: the next one gets its memory.</summary>
    internal void GiveBack()
    {
        if (original.Exists() && original.rooms.Count < MostRooms) original.rooms.Push(vertices);
        (original, vertices, indices) = (null, [], []);
    }

    public void Changed()
    {
        UpdateBounds();
        NoteChange(0, Vertices.Length);
    }

    /// <summary>The same for a part of the vertices, by one who knows the new bounds.</summary>
    internal void Changed(int first, int count, Box bounds)
    {
        (Bounds, CoarseError) = (bounds, CoarseMesh.ErrorOf(bounds));
        NoteChange(first, count);
    }

    internal void NoteRead() => Unread = default;

    /// <summary>Turns the normals to the present shape, as after a dent. Edges that were sharp stay sharp.</summary>
    /// <param name="moved">One for each vertex: only what is around those is worked out again. All of them when empty.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // Fast from the first crash on.
    public void RecomputeNormals(ReadOnlySpan<bool> moved = default)
    {
        twins = FindTwins(); // That has read the vertices too.
        if (touched.Length < vertices.Length) touched = new bool[vertices.Length];
        var isNew = touched.AsSpan(0, vertices.Length);
        isNew.Clear();
        for (int i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = ((int)indices[i], (int)indices[i + 1], (int)indices[i + 2]);
            if (moved.IsEmpty || moved[a] || moved[b] || moved[c]) isNew[twins[a]] = isNew[twins[b]] = isNew[twins[c]] = true;
        }
        for (int i = 0; i < vertices.Length; i++)
            if (isNew[i]) vertices[i].Normal = default;
        for (int i = 0; i < indices.Length; i += 3)
        {
            int a = twins[indices[i]], b = twins[indices[i + 1]], c = twins[indices[i + 2]];
            if (!isNew[a] && !isNew[b] && !isNew[c]) continue;
            var from = vertices[a].Position;
            var normal = Vector3.Cross(vertices[c].Position - from, vertices[b].Position - from); // As long as the triangle is large.
            if (isNew[a]) vertices[a].Normal += normal;
            if (isNew[b]) vertices[b].Normal += normal;
            if (isNew[c]) vertices[c].Normal += normal;
        }
        for (int i = 0; i < vertices.Length; i++)
            if (isNew[i] && vertices[i].Normal is var sum && sum != default) vertices[i].Normal = Vector3.Normalize(sum);
        for (int i = 0; i < vertices.Length; i++)
            if (isNew[twins[i]]) vertices[i].Normal = vertices[twins[i]].Normal;
        NoteChange(0, vertices.Length);
    }

    /// <summary>Room for several meshes, one after another. Their vertices are still to be written, each one.</summary>
    internal static Mesh Join(IReadOnlyList<Mesh> pieces) =>
        new(GC.AllocateUninitializedArray<Vertex>(pieces.Sum(piece => piece.Vertices.Length)), JoinIndices(pieces, piece => piece.Indices))
        {
            coarseIndices = JoinIndices(pieces, piece => piece.CoarseIndices), shadowIndices = JoinIndices(pieces, piece => piece.ShadowIndices),
        };

    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // Ten cars come at once when a round begins.
    static uint[] JoinIndices(IReadOnlyList<Mesh> pieces, Func<Mesh, uint[]> indicesOf)
    {
        uint[] joined = GC.AllocateUninitializedArray<uint>(pieces.Sum(piece => indicesOf(piece).Length));
        var (first, at) = (0u, 0);
        foreach (var piece in pieces)
        {
            foreach (uint index in indicesOf(piece)) joined[at++] = first + index;
            first += (uint)piece.Vertices.Length;
        }
        return joined;
    }

    void NoteChange(int first, int count)
    {
        Version++;
        var (start, end) = (Unread.Start.Value, Unread.End.Value);
        Unread = start == end ? first..(first + count) : Math.Min(start, first)..Math.Max(end, first + count);
    }

    /// <summary>
    /// For each vertex the first one with the same place and normal: a smooth surface has several at one place
    /// where its colour changes.
    /// </summary>
    int[] FindTwins()
    {
        if (twins is not null) return twins;
        Read();
        var first = new Dictionary<(Vector3, Vector3), int>(vertices.Length);
        var found = new int[vertices.Length];
        for (int i = 0; i < found.Length; i++)
            if (!first.TryGetValue((vertices[i].Position, vertices[i].Normal), out found[i])) first[(vertices[i].Position, vertices[i].Normal)] = found[i] = i;
        return twins = found;
    }

    void UpdateBounds()
    {
        var bounds = Box.Empty;
        foreach (ref readonly var vertex in vertices.AsSpan()) bounds = bounds.With(vertex.Position);
        Bounds = bounds;
        CoarseError = CoarseMesh.ErrorOf(bounds);
    }
}
