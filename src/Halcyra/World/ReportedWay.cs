using System.Numerics;

namespace Halcyra.World;

/// <summary>
/// What a server believes of a vehicle that is driven on another machine. That one says where it is and how fast; but it
/// can't have come farther than it drives, nor hit anybody faster than it was seen to come.
/// </summary>
sealed class ReportedWay
{
    /// <summary>Metres, and metres per second: packets come late, and several at once.</summary>
    const float FreeWay = 10, FreeSpeed = 5;

    /// <summary>Seconds over which a speed is measured, for which it counts, and for which a jump isn't forgiven.</summary>
    const double Stretch = 0.25, Memory = 2, Distrust = 1;

    readonly List<(Vector3 Place, double Time, float Speed)> reports = [];
    Vector3? movedTo;
    double distrustedUntil = double.MinValue;

    public bool IsBelieved => Clock.UnscaledTime >= distrustedUntil;

    /// <summary>Metres per second, at most.</summary>
    public float FastestHit => FreeSpeed + (reports.Count > 0 ? reports.Max(static report => report.Speed) : 0);

    /// <summary>The server has it put there.</summary>
    public void ExpectAt(Vector3 place) => movedTo = place;

    public void Note(Vector3 place, float topSpeed)
    {
        double now = Clock.UnscaledTime;
        if (reports.Count > 0 && !IsReached(reports[^1].Place))
        {
            if (movedTo is not { } there || !IsReached(there)) distrustedUntil = now + Distrust;
            reports.Clear();
            movedTo = null;
        }
        reports.RemoveAll(report => now - report.Time > Memory);
        int start = reports.FindLastIndex(report => now - report.Time >= Stretch);
        float speed = start < 0 ? 0 : Vector3.Distance(place, reports[start].Place) / (float)(now - reports[start].Time);
        reports.Add((place, now, speed));

        bool IsReached(Vector3 from) => Vector3.Distance(from, place) <= FreeWay + topSpeed * (float)(now - reports[^1].Time);
    }
}
