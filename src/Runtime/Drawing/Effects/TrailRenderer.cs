using System.Numerics;
using System.Runtime.InteropServices;

namespace Runtime.Drawing;

/// <summary>
/// A band behind something that moves: a skid mark, a rocket's tail. Each piece fades with its age; the colours run from
/// the newest to the oldest.
/// </summary>
public sealed class TrailRenderer : BandRenderer
{
    public float Life = 1;

    /// <summary>A new piece begins after so many metres.</summary>
    public float Step = 0.25f;

    /// <summary>Destroys its object when nothing is left to see after it was stopped or stood still: nobody has to remember it.</summary>
    public bool RemovesItself;

    readonly List<(Vector3 Place, double Made)> pieces = new(128); // A long skid; growing on the way leaves garbage.
    readonly List<Point> points = [];
    double lastMove;
    bool isStale;

    /// <summary>False after a stop: what was laid stays and fades.</summary>
    public bool IsLaying { get; private set; } = true;

    /// <summary>It was stopped and has faded.</summary>
    public bool IsOver => !IsLaying && pieces.Count == 0;

    public override Box Bounds => BoundsOf(Points(), Width);

    /// <summary>Lays no more. The trail may leave its parent, so that it outlives it.</summary>
    public void Stop()
    {
        if (IsLaying && pieces.Count > 0) AddPiece(Transform.Position);
        IsLaying = false;
    }

    public void Clear()
    {
        pieces.Clear();
        points.Clear();
    }

    protected internal override void OnActivated()
    {
        base.OnActivated();
        Clear();
        IsLaying = true;
        lastMove = Clock.Time;
    }

    protected internal override void LateTick()
    {
        var place = Transform.Position;
        if (IsLaying && (pieces.Count == 0 || Vector3.DistanceSquared(pieces[^1].Place, place) >= Step * Step)) AddPiece(place);
        RemoveFaded();
        if (RemovesItself && Clock.Time - lastMove > Life) Object.Destroy();
        isStale = true;
    }

    void AddPiece(Vector3 place)
    {
        pieces.Add((place, Clock.Time));
        lastMove = Clock.Time;
    }

    void RemoveFaded()
    {
        int faded = 0;
        while (faded < pieces.Count && Clock.Time - pieces[faded].Made > Life) faded++;
        pieces.RemoveRange(0, faded);
    }

    /// <summary>Worked out once a frame, if somebody looks.</summary>
    ReadOnlySpan<Point> Points()
    {
        if (isStale)
        {
            isStale = false;
            points.Clear();
            foreach (var piece in pieces) points.Add(new(piece.Place, (float)(Clock.Time - piece.Made) / Life));
            if (IsLaying && points.Count > 0) points.Add(new(Transform.Position, 0));
        }
        return CollectionsMarshal.AsSpan(points);
    }

    internal override void AddTo(EffectList list) => AddTo(list, Points());
}
