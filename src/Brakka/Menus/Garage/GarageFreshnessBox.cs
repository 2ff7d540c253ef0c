/*
 * Keeps one freshness box for the garage and fades it in and out. Show creates it in the view of
 * the owning menu or reuses the one there is, and places it right above that menu. Fade just
 * stores the wanted alpha in a static field, which Tick then approaches frame by frame.
 */
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How fresh the garage is, over the menu in which that changes. There is one at most, and it goes with its menu.</summary>
public sealed class GarageFreshnessBox : FreshnessBox
{
    const float AlphaDeadzone = 0.001f, FadeRate = 12;

    /// <summary>
    /// Static, so Fade can be called before there is a box; one created later still heads for this
    /// value.
    /// </summary>
    static float targetAlpha;

    CanvasGroup canvasGroup = null!;

    public static GarageFreshnessBox? Instance { get; private set; }

    /// <summary>The one there is, or a new one, right above the menu.</summary>
    public static GarageFreshnessBox? Show(GarageFreshnessBox? template, Menu owningMenu)
    {
        if (!Instance.Exists())
        {
            if (!template.Exists() || !owningMenu.View.Exists())
            {
                Log.Warning($"Can't create garage freshness box because {(template.Exists() ? "the owning menu has no view" : "it has no template")}.");
                return null;
            }
            Instance = owningMenu.View.ActivateComponent(template);
            // Attached just when the box is created, so it goes with the menu that made it, even
            // if another menu has called Show since.
            owningMenu.OnClosed += _ => Close();
        }
        Instance!.Transform.SiblingIndex = owningMenu.Transform.SiblingIndex + 1;
        return Instance;
    }

    public static void Fade(bool shouldShow)
    {
        targetAlpha = shouldShow ? 1 : 0;
        if (!shouldShow && Instance.Exists()) Instance.IsExpanded = false;
    }

    public static void Close()
    {
        Instance.OrNull()?.Object.Destroy();
        Instance = null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        canvasGroup = Object.GetOrAdd<CanvasGroup>();
        canvasGroup.Alpha = 0;
    }

    protected override void Tick()
    {
        base.Tick();
        float missing = targetAlpha - canvasGroup.Alpha;
        if (missing == 0) return;
        // Closes a share of the gap each frame: at 60 frames a second that is 12 / 60 = 0.2, so
        // alpha goes from 0 to 0.2 and then 0.36. Math.Min keeps a long frame from overshooting,
        // and the dead zone ends an approach that would otherwise just get ever closer.
        canvasGroup.Alpha = MathF.Abs(missing) < AlphaDeadzone ? targetAlpha : canvasGroup.Alpha + missing * Math.Min(Clock.UnscaledDelta * FadeRate, 1);
        canvasGroup.Interactable = targetAlpha > 0;
    }
}
