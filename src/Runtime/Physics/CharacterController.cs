using System.Numerics;
using Jitter2.Collision;

namespace Runtime.Physics;

/// <summary>Something in the way of a walker.</summary>
/// <param name="Normal">Points towards the walker.</param>
public readonly record struct MoveHit(CharacterController Controller, Collider Collider, Vector3 Point, Vector3 Normal)
{
    /// <summary>None for what stands still.</summary>
    public RigidBody? Body => Collider.Body;
}

/// <summary>For components beside a <see cref="CharacterController"/>.</summary>
public interface IMoveListener
{
    /// <summary>Once for each collider that a move has met.</summary>
    void OnMoveHit(MoveHit hit);
}

/// <summary>
/// An upright capsule that walks: it slides along walls, climbs steps and slopes, and goes only where it is told to.
/// Nothing else in the world touches or sees it.
/// </summary>
public sealed class CharacterController : Component
{
    /// <summary>Metres that the moved capsule is thinner, so that what it touches at the start isn't inside it.</summary>
    const float Skin = 0.02f;

    /// <summary>So many walls may turn a single move.</summary>
    const int MostTurns = 4;

    public float Radius = 0.4f, Height = 1.8f;
    public Vector3 Center = new(0, 0.9f, 0);

    /// <summary>Degrees of the steepest slope that it can stand on.</summary>
    public float SlopeLimit = 50;

    /// <summary>Metres that it climbs without jumping.</summary>
    public float StepHeight = 0.35f;

    static readonly Action<IMoveListener, MoveHit> tell = static (listener, hit) => listener.OnMoveHit(hit);

    readonly List<MoveHit> hits = [];
    float highest; // Ground that the current move may reach.

    /// <summary>Whether the last move ended on the ground.</summary>
    public bool IsGrounded { get; private set; }

    LayerMask Layers => PhysicsWorld.Meetings[Object.Layer];

    /// <summary>Goes as far along an offset as the world lets it.</summary>
    public void Move(Vector3 offset)
    {
        PhysicsWorld.Settle();
        hits.Clear();
        var start = Transform.Position + Center;
        highest = start.Y - Height / 2 + StepHeight;
        var flat = offset with { Y = 0 };
        bool climbs = IsGrounded && offset.Y <= 0 && flat != default;
        var top = Slide(start, (climbs ? StepHeight : MathF.Max(offset.Y, 0)) * Vector3.UnitY, 1);
        var end = Land(Slide(top, flat, MostTurns), top.Y - start.Y - offset.Y);
        if (climbs && !IsGrounded && end.Y > start.Y) end = Land(Slide(start, flat, MostTurns), -offset.Y); // Too steep.
        Transform.Position = end - Center;
        for (int i = 0; i < hits.Count; i++) Callbacks.Tell(Object, tell, hits[i]);
    }

    /// <summary>Goes down until it can stand; what is too steep for that, it slides down.</summary>
    Vector3 Land(Vector3 from, float drop)
    {
        IsGrounded = false;
        return drop > 0 ? Slide(from, -drop * Vector3.UnitY, MostTurns, lands: true) : from;
    }

    Vector3 Slide(Vector3 from, Vector3 way, int turns, bool lands = false)
    {
        for (; turns > 0 && way.Length() is var length and > 1e-5f; turns--)
        {
            var direction = way / length;
            if (!Sweep(from, direction, length, out var hit)) return from + way;
            float free = Math.Clamp(hit.Distance - Skin, 0, length);
            from += free * direction;
            if (lands && (IsGrounded = CanStandOn(hit, from))) return from;
            way = Maths.ProjectOnPlane((length - free) * direction, hit.Normal);
        }
        return from;
    }

    /// <summary>The round end of the capsule meets the edge of a step askew: what counts is the surface behind the edge.</summary>
    bool CanStandOn(RayHit hit, Vector3 middle)
    {
        if (hit.Point.Y > highest) return false;
        float flattest = MathF.Cos(SlopeLimit * Maths.ToRadians);
        if (hit.Normal.Y >= flattest) return true;
        var behind = hit.Point + Skin * Vector3.Normalize((hit.Point - middle) with { Y = 0 });
        return PhysicsWorld.RayCast(new(behind + Skin * Vector3.UnitY, -Vector3.UnitY), out var surface, 2 * Skin, layers: Layers) && surface.Normal.Y >= flattest;
    }

    bool Sweep(Vector3 from, Vector3 direction, float distance, out RayHit hit)
    {
        var capsule = SupportPrimitives.CreateCapsule(Radius - Skin, MathF.Max(Height / 2 - Radius, 0));
        if (!PhysicsWorld.Sweep(capsule, from, Quaternion.Identity, direction, distance + Skin, Layers,
            withOverlaps: false, Get<RigidBody>(), out hit)) return false;
        Note(new(this, hit.Collider, hit.Point, hit.Normal));
        return true;
    }

    void Note(MoveHit hit)
    {
        foreach (var other in hits)
            if (other.Collider == hit.Collider) return;
        hits.Add(hit);
    }
}
