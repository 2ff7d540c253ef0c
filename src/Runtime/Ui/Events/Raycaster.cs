using System.Numerics;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>Finds what lies under a pointer. Others than that of the canvases can join, such as one that looks into the scene.</summary>
public abstract class Raycaster : Component
{
    internal static List<Raycaster> Running { get; } = [];

    /// <summary>Whose picture the pointer points into. What a later camera shows lies above.</summary>
    public abstract Camera? Camera { get; }

    /// <summary>Adds what it finds to the list, in any order.</summary>
    public abstract void Find(PointerEvent pointer, List<Hit> hits);

    protected internal override void OnActivated()
    {
        Running.Add(this);
        UiFrame.Recollect();
    }

    protected internal override void OnDeactivated()
    {
        Running.Remove(this);
        UiFrame.Recollect();
    }
}

/// <summary>Is hit wherever nothing else is: behind all controls, and behind what a look into the scene finds.</summary>
public sealed class Backdrop : Raycaster
{
    public override Camera? Camera => null;

    public override void Find(PointerEvent pointer, List<Hit> hits) => hits.Add(new(Object, this, float.MaxValue, default, Order: int.MinValue));
}

/// <summary>Finds the graphics of its canvas and of those below that have none of their own.</summary>
public sealed class GraphicRaycaster : Raycaster
{
    public override Camera? Camera => Canvas.RootOf(this).OrNull()?.Camera;

    public override void Find(PointerEvent pointer, List<Hit> hits)
    {
        if (Canvas.RootOf(this).OrNull() is not { } canvas || !canvas.FromScreen(Inside(pointer.Position), out var point, out float distance)) return;
        var graphics = canvas.Content.Graphics;
        for (int i = graphics.Count - 1; i >= 0; i--)
        {
            var shown = graphics[i];
            if (!shown.BlocksHits || !shown.Graphic.TakesHits || shown.Raycaster != this || !shown.Graphic.IsRunning) continue;
            var toLocal = shown.Graphic.Transform.Inverse;
            if (toLocal == default) continue; // Scaled to nothing.
            if (!shown.Graphic.Covers(Vector3.Transform(point, toLocal).AsVector2()) || !canvas.Content.IsOpen(shown.Mask, point)) continue;
            hits.Add(new(shown.Graphic.Object, this, distance, point, -canvas.Transform.Forward, shown.Order, canvas.Content.Place + i));
            return; // Nobody asks for what lies below the topmost.
        }
    }

    /// <summary>A pointer at the very edge of the screen is on what ends there, however the numbers are rounded.</summary>
    static Vector2 Inside(Vector2 position)
    {
        var edge = UiFrame.ScreenSize;
        return new Area(default, edge).Contains(position) ? Vector2.Clamp(position, new(0.5f), edge - new Vector2(0.5f)) : position;
    }
}
