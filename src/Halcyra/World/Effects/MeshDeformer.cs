using System.Numerics;
using System.Runtime.CompilerServices;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>What a hit does to a mesh. Designers think in small round numbers; the scales make metres of them.</summary>
/// <param name="DeformRadius">How far a dent reaches.</param>
/// <param name="DeformNoise">How crumpled it is.</param>
/// <param name="MaxDeform">How far the hardest hit moves a point, and all hits together.</param>
public readonly record struct MeshDeformerSettings(float DeformRadius, float DeformNoise, float MaxDeform)
{
    public const float DeformRadiusScale = 0.35f, DeformNoiseScale = 0.1f, MaxDeformScale = 0.12f;

    public static MeshDeformerSettings Default => new(3, 2.5f, 3.5f);

    public float DeformRadiusScaled => DeformRadius * DeformRadiusScale;

    /// <summary>The part of a point's way that goes to a random side.</summary>
    public float DeformNoiseScaled => DeformNoise * DeformNoiseScale;

    public float MaxDeformScaled => MaxDeform * MaxDeformScale;
}

/// <summary>
/// Dents the mesh of its object. The mesh is shared with all others of its kind until the first dent. Where edges or
/// colours meet, several vertices have one place: they move alike, or the skin would tear.
/// </summary>
public sealed class MeshDeformer : Component, ICollisionListener
{
    /// <summary>Metres per second: slower hits leave no dent, faster ones no deeper one.</summary>
    const float SlowestDent = 1, DeepestDent = 20;

    /// <summary>How much darker a point gets that is moved as far as can be.</summary>
    const float Scratch = 0.45f;

    /// <summary>The light that a burnt surface still gives back.</summary>
    const float Charred = 0.07f;

    static bool[] moved = [];
    static bool isRehearsed;

    public MeshDeformerSettings Settings;

    /// <summary>By itself, when something hits its object.</summary>
    public bool DeformOnCollision = true;

    MeshRenderer? renderer;
    Mesh? undented;
    int dents;
    float light = 1;

    public void OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        if (DeformOnCollision) DeformMesh(collision);
    }

    public void DeformMesh(PhysicsCollision collision)
    {
        if (collision.PointCount > 0) DeformMeshGlobal(collision[0].Position, collision.RelativeVelocity);
    }

    /// <param name="dented">Where the same hit has dented already: a wall pushes no deeper for touching in many places.</param>
    public void DeformMeshGlobal(Vector3 contactPoint, Vector3 relativeVelocity, ReadOnlySpan<Vector3> dented = default)
    {
        Span<Vector3> localDented = stackalloc Vector3[dented.Length];
        for (int i = 0; i < dented.Length; i++) localDented[i] = Transform.ToLocal(dented[i]);
        DeformMeshLocal(Transform.ToLocal(contactPoint), Transform.DirectionToLocal(relativeVelocity), localDented);
    }

    public void DeformMeshLocal(Vector3 localContactPoint, Vector3 localRelativeVelocity, ReadOnlySpan<Vector3> dented = default)
    {
        float speed = localRelativeVelocity.Length(), radius = Settings.DeformRadiusScaled;
        if (!IsRunning || speed < SlowestDent || !renderer!.Mesh!.Bounds.Overlaps(Box.Around(localContactPoint, new(2 * radius)))) return;
        if (!undented.Exists()) undented = renderer.Mesh;
        var mesh = renderer.OwnMesh()!;
        var push = localRelativeVelocity / speed * (Settings.MaxDeformScaled * MathF.Min(speed / DeepestDent, 1));
        if (moved.Length < mesh.Vertices.Length) moved = new bool[mesh.Vertices.Length];
        if (!Push(mesh.Vertices, localContactPoint, dented, radius, push)) return;
        mesh.RecomputeNormals(moved.AsSpan(0, mesh.Vertices.Length));
        mesh.Changed();
    }

    /// <summary>Black from a fire.</summary>
    public void Char()
    {
        if (!IsRunning) return;
        light = Charred;
        if (!undented.Exists()) undented = renderer!.Mesh!;
        var mesh = renderer!.OwnMesh()!;
        foreach (ref var vertex in mesh.Vertices.AsSpan()) (vertex.Color, vertex.Gloss, vertex.Glow) = (Darker(vertex.Color, light), vertex.Gloss * light, 0);
        mesh.Changed();
    }

    /// <summary>As new, and later dents begin anew.</summary>
    public void Repair()
    {
        if (undented.Exists()) renderer!.Mesh = undented;
        (undented, light) = (null, 1);
    }

    protected override void OnCreate()
    {
        renderer = Get<MeshRenderer>();
        if (App.IsHeadless) IsEnabled = false;
        else if (!renderer.Exists()) Disable("no associated MeshFilter could be found");
        else if (!renderer.Mesh.Exists()) Disable("the associated MeshFilter has no mesh");
        else renderer.Mesh.PrepareCopies();
    }

    /// <summary>Code is slow when it first runs: so one dent is made and mended before anybody crashes.</summary>
    protected override void OnStart()
    {
        if (isRehearsed) return;
        isRehearsed = true;
        DeformMeshLocal(renderer!.Mesh!.Bounds.Center, SlowestDent * 2 * Vector3.UnitY);
        Repair();
        renderer.Mesh!.PrepareCopies();
    }

    void Disable(string reason)
    {
        Log.Warning($"Disabling MeshDeformer because {reason}.", this);
        IsEnabled = false;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // Fast from the first crash on.
    bool Push(Vertex[] vertices, Vector3 from, ReadOnlySpan<Vector3> dented, float radius, Vector3 push)
    {
        var whole = undented!.Vertices;
        float limit = Settings.MaxDeformScaled, strength = push.Length();
        bool isAnyMoved = false;
        dents++;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref var vertex = ref vertices[i];
            float distance = Vector3.Distance(vertex.Position, from), nearest = radius;
            foreach (var place in dented) nearest = MathF.Min(nearest, Vector3.Distance(vertex.Position, place));
            moved[i] = distance < nearest;
            if (!moved[i]) continue;
            isAnyMoved = true;
            float part = (nearest - distance) / radius;
            vertex.Position += part * (push + strength * Settings.DeformNoiseScaled * SideOf(vertex.Position, dents));
            var way = vertex.Position - whole[i].Position;
            if (way.Length() > limit) vertex.Position = whole[i].Position + way * (limit / way.Length());
            vertex.Color = Darker(whole[i].Color, light * (1 - Scratch * MathF.Min(way.Length() / limit, 1)));
        }
        return isAnyMoved;
    }

    static Vector4 Darker(Vector4 color, float light) => new(color.AsVector3() * light, color.W);

    /// <summary>Crumples like tin: what is near moves alike, so that small things keep their shape and all vertices of one place stay together.</summary>
    static Vector3 SideOf(Vector3 place, float dent)
    {
        var fold = 19 * place;
        return new(MathF.Sin(fold.Y + 0.6f * fold.Z + dent), MathF.Sin(fold.Z + 0.6f * fold.X + 2 * dent), MathF.Sin(fold.X + 0.6f * fold.Y + 3 * dent));
    }
}
