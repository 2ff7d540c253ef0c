using System.Numerics;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>On a car: keeps a guide point ahead of it on a circuit.</summary>
public sealed class WaypointProgressTracker : Component
{
    /// <summary>The guide is so many metres ahead, and so many seconds of driving more.</summary>
    public float LookAheadForTargetOffset = 12, LookAheadForTargetFactor = 0.5f;

    /// <summary>Metres between the places where a new car looks for the route.</summary>
    const float SearchStep = 5;

    Vector3 lastPosition;
    float speed, progressDistance;

    public WaypointCircuit Circuit { get; set; } = null!;
    public Transform Target { get; set; } = null!;

    /// <summary>Where the car is on the route.</summary>
    public RoutePoint ProgressPoint { get; private set; }

    protected override void OnStart()
    {
        Reset();
        if (Get<Actor>().OrNull() is { } actor) actor.OnRepositioned += _ => Reset();
    }

    /// <summary>For a car that was put somewhere: it goes on from the nearest place.</summary>
    public void Reset()
    {
        (lastPosition, speed) = (Transform.Position, 0);
        float nearest = float.MaxValue;
        for (float distance = 0; distance < Circuit.Length; distance += SearchStep)
        {
            float away = Vector3.DistanceSquared(Circuit.GetRoutePosition(distance), lastPosition);
            if (away < nearest) (nearest, progressDistance) = (away, distance);
        }
    }

    protected override void Tick()
    {
        if (Clock.Delta <= 0) return;
        var position = Transform.Position;
        float moved = Vector3.Distance(lastPosition, position);
        speed = Maths.Lerp(speed, moved / Clock.Delta, Clock.Delta);
        lastPosition = position;
        Target.Position = Circuit.GetRoutePosition(progressDistance + LookAheadForTargetOffset + LookAheadForTargetFactor * speed);
        ProgressPoint = Circuit.GetRoutePoint(progressDistance);
        var gap = position - ProgressPoint.Position;
        if (Vector3.Dot(gap, ProgressPoint.Direction) > 0) progressDistance += gap.Length() * 0.5f;
    }
}
