using System.Numerics;
using System.Runtime.CompilerServices;

namespace Runtime.Drawing;

/// <summary>
/// Draws the <see cref="MeshRenderer"/>s on its object and below that have its material as one piece: a car with all its
/// parts. They can still be moved, dented, taken away and added.
/// </summary>
public sealed class JoinedRenderer : Renderer
{
    sealed class Piece(MeshRenderer renderer, int first)
    {
        public readonly MeshRenderer Renderer = renderer;
        public readonly int First = first;
        public Mesh Mesh = renderer.Mesh!;
        public int Version = -1;
        public Matrix4x4 Place;
        public Box Bounds;
    }

    /// <summary>Enough for all cars of a round.</summary>
    const int MostSpares = 12;

    /// <summary>What cars that are gone were drawn with: the next one with the same parts needs no new memory.</summary>
    static readonly List<(uint[][] Triangles, Mesh Mesh)> spares = [];

    readonly List<MeshRenderer> below = [];
    readonly List<Piece> pieces = [];
    uint[][] triangles = [];
    Mesh mesh = new();
    int seenTree = -1, seenFrame = -1;

    public override Box Bounds
    {
        get
        {
            Update();
            return mesh.Bounds.Transformed(Transform.Matrix);
        }
    }

    internal override void AddTo(DrawList list)
    {
        if (list.Sees(Bounds)) list.Add(mesh, Material, Transform.Matrix);
    }

    protected internal override void OnDeactivated()
    {
        base.OnDeactivated();
        foreach (var piece in pieces) piece.Renderer.IsJoined = false;
        pieces.Clear();
        GiveBack();
        (seenTree, seenFrame) = (-1, -1);
    }

    void Update()
    {
        if (seenFrame == Clock.Frame) return;
        seenFrame = Clock.Frame;
        if (seenTree != SceneObject.TreeVersion) Search();
        for (int i = pieces.Count - 1; i >= 0; i--)
            if (!IsWanted(pieces[i].Renderer) || !below.Contains(pieces[i].Renderer) || pieces[i].Renderer.Mesh!.Indices != pieces[i].Mesh.Indices) Drop(i);
        foreach (var renderer in below)
        {
            if (renderer.IsJoined || !IsWanted(renderer)) continue;
            Join();
            break;
        }
        foreach (var piece in pieces) Follow(piece);
    }

    void Search()
    {
        seenTree = SceneObject.TreeVersion;
        below.Clear();
        Object.GetAll(below);
    }

    bool IsWanted(MeshRenderer renderer) => renderer.IsRunning && renderer.Mesh.Exists() && renderer.Material == Material;

    void Join()
    {
        pieces.Clear();
        int first = 0;
        foreach (var renderer in below)
        {
            renderer.IsJoined = IsWanted(renderer);
            if (!renderer.IsJoined) continue;
            pieces.Add(new(renderer, first));
            first += renderer.Mesh!.Vertices.Length;
        }
        GiveBack();
        triangles = [.. pieces.Select(piece => piece.Mesh.Indices)];
        int known = spares.FindIndex(spare => spare.Triangles.AsSpan().SequenceEqual(triangles));
        mesh = known < 0 ? Mesh.Join([.. pieces.Select(piece => piece.Mesh)]) : spares[known].Mesh;
        if (known >= 0) spares.RemoveAt(known);
    }

    void GiveBack()
    {
        if (triangles.Length == 0) return;
        if (spares.Count == MostSpares) spares.RemoveAt(0);
        spares.Add((triangles, mesh));
        (triangles, mesh) = ([], new());
    }

    /// <summary>It shrinks to a point: to join the others anew in the middle of a crash would take too long.</summary>
    void Drop(int index)
    {
        var piece = pieces[index];
        pieces.RemoveAt(index);
        piece.Renderer.IsJoined = false;
        mesh.Vertices.AsSpan(piece.First, piece.Mesh.Vertices.Length).Clear();
        NoteChange(piece);
    }

    void Follow(Piece piece)
    {
        var (now, place) = (piece.Renderer.Mesh!, PlaceOf(piece.Renderer.Transform));
        if (piece.Mesh == now && piece.Version == now.Version && piece.Place == place) return;
        (piece.Mesh, piece.Version, piece.Place, piece.Bounds) = (now, now.Version, place, now.Bounds.Transformed(place));
        Write(piece);
        NoteChange(piece);
    }

    void NoteChange(Piece piece)
    {
        var bounds = Box.Empty;
        foreach (var other in pieces) bounds = bounds.With(other.Bounds);
        mesh.Changed(piece.First, piece.Mesh.Vertices.Length, bounds);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // Fast from the first crash on.
    void Write(Piece piece)
    {
        ReadOnlySpan<Vertex> own = piece.Mesh.Vertices;
        var written = mesh.Vertices.AsSpan(piece.First, own.Length);
        own.CopyTo(written);
        var place = piece.Place;
        if (place.IsIdentity) return;
        foreach (ref var vertex in written)
        {
            vertex.Position = Vector3.Transform(vertex.Position, place);
            vertex.Normal = Vector3.TransformNormal(vertex.Normal, place);
        }
    }

    /// <summary>From there to here, without a way through the world, where it would change a little with each move.</summary>
    Matrix4x4 PlaceOf(Transform place)
    {
        var matrix = Matrix4x4.Identity;
        for (var at = place; at != Transform; at = at.Parent!) matrix *= at.LocalMatrix;
        return matrix;
    }
}
