using System.Numerics;

namespace Runtime.Drawing;

/// <summary>Boxes for developers. Each is seen for one frame: whoever wants it to stay shows it again.</summary>
public sealed class DebugBoxes : EffectRenderer
{
    const float LineWidth = 0.02f;

    static DebugBoxes? current;

    readonly List<(Matrix4x4 Place, Color Color, bool IsWire)> boxes = [];
    int frame;

    public override Box Bounds
    {
        get
        {
            var bounds = Box.Empty;
            if (frame == Clock.Frame)
                foreach (var (place, _, _) in boxes) bounds = bounds.With(Box.Around(default, Vector3.One).Transformed(place));
            return bounds;
        }
    }

    /// <param name="place">Leads from a box of one metre round the origin to the one to be seen.</param>
    /// <param name="isWire">Shows its edges instead of its sides.</param>
    public static void Show(Matrix4x4 place, Color color, bool isWire = false)
    {
        if (!GameWindow.CanDraw) return;
        if (!current.Exists()) current = SceneObject.Create(nameof(DebugBoxes)).Add<DebugBoxes>();
        if (current.frame != Clock.Frame) current.boxes.Clear();
        current.frame = Clock.Frame;
        current.boxes.Add((place, color, isWire));
    }

    internal override void AddTo(EffectList list)
    {
        foreach (var (place, color, isWire) in boxes)
        {
            var paint = EffectPaint.Of(isWire ? color with { A = 1 } : color, glow: 1, default, density: 1);
            for (int axis = 0; axis < 3; axis++)
            {
                // Half a box along this axis and along the two others.
                var along = Half(place, axis);
                var (side, up) = (Half(place, (axis + 1) % 3), Half(place, (axis + 2) % 3));
                if (isWire)
                    foreach (var corner in new[] { side + up, side - up, up - side, -side - up }) AddLine(list, place.Translation + corner, along, paint);
                else
                    foreach (var middle in new[] { place.Translation + along, place.Translation - along })
                        list.AddBand(middle - side, up, paint, middle + side, up, paint);
            }
        }
    }

    static void AddLine(EffectList list, Vector3 middle, Vector3 along, EffectPaint paint)
    {
        var across = Vector3.Cross(along, list.Eye - middle);
        if (across == default) return;
        across = Vector3.Normalize(across) * (LineWidth / 2);
        list.AddBand(middle - along, across, paint, middle + along, across, paint);
    }

    static Vector3 Half(Matrix4x4 place, int axis) => new Vector3(place[axis, 0], place[axis, 1], place[axis, 2]) / 2;
}
