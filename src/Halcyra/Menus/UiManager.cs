using System.Numerics;
using Halcyra.Devices;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Makes the places for menus and the HUD, fits them to the screen, and can keep the player from using them.</summary>
[InitialisedAtStart]
public partial class UiManager : Manager<UiManager>
{
    public static readonly LogCategory LogCategory = new("ui", "UI");

    const int PersistentDepth = 100, TransientDepth = 90;

    public ScreenFade? ScreenFadeTemplate;

    /// <summary>Shows where keys and gamepads are.</summary>
    public FocusRing? FocusRingTemplate;

    /// <summary>No canvas has fewer units than this in either direction; upright it is turned.</summary>
    public Vector2 ReferenceResolution = new(1920, 1080);

    public UiRoot? UiRootTemplate { get; set; }

    /// <summary>Lives for the whole run, above that of the scene.</summary>
    public UiRoot PersistentUiRoot { get; private set; } = null!;

    /// <summary>Lives and dies with the scene.</summary>
    public UiRoot UiRoot { get; private set; } = null!;

    public EventSystem EventSystem { get; private set; } = null!;
    public InputModule InputModule { get; private set; } = null!;

    /// <summary>Off, no pointer and no key reaches menus.</summary>
    public bool EnableInput { get => Restraint.Menus.Value > 0; set => Restraint.Menus.Level = value ? 1 : 0; }

    protected override void AwakeManager()
    {
        UiRootTemplate = ResourcesManager.Load<UiRoot>("UI/Root");
        var events = SceneObject.Create("Event system", Transform);
        EventSystem = events.Add<EventSystem>();
        InputModule = events.Add<PointerModule>();
        Restraint.Menus.OnChanged += SwitchInput;
        GraphicsManager.OnRenderAreaChanged += FitToScreen;
    }

    protected override void OnRemoved()
    {
        GraphicsManager.OnRenderAreaChanged -= FitToScreen;
        Restraint.Menus.OnChanged -= SwitchInput;
        base.OnRemoved();
    }

    void SwitchInput(float value) => EventSystem.IsEnabled = value > 0;

    protected override void OnSceneChanged()
    {
        StopAllRoutines(); // Those of single objects, too.
        if (!PersistentUiRoot.Exists() && CreateUiRoot(HalcyraCore.Instance.PersistentRoot, "UI root (persistent)", PersistentDepth).OrNull() is { } lasting)
        {
            PersistentUiRoot = lasting;
            if (FocusRingTemplate.Exists()) SceneObject.Instantiate(FocusRingTemplate, lasting.Root.Transform);
            CreateScreenFadeOverlay(lasting);
        }
        UiRoot = CreateUiRoot(HalcyraCore.Instance.TransientRoot, "UI root (transient)", TransientDepth)!;
        ScreenFade.Instance.OrNull()?.SetShow(false); // Whoever covered the last one may be gone with it.
    }

    UiRoot? CreateUiRoot(Transform parent, string name, int depth)
    {
        if (!UiRootTemplate.Exists())
        {
            LogError("No UI root template could be found.");
            return null;
        }
        var root = SceneObject.Instantiate(UiRootTemplate, parent);
        root.Name = name;
        root.Transform.SiblingIndex = 0;
        root.Camera.Depth = depth;
        Fit(root);
        return root;
    }

    void CreateScreenFadeOverlay(UiRoot root)
    {
        if (ScreenFadeTemplate.Exists()) SceneObject.Instantiate(ScreenFadeTemplate).Configure(root);
        else LogError("The screen fade can't be created because its template is not set.");
    }

    void FitToScreen()
    {
        if (PersistentUiRoot.Exists()) Fit(PersistentUiRoot);
        if (UiRoot.Exists()) Fit(UiRoot);
    }

    /// <summary>Gives a root the size of the screen in units, and keeps what is in it off notches.</summary>
    void Fit(UiRoot root)
    {
        root.CanvasScaler.ReferenceSize = GetReferenceResolution();
        var area = GraphicsManager.Instance.GetRenderArea();
        (root.InternalRoot.AnchorMin, root.InternalRoot.AnchorMax) = (new(area.X, area.Y), new(area.X + area.Width, area.Y + area.Height));
        (root.InternalRoot.OffsetMin, root.InternalRoot.OffsetMax) = (default, default);
    }

    /// <summary>Higher than wide: menus lie one below the other then.</summary>
    public static bool IsUpright => GraphicsManager.Instance.GeneralScreenOrientation == HcScreenOrientation.Portrait;

    public virtual Vector2 GetReferenceResolution() => IsUpright ? new(ReferenceResolution.Y, ReferenceResolution.X) : ReferenceResolution;

    /// <summary>
    /// Runs the steps of an effect on an object: one at a time, the last one started. It ends with the object, and with
    /// the scene.
    /// </summary>
    public static void StartUiRoutine(IEnumerator<Wait> steps, SceneObject? target)
    {
        if (!target.Exists()) return;
        if (target.IsLeaving) HcDebug.LogWarning(LogCategory, $"A UI routine was started on \"{target.Name}\", which is being destroyed.", target);
        else if (target.IsActiveInTree) target.GetOrAdd<UiRoutineDisposer>().Run(steps);
    }

    public static void StopUiRoutines(SceneObject? target) => (target.OrNull()?.Get<UiRoutineDisposer>()).OrNull()?.StopRoutine();
}
