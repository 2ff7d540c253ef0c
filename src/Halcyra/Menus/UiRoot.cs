/*
 * Keeps the windows of one UI root, with no two under the same ID. CreateWindow builds a window
 * from a template and hands it to AddWindow, which lists it and subscribes to its end;
 * RemoveWindow then takes it off the list. Listeners learn of both through the events.
 */
using Runtime.Drawing;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Holds everything that lies over the picture: one for the whole run, and below it one for each scene.</summary>
[FindsParts]
public class UiRoot : Component
{
    public Camera Camera = null!;
    public Canvas Canvas = null!;

    /// <summary>Keeps to the safe part of the screen.</summary>
    public Rect InternalRoot = null!;

    /// <summary>Holds the two others. What is put directly into it lies above them.</summary>
    public Rect Root = null!;
    public Rect MenuRoot = null!;
    public Rect HudRoot = null!;

    readonly List<Window> windows = [];

    public event Action<Window>? OnWindowAdded;
    public event Action<Window>? OnWindowRemoved;

    public CanvasScaler CanvasScaler => Canvas.Get<CanvasScaler>()!;
    public GraphicRaycaster GraphicRaycaster => Canvas.Get<GraphicRaycaster>()!;

    public Window? CreateWindow(Window template, string windowId, WindowFlags flags)
    {
        // Tested before anything is instantiated, so a refused ID leaves no stray object in the
        // menu root.
        if (HasWindow(windowId))
        {
            LogWindowAddError(windowId);
            return null;
        }
        var window = SceneObject.Instantiate(template, MenuRoot.Transform);
        window.Name = $"Window {windowId}";
        window.RectTransform.FullStretch();
        // Has to come before AddWindow, which looks at the window's ID.
        window.Configure(windowId, flags, newAutoClose: true, this);
        AddWindow(window);
        return window;
    }

    public void AddWindow(Window window)
    {
        // Tested here as well, since callers can add a window that CreateWindow did not make.
        if (HasWindow(window.Id))
        {
            LogWindowAddError(window.Id);
            return;
        }
        windows.Add(window);
        window.OnClosed += RemoveWindow;
        // A window may report both its closing and its destruction; the second call no longer
        // finds it in the list, so OnWindowRemoved is raised once.
        window.OnDestroyed += RemoveWindow;
        OnWindowAdded.InvokeEach(window);
    }

    public void RemoveWindow(Window window)
    {
        if (windows.Remove(window)) OnWindowRemoved.InvokeEach(window);
    }

    public bool HasWindow(string id) => TryGetWindow(id, out _);

    public bool TryGetWindow(string id, out Window? window) => (window = windows.Find(known => known.Id == id)).Exists();

    static void LogWindowAddError(string id) =>
        HcDebug.LogError(UiManager.LogCategory, $"Tried to add a window with ID \"{id}\" but a window with the same ID already exists.");
}
