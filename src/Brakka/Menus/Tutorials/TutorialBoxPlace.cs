using System.Numerics;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Keeps the guide's box whole on the screen, and off what it points at. Files say where it should stand; on an upright or a
/// narrow screen, that can be beside the screen or on the very button.
/// </summary>
static class TutorialBoxPlace
{
    /// <summary>From the sides of the screen, and from what the box points at.</summary>
    public const float Margin = 24, Distance = 40;

    /// <summary>The anchored position nearest to the wanted one that covers nothing.</summary>
    public static Vector2 Find(TutorialLayer layer, Rect box, Vector2 wanted, IReadOnlyList<TutorialPointer> pointers)
    {
        var (screen, size) = (layer.Rect.Size, box.Size);
        var corner = box.AnchorMin * screen - box.Pivot * size; // Where the position is 0.
        var first = Clamp(corner + wanted, size, screen);
        if (Covers(first, size, pointers) is not { } covered) return first - corner;
        var (best, shortest) = (first, float.MaxValue);
        for (int side = 0; side < 4; side++)
        {
            var place = Clamp(Beside(covered, first, size, side), size, screen);
            float way = Vector2.DistanceSquared(place, first);
            if (way < shortest && Covers(place, size, pointers) is null) (best, shortest) = (place, way);
        }
        return best - corner;
    }

    static Vector2 Clamp(Vector2 low, Vector2 size, Vector2 screen)
    {
        var most = Vector2.Max(screen - size - new Vector2(Margin), new(Margin));
        return Vector2.Clamp(low, new(Margin), most);
    }

    static Vector2 Beside(Area target, Vector2 low, Vector2 size, int side) => side switch
    {
        0 => low with { Y = target.Max.Y + Distance },
        1 => low with { Y = target.Min.Y - Distance - size.Y },
        2 => low with { X = target.Max.X + Distance },
        _ => low with { X = target.Min.X - Distance - size.X },
    };

    static Area? Covers(Vector2 low, Vector2 size, IReadOnlyList<TutorialPointer> pointers)
    {
        var high = low + size;
        for (int i = 0; i < pointers.Count; i++)
        {
            var target = pointers[i].Place;
            if (low.X < target.Max.X && high.X > target.Min.X && low.Y < target.Max.Y && high.Y > target.Min.Y) return target;
        }
        return null;
    }
}
