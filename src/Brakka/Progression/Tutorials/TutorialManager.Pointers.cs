using Brakka.Menus;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>What the guide points at. It ends with the step.</summary>
public partial class TutorialManager
{
    static readonly List<TutorialPointer> pointers = [];

    public TutorialMessageBox MessageBoxTemplate = null!;
    public TutorialLineRenderer LineRendererTemplate = null!;

    /// <summary>Laid around what he points at.</summary>
    public Shape SelectionTemplate = null!;

    internal static IReadOnlyList<TutorialPointer> Pointers => pointers;

    /// <summary>Frames something, and draws a line to it.</summary>
    public static TutorialPointer PointToObject(Rect target, Rect origin)
    {
        var pointer = new TutorialPointer(origin, target, Instance.LineRendererTemplate, Instance.SelectionTemplate);
        pointers.Add(pointer);
        return pointer;
    }

    public static IReadOnlyList<TutorialPointer> PointToObjects(IEnumerable<Rect> targets, Rect origin) => [.. targets.Select(target => PointToObject(target, origin))];

    /// <summary>From the guide's box; none without one. Made selectable, the button is all that the player can press beside the box.</summary>
    /// <param name="callback">Runs instead of the button's own click.</param>
    public static TutorialPointer? PointToButton(Button button, bool makeSelectable = false, Action? callback = null)
    {
        if (TutorialStep.MessageBox.OrNull() is not { } box)
        {
            LogWarning("Unable to show pointer because the tutorial message box is null.");
            return null;
        }
        var pointer = PointToObject(button.Get<Rect>()!, box.ContentRoot);
        if (makeSelectable) pointer.MakeSelectable(button, callback);
        return pointer;
    }

    public static IReadOnlyList<TutorialPointer?> PointToButtons(IEnumerable<Button> buttons, bool makeSelectable = false) =>
        [.. buttons.Select(button => PointToButton(button, makeSelectable))];

    public static void DestroyPointers()
    {
        foreach (var pointer in pointers) pointer.Destroy();
        pointers.Clear();
    }

    public static void DestroyPointer(TutorialPointer pointer)
    {
        pointer.Destroy();
        pointers.Remove(pointer);
    }

    static void UpdatePointers()
    {
        for (int i = pointers.Count - 1; i >= 0; i--)
            if (!pointers[i].Update()) DestroyPointer(pointers[i]);
    }
}
