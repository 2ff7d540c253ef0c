using System.Numerics;

namespace Runtime.Ui;

/// <summary>A graphic to draw or to hit, with what the objects above it have to say.</summary>
readonly record struct ShownGraphic(Graphic Graphic, float Alpha, int Mask, bool BlocksHits, Raycaster? Raycaster, int Order, Canvas Canvas);

/// <summary>A mask, and the one that it is clipped by itself.</summary>
readonly record struct ShownMask(Mask Mask, int Outer);

/// <summary>Everything on a canvas in the order of drawing, gathered only after the tree has changed.</summary>
sealed class CanvasContent
{
    /// <summary>What an object hands down to those below it.</summary>
    readonly record struct Surroundings(float Alpha, bool IsInteractable, bool BlocksHits, int Mask, Raycaster? Raycaster, int Order, Canvas Canvas)
    {
        public Surroundings Within(CanvasGroup group)
        {
            var outer = group.IgnoresParents ? this with { Alpha = 1, IsInteractable = true, BlocksHits = true } : this;
            return outer with
            {
                Alpha = outer.Alpha * group.Alpha,
                IsInteractable = outer.IsInteractable && group.Interactable,
                BlocksHits = outer.BlocksHits && group.BlocksHits,
            };
        }
    }

    public List<ShownGraphic> Graphics { get; } = [];
    public List<ShownMask> Masks { get; } = [];

    /// <summary>How many graphics lie on the canvases below.</summary>
    public int Place { get; private set; }

    static readonly List<Selectable> otherwiseAllowed = [];
    bool hasOrders;

    /// <summary>Returns the place of what lies above.</summary>
    public int Gather(Canvas canvas, int place)
    {
        Place = place;
        Graphics.Clear();
        Masks.Clear();
        hasOrders = false;
        Add(canvas.Transform, new(1, true, true, -1, null, canvas.Order ?? 0, canvas), isRoot: true);
        if (hasOrders) SortByOrder();
        return place + Graphics.Count;
    }

    /// <summary>Lets the controls look as their groups say: only now, since they may change the tree.</summary>
    public static void TellControls()
    {
        while (otherwiseAllowed.Count > 0)
        {
            var control = otherwiseAllowed[^1];
            otherwiseAllowed.RemoveAt(otherwiseAllowed.Count - 1);
            try { control.UpdateLook(); }
            catch (Exception exception) { Log.Exception(exception, control); }
        }
    }

    void Add(Transform at, Surroundings around, bool isRoot = false)
    {
        if (!at.Object.IsActive) return;
        var components = at.Object.Components;
        Mask? mask = null;
        foreach (var component in components)
        {
            if (component is Raycaster raycaster) around = around with { Raycaster = raycaster };
            if (!component.IsRunning) continue;
            if (component is CanvasGroup group) around = around.Within(group);
            else if (component is Canvas canvas && !isRoot)
            {
                around = around with { Canvas = canvas, Order = canvas.Order ?? around.Order };
                hasOrders |= canvas.Order is not null;
            }
            else if (component is Mask found) mask = found;
        }
        if (at.Placer is Rect rect) rect.Canvas = around.Canvas;
        foreach (var component in components)
        {
            if (component is Selectable selectable && selectable.IsAllowed != around.IsInteractable)
            {
                selectable.IsAllowed = around.IsInteractable;
                otherwiseAllowed.Add(selectable);
            }
            if (component is not Graphic { IsRunning: true } graphic || mask.Exists() && !mask.ShowsImage) continue;
            Graphics.Add(new(graphic, around.Alpha, around.Mask, around.BlocksHits, around.Raycaster, around.Order, around.Canvas));
        }
        if (mask.Exists())
        {
            Masks.Add(new(mask, around.Mask));
            around = around with { Mask = Masks.Count - 1 };
        }
        foreach (var child in at.ChildList) Add(child, around);
    }

    /// <summary>Keeps the order of the tree among equals, and costs nothing when it is sorted already.</summary>
    void SortByOrder()
    {
        for (int i = 1; i < Graphics.Count; i++)
        {
            var graphic = Graphics[i];
            int at = i;
            for (; at > 0 && Graphics[at - 1].Order > graphic.Order; at--) Graphics[at] = Graphics[at - 1];
            Graphics[at] = graphic;
        }
    }

    /// <summary>The nearest mask that the shader has room for.</summary>
    public int DrawnMask(int mask)
    {
        while (mask >= Painter.MostMasks) mask = Masks[mask].Outer;
        return mask;
    }

    /// <summary>True if no mask hides this point of the world there.</summary>
    public bool IsOpen(int mask, Vector3 point)
    {
        for (; mask >= 0; mask = Masks[mask].Outer)
            if (Masks[mask].Mask.Transform.Placer is Rect rect && !Plate.Covers(rect.Area, Masks[mask].Mask.Corners, rect.Transform.ToLocal(point).AsVector2())) return false;
        return true;
    }
}

static class Plate
{
    /// <summary>True if the point lies on a plate with these corners.</summary>
    public static bool Covers(Area area, Corners corners, Vector2 point)
    {
        if (!area.Contains(point)) return false;
        var from = point - area.Middle;
        float corner = (from.X < 0, from.Y > 0) switch
        {
            (true, true) => corners.TopLeft,
            (false, true) => corners.TopRight,
            (false, false) => corners.BottomRight,
            _ => corners.BottomLeft,
        };
        var inside = area.Size / 2 - Vector2.Abs(from); // Distances from the two nearest sides.
        if (corner < 0) return inside.X + inside.Y >= -corner;
        return inside.X >= corner || inside.Y >= corner || Vector2.Distance(inside, new(corner)) <= corner;
    }
}
