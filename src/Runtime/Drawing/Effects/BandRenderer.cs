using System.Numerics;

namespace Runtime.Drawing;

/// <summary>A band along some points, turned to the camera or lying flat on the ground.</summary>
public abstract class BandRenderer : EffectRenderer
{
    /// <param name="At">From 0 to 1: picks width and colour.</param>
    private protected readonly record struct Point(Vector3 Place, float At);

    public float Width = 0.2f;

    /// <summary>Multiplies the width along the band.</summary>
    public Curve Shape = new(new Curve.Key(0, 1, 0));

    /// <summary>Its keys can fade parts of the band.</summary>
    public Gradient ColorGradient = new(new Gradient.Key(0, Color.White));

    /// <summary>0 is lit by the scene; above that it shines by itself.</summary>
    public float Glow;

    public bool IsFlat;

    internal override bool LiesOnGround => IsFlat;

    private protected void AddTo(EffectList list, ReadOnlySpan<Point> points)
    {
        Vector3 lastSide = default;
        EffectPaint lastPaint = default;
        for (int i = 0; i < points.Length; i++)
        {
            var (place, at) = points[i];
            var along = points[Math.Min(i + 1, points.Length - 1)].Place - points[Math.Max(i - 1, 0)].Place;
            var side = Vector3.Cross(along, IsFlat ? Vector3.UnitY : list.Eye - place);
            side = side.LengthSquared() > 1e-12f ? Vector3.Normalize(side) * (Width * Shape[at] / 2) : lastSide;
            var paint = EffectPaint.Of(ColorGradient[at], Glow, list.SceneLight);
            if (i > 0) list.AddBand(points[i - 1].Place, lastSide, lastPaint, place, side, paint);
            (lastSide, lastPaint) = (side, paint);
        }
    }

    private protected static Box BoundsOf(ReadOnlySpan<Point> points, float width)
    {
        var bounds = Box.Empty;
        foreach (var point in points) bounds = bounds.With(point.Place);
        return bounds.IsEmpty ? bounds : new(bounds.Min - new Vector3(width), bounds.Max + new Vector3(width));
    }
}
