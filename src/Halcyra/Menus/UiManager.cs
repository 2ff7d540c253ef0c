using System.Numerics;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Makes the places for menus and the HUD, and fits them to the screen.</summary>
[InitialisedAtStart]
public class UiManager : Manager<UiManager>
{
    public static readonly LogCategory LogCategory = new("ui", "UI");

    const int PersistentDepth = 100, TransientDepth = 90;

    /// <summary>No canvas is smaller than this, in units; upright it is turned.</summary>
    public Vector2 ReferenceResolution = new(1920, 1080);

    public UiRoot? UiRootTemplate { get; set; }

    /// <summary>Lives for the whole run, above that of the scene.</summary>
    public UiRoot PersistentUiRoot { get; private set; } = null!;

    /// <summary>Lives and dies with the scene.</summary>
    public UiRoot UiRoot { get; private set; } = null!;

    public EventSystem EventSystem { get; private set; } = null!;
    public InputModule InputModule { get; private set; } = null!;

    /// <summary>Off, no pointer and no key reaches menus.</summary>
    public bool EnableInput { get => EventSystem.IsEnabled; set => EventSystem.IsEnabled = value; }

    protected override void AwakeManager()
    {
        UiRootTemplate = ResourcesManager.Load<UiRoot>("UI/Root");
        var events = SceneObject.Create("Event system", Transform);
        EventSystem = events.Add<EventSystem>();
        InputModule = events.Add<PointerModule>();
    }

    protected override void OnSceneChanged()
    {
        StopAllRoutines();
        if (!PersistentUiRoot.Exists()) PersistentUiRoot = CreateUiRoot(HalcyraCore.Instance.PersistentRoot, "UI root (persistent)", PersistentDepth)!;
        UiRoot = CreateUiRoot(HalcyraCore.Instance.TransientRoot, "UI root (transient)", TransientDepth)!;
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
        UpdateCanvasScaling(root);
        return root;
    }

    public Vector2 GetReferenceResolution() => Screen.Height > Screen.Width ? new(ReferenceResolution.Y, ReferenceResolution.X) : ReferenceResolution;

    public void UpdateCanvasScaling(UiRoot root) => root.CanvasScaler.ReferenceSize = GetReferenceResolution();
}
