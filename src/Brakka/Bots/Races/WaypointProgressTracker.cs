using System.Numerics;
using Halcyra.World;

namespace Brakka.Bots;

public enum ProgressStyle { SmoothAlongRoute, PointToPoint }

/// <summary>On a car: keeps a guide point ahead of it on a circuit.</summary>
public sealed class WaypointProgressTracker : Component
{
    /// <summary>The guide is so many metres ahead, and so many seconds of driving more.</summary>
    public float LookAheadForTargetOffset = 12, LookAheadForTargetFactor = 0.5f;

    /// <summary>It looks where the route leads so much farther ahead.</summary>
    public float LookAheadForSpeedOffset = 10, LookAheadForSpeedFactor = 0.2f;

    /// <summary>The guide glides along the route, or waits at each of its points until the car is so many metres near.</summary>
    public ProgressStyle ProgressStyle;
    public float PointToPointThreshold = 4;

    /// <summary>Metres between the places where a new car looks for the route, and metres per second from lane to lane.</summary>
    const float SearchStep = 5, LaneSpeed = 3;

    const float WidestLane = 4;

    Vector3 lastPosition;
    float speed, lane;

    public WaypointCircuit Circuit { get; set; } = null!;
    public Transform Target { get; set; } = null!;

    /// <summary>Metres that the car has come on the route, also beyond a lap.</summary>
    public float ProgressDistance { get; private set; }

    /// <summary>Metres to the right of the route at which the guide goes, below 0 to the left. At first that is where the car stands.</summary>
    public float Lane { get; set => field = Math.Clamp(value, -WidestLane, WidestLane); }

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
            if (away < nearest) (nearest, ProgressDistance) = (away, distance);
        }
        ProgressPoint = Circuit.GetRoutePoint(ProgressDistance);
        Lane = GetLane(lastPosition);
        lane = Lane;
    }

    /// <summary>Metres that something beside the car is to the right of the route.</summary>
    public float GetLane(Vector3 position) => Vector3.Dot(position - ProgressPoint.Position, ProgressPoint.Right);

    protected override void Tick()
    {
        if (Clock.Delta <= 0) return;
        var position = Transform.Position;
        float moved = Vector3.Distance(lastPosition, position);
        speed = Maths.Lerp(speed, moved / Clock.Delta, Clock.Delta);
        lastPosition = position;
        lane = Maths.MoveTowards(lane, Lane, LaneSpeed * Clock.Delta);
        var ahead = Circuit.GetRoutePoint(ProgressDistance + LookAheadForSpeedOffset + LookAheadForSpeedFactor * speed);
        Target.SetPose(GetGuide(), Maths.LookRotation(ahead.Direction));
        ProgressPoint = Circuit.GetRoutePoint(ProgressDistance);
        var gap = position - ProgressPoint.Position;
        if (Vector3.Dot(gap, ProgressPoint.Direction) > 0) ProgressDistance += gap.Length() * (ProgressStyle == ProgressStyle.PointToPoint ? 1 : 0.5f);
    }

    Vector3 GetGuide()
    {
        if (ProgressStyle == ProgressStyle.PointToPoint) return Circuit.GetNextPoint(ProgressDistance + PointToPointThreshold);
        var guide = Circuit.GetRoutePoint(ProgressDistance + LookAheadForTargetOffset + LookAheadForTargetFactor * speed);
        return guide.Position + guide.Right * lane;
    }
}
