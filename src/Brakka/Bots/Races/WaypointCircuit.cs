using System.Numerics;

namespace Brakka.Bots;

/// <summary>A place on a route, and where it leads on from there.</summary>
public readonly record struct RoutePoint(Vector3 Position, Vector3 Direction)
{
    public Vector3 Right => new(Direction.Z, 0, -Direction.X);
}

/// <summary>A route that comes back to its start. Its points are the children of its object, in their order.</summary>
public sealed class WaypointCircuit : Component
{
    /// <summary>Metres between a place and the next one that gives its direction, and over which a bend is measured.</summary>
    const float Step = 0.1f, BendStep = 5;

    /// <summary>Goes round the bends; otherwise it is straight from point to point.</summary>
    public bool SmoothRoute = true;

    Vector3[] points = [];

    /// <summary>Metres from the start to each point, and all the way round at the end.</summary>
    float[] distances = [];

    /// <summary>For each step of the way.</summary>
    float[] bends = [];

    public float Length => distances.Length > 0 ? distances[^1] : 0;

    protected override void OnCreate()
    {
        points = [.. Transform.Children.Select(child => child.Position)];
        distances = new float[points.Length + 1];
        for (int i = 0; i < points.Length; i++) distances[i + 1] = distances[i] + Vector3.Distance(points[i], PointAt(i + 1));
        bends = new float[(int)(Length / BendStep) + 1];
        for (int i = 0; i < bends.Length; i++) bends[i] = MeasureBend(i * BendStep);
    }

    /// <summary>How sharply it bends there: one divided by the metres of the radius, and 0 where it is straight.</summary>
    public float GetBend(float distance) => bends.Length > 0 ? bends[(int)(Maths.Wrap(distance, Length) / BendStep)] : 0;

    /// <param name="distance">Metres from the start, also beyond a lap.</param>
    public RoutePoint GetRoutePoint(float distance)
    {
        var position = GetRoutePosition(distance);
        var way = GetRoutePosition(distance + Step) - position;
        return new(position, way == default ? Vector3.UnitZ : Vector3.Normalize(way));
    }

    /// <summary>The first of its points that lies ahead from there.</summary>
    public Vector3 GetNextPoint(float distance)
    {
        distance = Maths.Wrap(distance, Length);
        return PointAt(Array.FindIndex(distances, at => at > distance));
    }

    public Vector3 GetRoutePosition(float distance)
    {
        if (Length == 0) return points.Length > 0 ? points[0] : Transform.Position;
        distance = Maths.Wrap(distance, Length);
        int found = Array.BinarySearch(distances, distance), next = Math.Clamp(found < 0 ? ~found : found, 1, points.Length);
        float t = Maths.InverseLerp(distances[next - 1], distances[next], distance);
        return SmoothRoute
            ? CatmullRom(PointAt(next - 2), PointAt(next - 1), PointAt(next), PointAt(next + 1), t)
            : Vector3.Lerp(PointAt(next - 1), PointAt(next), t);
    }

    /// <summary>On the curve through the second and the third point.</summary>
    public static Vector3 CatmullRom(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        0.5f * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (t * t) + (3 * p1 - p0 - 3 * p2 + p3) * (t * t * t));

    float MeasureBend(float distance)
    {
        var (here, there) = (GetRoutePoint(distance).Direction, GetRoutePoint(distance + BendStep).Direction);
        return MathF.Acos(Math.Clamp(Vector3.Dot(here, there), -1, 1)) / BendStep;
    }

    Vector3 PointAt(int index) => points[(index + points.Length) % points.Length];
}
