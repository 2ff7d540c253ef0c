using System.Numerics;
using System.Runtime.InteropServices;

namespace Runtime.Drawing;

/// <summary>Where one copy of a mesh stands, as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly record struct MeshCopy(Vector4 Row0, Vector4 Row1, Vector4 Row2, Vector4 Paint);

/// <summary>Copies of one mesh with one material, drawn by one call.</summary>
sealed class Batch
{
    public Mesh Mesh = null!;
    public Material Material = null!;
    public Detail Detail;
    public readonly List<MeshCopy> Copies = [];

    /// <summary>Its place among the copies of the whole list.</summary>
    public int First;

    /// <summary>Where the nearest copy ends, seen from the eye: the ground, which lies behind all, reaches far.</summary>
    public float Reach;
}

/// <summary>Everything that a camera or the sun sees in a frame.</summary>
sealed class DrawList
{
    /// <summary>What reaches nearer than so many metres isn't coarse: the player looks at his own car all the time.</summary>
    const float FineWithin = 9;

    /// <summary>A sheet that is no thicker lies on the ground and throws no shadow.</summary>
    const float Sheet = 0.03f;

    readonly Dictionary<(int, int, Detail), Batch> byLook = [];
    readonly List<Batch> batches = [];
    readonly List<MeshCopy> copies = [];
    Frustum space;
    Vector3 eye;
    float smallest;
    float? error;
    int used;

    public ReadOnlySpan<Batch> Batches => CollectionsMarshal.AsSpan(batches)[..used];
    public ReadOnlySpan<MeshCopy> Copies => CollectionsMarshal.AsSpan(copies);

    /// <param name="smallest">Things that look smaller than this, in metres at a distance of one metre, are left out.</param>
    /// <param name="error">The same for differences that nobody sees; none where only shadows are drawn.</param>
    public void Begin(in Matrix4x4 view, Vector3 eye, float smallest, float? error)
    {
        space = new(view);
        (this.eye, this.smallest, this.error) = (eye, smallest, error);
        byLook.Clear();
        copies.Clear();
        used = 0;
    }

    public bool Sees(in Box bounds) =>
        bounds.Size.LengthSquared() >= (bounds.Center - eye).LengthSquared() * smallest * smallest && space.Sees(bounds);

    /// <param name="paint">The colour of this copy, if not that of the material.</param>
    public void Add(Mesh mesh, Material? material, in Matrix4x4 place, Color? paint = null)
    {
        if (error is null && mesh.Bounds.Size.Y < Sheet) return;
        var look = material.OrNull() ?? Material.Plain;
        var color = paint ?? look.BaseColor;
        if (look.IsOnlyColor) look = Material.Plain; // Containers of all colours are one batch.
        float distance = Vector3.Distance(place.Translation, eye), reach = mesh.Bounds.Size.Length() / 2;
        var detail = error is not { } allowed ? Detail.Shadow
            : mesh.CoarseError < (distance - reach - FineWithin) * allowed ? Detail.Coarse
            : Detail.Fine;
        var batch = BatchOf(mesh, look, detail);
        batch.Reach = MathF.Min(batch.Reach, distance + reach);
        batch.Copies.Add(new(new(place.M11, place.M21, place.M31, place.M41), new(place.M12, place.M22, place.M32, place.M42),
            new(place.M13, place.M23, place.M33, place.M43), new(color.Linear(), color.A)));
    }

    /// <summary>Brings the nearest to the front: what they hide needs no colour.</summary>
    public void End()
    {
        CollectionsMarshal.AsSpan(batches)[..used].Sort(static (a, b) => a.Reach.CompareTo(b.Reach));
        foreach (var batch in Batches)
        {
            batch.First = copies.Count;
            copies.AddRange(batch.Copies);
        }
    }

    Batch BatchOf(Mesh mesh, Material material, Detail detail)
    {
        ref var batch = ref CollectionsMarshal.GetValueRefOrAddDefault(byLook, (mesh.Id, material.Id, detail), out bool isKnown);
        if (isKnown) return batch!;
        if (used == batches.Count) batches.Add(new());
        batch = batches[used++];
        (batch.Mesh, batch.Material, batch.Detail, batch.Reach) = (mesh, material, detail, float.MaxValue);
        batch.Copies.Clear();
        return batch;
    }
}
