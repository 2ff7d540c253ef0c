using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Runtime.Physics;

/// <summary>Questions about what is where, at any time of a frame. They make no garbage and leave out triggers unless asked.</summary>
public static partial class PhysicsWorld
{
    /// <summary>Stands for an endless ray: no level is a thousand kilometres wide.</summary>
    const float Farthest = 1e6f;

    static readonly DynamicTree.RayCastFilterPre isWanted = IsWanted;
    static readonly DynamicTree.RayCastFilterPost isOutside = static hit => hit.Normal != JVector.Zero;
    static readonly DynamicTree.RayCastFilterPost collect = Collect;
    static readonly DynamicTree.RayCastFilterPost keepNearest = KeepNearest;
    static readonly DynamicTree.SweepCastFilterPre isInWay = IsWanted;
    static readonly DynamicTree.SweepCastFilterPost isApart = static hit => hit.Normal != JVector.Zero;
    static readonly List<IDynamicTreeProxy> candidates = [];

    // The question being answered, since the solver's callbacks know only the shape.
    static LayerMask wantedLayers;
    static bool wantsTriggers;
    static RigidBody? ignored;
    static Ray ray;
    static RayHit[] hits = [];
    static int hitCount;
    static DynamicTree.RayCastResult nearest;

    /// <summary>The nearest thing on a ray. A collider around its start doesn't count.</summary>
    public static bool RayCast(Ray along, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null, bool withTriggers = false)
    {
        Settle();
        hit = default;
        if (!Ask(along, layers ?? LayerMask.All, withTriggers, null)) return false;
        bool isHit = Solver.DynamicTree.RayCast(ray.Origin.ToSolver(), ray.Direction.ToSolver(), MathF.Min(distance, Farthest),
            isWanted, isOutside, out var shape, out var normal, out float at);
        if (isHit) hit = new(ColliderOf(shape!), ray.At(at), normal.ToVector(), at);
        return isHit;
    }

    public static bool RayCast(Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null, bool withTriggers = false) =>
        RayCast(new Ray(origin, direction), out hit, distance, layers, withTriggers);

    /// <summary>Everything on a ray, in no order: each collider once, as many as the buffer holds. Returns their number.</summary>
    public static int RayCastAll(Ray along, RayHit[] buffer, float distance = float.PositiveInfinity, LayerMask? layers = null, bool withTriggers = false)
    {
        Settle();
        if (!Ask(along, layers ?? LayerMask.All, withTriggers, null)) return 0;
        (hits, hitCount) = (buffer, 0);
        Solver.DynamicTree.RayCast(ray.Origin.ToSolver(), ray.Direction.ToSolver(), MathF.Min(distance, Farthest), isWanted, collect, out _, out _, out _);
        hits = [];
        return hitCount;
    }

    /// <summary>The colliders that reach into a sphere, wheels included, as many as the buffer holds. Returns their number.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Collider[] buffer, LayerMask? layers = null, bool withTriggers = false)
    {
        Settle();
        var mask = layers ?? LayerMask.All;
        int count = 0;
        if (!Maths.IsFinite(center) || !(radius > 0)) return 0;
        (wantedLayers, wantsTriggers, ignored) = (mask, withTriggers, null);
        var sphere = SupportPrimitives.CreateSphere(radius);
        FindCandidates(sphere, JQuaternion.Identity, center.ToSolver());
        foreach (var candidate in candidates)
        {
            var collider = ColliderOf(candidate);
            if (count == buffer.Length) break;
            if (buffer.AsSpan(0, count).Contains(collider)) continue;
            if (Overlaps(sphere, JQuaternion.Identity, center.ToSolver(), candidate)) buffer[count++] = collider;
        }
        foreach (var body in bodies)
            foreach (var wheel in body.Wheels.Wheels)
                if (count < buffer.Length && mask.Has(wheel.Object.Layer) && wheel.Overlaps(center, radius)) buffer[count++] = wheel;
        return count;
    }

    /// <summary>
    /// What a wheel stands on. Where triangles meet, it is on several at once, and the solver would name another one on every run:
    /// here the oldest counts.
    /// </summary>
    internal static bool FindGround(Ray down, out RayHit hit, float reach, LayerMask layers, RigidBody owner)
    {
        hit = default;
        if (!Ask(down, layers, false, owner)) return false;
        nearest = default;
        Solver.DynamicTree.RayCast(ray.Origin.ToSolver(), ray.Direction.ToSolver(), reach, isWanted, keepNearest, out _, out _, out _);
        if (nearest.Entity is null) return false;
        hit = new(ColliderOf(nearest.Entity), ray.At(nearest.Lambda), nearest.Normal.ToVector(), nearest.Lambda);
        return true;
    }

    /// <summary>Moves a shape along a direction until it meets something; what it overlaps already counts only when wanted.</summary>
    internal static bool Sweep<T>(in T shape, Vector3 center, Quaternion rotation, Vector3 direction, float distance,
        LayerMask layers, bool withOverlaps, RigidBody? except, out RayHit hit) where T : ISupportMappable
    {
        hit = default;
        if (!Ask(new(center, direction), layers, false, except)) return false;
        bool isHit = Solver.DynamicTree.SweepCast(shape, rotation.ToSolver(), center.ToSolver(), ray.Direction.ToSolver(),
            MathF.Min(distance, Farthest), isInWay, withOverlaps ? null : isApart, out var found, out _, out var point, out var normal, out float at);
        if (isHit) hit = new(ColliderOf(found!), point.ToVector(), -normal.ToVector(), at);
        return isHit;
    }

    /// <summary>The colliders of moving bodies that reach into a trigger.</summary>
    internal static void FindInside(Collider trigger, List<Collider> found)
    {
        (wantedLayers, wantsTriggers, ignored) = (Meetings[trigger.Object.Layer], false, trigger.Side as RigidBody);
        foreach (var shape in trigger.Shapes)
        {
            var (turn, place) = (trigger.Host!.Orientation, trigger.Host.Position);
            FindCandidates(shape, turn, place);
            foreach (var candidate in candidates)
            {
                var other = ColliderOf(candidate);
                if (other.Side is RigidBody && !found.Contains(other) && Overlaps(shape, turn, place, candidate)) found.Add(other);
            }
        }
    }

    static bool Ask(Ray along, LayerMask layers, bool withTriggers, RigidBody? except)
    {
        float length = along.Direction.Length();
        if (!Maths.IsFinite(along.Origin) || !float.IsFinite(length) || length < 1e-6f) return false;
        ray = along with { Direction = along.Direction / length };
        (wantedLayers, wantsTriggers, ignored) = (layers, withTriggers, except);
        return true;
    }

    static bool IsWanted(IDynamicTreeProxy shape)
    {
        var collider = ColliderOf(shape);
        return (wantsTriggers || !collider.IsTrigger) && wantedLayers.Has(collider.Object.Layer)
            && (!ignored.Exists() || collider.Side != ignored);
    }

    /// <summary>Refuses every hit, so that the solver goes on to the next.</summary>
    static bool Collect(DynamicTree.RayCastResult hit)
    {
        if (hit.Normal == JVector.Zero) return false;
        var collider = ColliderOf(hit.Entity!);
        int place = 0;
        while (place < hitCount && hits[place].Collider != collider) place++;
        if (place == hits.Length || place < hitCount && hits[place].Distance <= hit.Lambda) return false;
        hits[place] = new(collider, ray.At(hit.Lambda), hit.Normal.ToVector(), hit.Lambda);
        hitCount = Math.Max(hitCount, place + 1);
        return false;
    }

    /// <summary>Refuses every hit too, or the solver would leave out those that are as near.</summary>
    static bool KeepNearest(DynamicTree.RayCastResult hit)
    {
        if (hit.Normal == JVector.Zero) return false;
        bool isNearer = nearest.Entity is null || hit.Lambda < nearest.Lambda || hit.Lambda == nearest.Lambda && AgeOrder(hit.Entity!, nearest.Entity) < 0;
        if (isNearer) nearest = hit;
        return false;
    }

    static int AgeOrder(IDynamicTreeProxy one, IDynamicTreeProxy other) => ((RigidBodyShape)one).ShapeId.CompareTo(((RigidBodyShape)other).ShapeId);

    /// <summary>The oldest shape first: the solver's own order is another one on every run, and who is in a volume first may win a flag.</summary>
    static void FindCandidates<T>(in T support, in JQuaternion rotation, in JVector position) where T : ISupportMappable
    {
        ShapeHelper.CalculateBoundingBox(support, rotation, position, out var box);
        candidates.Clear();
        Solver.DynamicTree.Query(candidates, box);
        candidates.RemoveAll(static candidate => !IsWanted(candidate));
        candidates.Sort(AgeOrder);
    }

    static bool Overlaps<T>(in T support, in JQuaternion rotation, in JVector position, IDynamicTreeProxy candidate) where T : ISupportMappable
    {
        var shape = (RigidBodyShape)candidate;
        return NarrowPhase.Overlap(support, shape, rotation, shape.RigidBody!.Orientation, position, shape.RigidBody.Position);
    }
}
