using System.Numerics;
using Brakka.Progression;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Lies over all menus, with the guide's box and what he points with. While the box waits for an answer, keys and gamepads
/// are its own too, and nobody drives. A question or a break comes first: then the layer steps aside until that is over.
/// </summary>
[Needs(typeof(Rect))]
[Needs(typeof(Canvas))]
[Needs(typeof(GraphicRaycaster))]
[Needs(typeof(FocusArea))]
public sealed class TutorialLayer : Component
{
    static TutorialLayer? current;

    bool isInCharge;

    /// <summary>Made when it is first needed; it goes with its scene.</summary>
    public static TutorialLayer Current
    {
        get
        {
            if (current.Exists() && !current.IsLeaving) return current;
            current = SceneObject.Create("Tutorial", UiManager.Instance.UiRoot.Root.Transform).Add<TutorialLayer>();
            current.Rect.Fill();
            return current;
        }
    }

    public Rect Rect => Get<Rect>()!;

    public void Focus(Selectable control) => Get<FocusArea>()!.Focus(control);

    /// <summary>Once a frame, after all who open and close menus.</summary>
    internal static void Update(TutorialStep? step)
    {
        if (current.Exists()) current.TakeTurn(step);
    }

    void TakeTurn(TutorialStep? step)
    {
        bool mustWait = step is not null && (!step.IsInCorrectContext || MenuManager.TopMenu.OrNull() is { } top && !step.IsContextMenu(top));
        if (Object.IsActive == mustWait) Object.IsActive = !mustWait;
        bool wantsCharge = !mustWait && TutorialStep.MessageBox.OrNull() is { BlockInput: true };
        if (isInCharge == wantsCharge) return;
        isInCharge = wantsCharge;
        MenuManager.Foreground = wantsCharge ? Get<FocusArea>() : null;
        if (wantsCharge) Restraint.Driving.Hold(this);
        else Restraint.Driving.Release(this);
    }

    // Places

    /// <summary>Where something on the screen lies in this layer, measured from its lower left corner.</summary>
    internal Area PlaceOf(Rect shown)
    {
        var own = Rect;
        own.FromScreen(shown.ToScreen(shown.Area.Min), out var low);
        own.FromScreen(shown.ToScreen(shown.Area.Max), out var high);
        return new(low - own.Area.Min, high - low);
    }

    /// <summary>Puts a rectangle of this layer there.</summary>
    internal static void Put(Rect rect, Vector2 low, Vector2 high)
    {
        if (rect.OffsetMin == low && rect.OffsetMax == high && rect.AnchorMax == default) return;
        (rect.AnchorMin, rect.AnchorMax) = (default, default);
        (rect.OffsetMin, rect.OffsetMax) = (low, high);
    }
}
