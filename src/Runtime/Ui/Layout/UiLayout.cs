using System.Numerics;

namespace Runtime.Ui;

/// <summary>A component that wants to know when its rectangle has another size.</summary>
public interface ISizeListener
{
    void OnSizeChanged();
}

/// <summary>What places rectangles: its own or those below it.</summary>
interface ILayout
{
    /// <summary>Widths first, then heights, since a text's height depends on its width.</summary>
    void Arrange(int axis);
}

/// <summary>How long a child wants to be along one axis.</summary>
readonly record struct ChildSize(float Least, float Preferred, float Flexible, bool IsStated);

/// <summary>Runs the layout groups once a frame before drawing, and only those that something changed for.</summary>
public static class UiLayout
{
    const int MostRounds = 16;
    static readonly List<Rect> changed = [], round = [];
    static int treeSeen = -1;

    /// <summary>Brings everything up to date at once. It touches only what has changed, so there is no need to name a single rectangle.</summary>
    public static void Update()
    {
        UiFrame.CheckScreen();
        if (treeSeen != SceneObject.TreeVersion)
        {
            treeSeen = SceneObject.TreeVersion;
            foreach (var group in LayoutGroup.Active)
                if (group.HasOtherChildren()) Invalidate(group.Transform);
        }
        for (int i = 0; i < MostRounds; i++)
        {
            NoticeSizes();
            if (changed.Count == 0) return;
            round.AddRange(changed);
            changed.Clear();
            foreach (var rect in round)
                for (int axis = 0; axis < 2 && rect.Exists() && rect.IsRunning; axis++) Arrange(rect, axis);
            round.Clear();
        }
    }

    /// <summary>To be laid out again: the topmost of the groups that the object's size has a say in.</summary>
    internal static void Invalidate(Transform? at)
    {
        if (at.OrNull()?.Placer is not Rect rect || !rect.IsRunning) return;
        while (rect.Parent.OrNull() is { } parent && parent.Get<LayoutGroup>().OrNull() is { IsRunning: true }) rect = parent;
        if (!changed.Contains(rect)) changed.Add(rect);
        if (rect.Parent.OrNull()?.Get<Button>().OrNull() is { } button && button.Face.OrNull()?.Rect == rect) Invalidate(button.Transform);
    }

    internal static void Arrange(Rect rect, int axis)
    {
        // By number, since a listener of one of them may add components.
        for (int i = 0; i < rect.Object.Components.Count; i++)
            if (rect.Object.Components[i] is ILayout layout && rect.Object.Components[i].IsEnabled) layout.Arrange(axis);
    }

    /// <summary>What a layout element says goes first, then what fits the content, if asked for, then the size stated for the rectangle, then what its content likes.</summary>
    internal static ChildSize SizeOf(Rect child, int axis)
    {
        var element = child.Get<LayoutElement>().OrNull() is { IsEnabled: true } found ? found.Along(axis) : new Vector3(-1);
        var fit = child.Get<FitToContent>().OrNull() is { IsEnabled: true } fitting ? fitting.Along(axis) : null;
        float? stated = element.Y >= 0 ? element.Y : fit ?? child.StatedSize(axis);
        (float Least, float Preferred) content = stated is { } length ? (length, length) : ContentSize(child, axis);
        return new(element.X >= 0 ? element.X : content.Least, Math.Max(content.Preferred, element.X), element.Z < 0 && child.Grows ? 1 : element.Z, stated is not null);
    }

    internal static (float Least, float Preferred) ContentSize(Rect rect, int axis)
    {
        var (least, preferred) = (0f, 0f);
        foreach (var component in rect.Object.Components)
        {
            if (component is not ISized sized || !component.IsEnabled) continue;
            var own = sized.SizeAlong(axis);
            (least, preferred) = (Math.Max(least, own.Least), Math.Max(preferred, own.Preferred));
        }
        return (least, preferred);
    }

    static void NoticeSizes()
    {
        for (int i = 0; i < Rect.Shown.Count; i++)
        {
            var rect = Rect.Shown[i];
            int version = rect.Transform.Version;
            if (version == rect.SeenVersion) continue;
            rect.SeenVersion = version;
            UiFrame.Redraw(rect);
            if (rect.Size == rect.SeenSize) continue;
            rect.SeenSize = rect.Size;
            TellSize(rect);
        }
    }

    static void TellSize(Rect rect)
    {
        var components = rect.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayout && !changed.Contains(rect)) changed.Add(rect);
            if (components[i] is not ISizeListener listener || !components[i].IsRunning) continue;
            try { listener.OnSizeChanged(); }
            catch (Exception exception) { Log.Exception(exception, rect); }
        }
    }
}
