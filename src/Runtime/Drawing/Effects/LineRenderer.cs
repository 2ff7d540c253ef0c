using System.Numerics;
using System.Runtime.InteropServices;

namespace Runtime.Drawing;

/// <summary>A line through points of the world.</summary>
public sealed class LineRenderer : BandRenderer
{
    readonly List<Point> points = [];

    public override Box Bounds => BoundsOf(CollectionsMarshal.AsSpan(points), Width);

    public int PointCount
    {
        get => points.Count;
        set
        {
            while (points.Count > value) points.RemoveAt(points.Count - 1);
            while (points.Count < value) points.Add(default);
            for (int i = 0; i < value; i++) points[i] = points[i] with { At = value > 1 ? i / (value - 1f) : 0 };
        }
    }

    public Vector3 this[int index]
    {
        get => points[index].Place;
        set => points[index] = points[index] with { Place = value };
    }

    internal override void AddTo(EffectList list) => AddTo(list, CollectionsMarshal.AsSpan(points));
}
