using Halcyra.World;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// Opens every menu by its class, and knows the windows that they are in. The templates are all files of the folder
/// "UI/Menus".
/// </summary>
[InitialisedAtStart]
public class MenuManager : Manager<MenuManager>
{
    public const string MainWindowId = "main", PersistentMainWindowId = "main_persistent";

    static readonly ConCommand showMessage = new("showmessage", CmdShowMessage, "(<title>) <msg>", "Shows a message on the screen.");

    /// <summary>While a window is open, nobody drives.</summary>
    public bool DisablePlayerInputOnWindowFocus = true;

    /// <summary>The ids of windows that are there to be watched while driving.</summary>
    public string[] WatchedWindows = [];

    readonly TemplateFolder<Menu> templates = new("UI/Menus");
    readonly Dictionary<string, Window> windowsById = [];
    readonly List<Window> windows = [];
    Window? mainWindow, persistentMainWindow;

    /// <summary>A window was opened, or is gone.</summary>
    public static event Action<Window>? OnWindowCreated;
    public static event Action<Window>? OnWindowDestroyed;

    /// <summary>Off, menus don't hear Escape, B and their own back buttons.</summary>
    public static bool UseHardwareBackButton { get; set; } = true;

    /// <summary>Lies over all menus, like the words of a guide: while it is shown, keys and gamepads belong to it.</summary>
    public static FocusArea? Foreground { get; set; }

    public Window? WindowTemplate { get; set; }
    public IReadOnlyList<Menu> MenuTemplates => templates.All;
    public IReadOnlyList<Window> Windows => windows;
    public bool HasActiveWindows => windows.Count > 0;

    public static Window? MainWindow
    {
        get => Instance.OrNull()?.mainWindow.OrNull();
        set => Instance.mainWindow = value;
    }

    /// <summary>The menu that lies over all others: only this one hears keys and gamepads.</summary>
    public static Menu? TopMenu
    {
        get
        {
            Menu? top = null;
            if (!Instance.Exists()) return null;
            foreach (var window in Instance.windows)
                if (!window.IsForLooking && window.ActiveMenu.OrNull() is { } menu && (!top.Exists() || window.UiRoot.Camera.Depth >= top.View!.Window.UiRoot.Camera.Depth)) top = menu;
            return top;
        }
    }

    protected override void AwakeManager()
    {
        WindowTemplate = ResourcesManager.Load<Window>("UI/Window");
        SceneManager.OnTransition += ShowLoadingScreen;
    }

    protected override void OnRemoved()
    {
        SceneManager.OnTransition -= ShowLoadingScreen;
        base.OnRemoved();
    }

    static void ShowLoadingScreen(SceneLoadCommand command) => ActivateMenu<LoadingScreenMenu>().OrNull()?.SetSceneLoadCommand(command);

    protected override void OnSceneChanged() => RemoveDestroyedWindows();

    /// <summary>That of exactly this class; else, if wanted, the first one of a class that derives from it.</summary>
    public static Menu? GetMenuTemplate(Type type, bool includeInheritance = true) => Instance.templates.Find(type, includeInheritance);

    public static T? GetMenuTemplate<T>(bool includeInheritance = true) where T : Menu => (T?)GetMenuTemplate(typeof(T), includeInheritance);

    /// <summary>Opens a menu in the main window. If it is on top already, that one is returned.</summary>
    public static T? ActivateMenu<T>(bool allowMultipleInstances = false) where T : Menu
    {
        if (!allowMultipleInstances && MainWindow.OrNull()?.ActiveMenu is T open) return open;
        if (GetMenuTemplate<T>().OrNull() is { } template) return ActivateMenu(template);
        LogWarning($"The menu \"{typeof(T).Name}\" was not activated because its template is not registered with the menu manager.");
        return null;
    }

    public static T? ActivateMenu<T>(T? menuTemplate) where T : Menu =>
        menuTemplate.Exists() ? ActivateMenuInstance(View.InstantiateMenu(menuTemplate)) : null;

    public static T? ActivateMenuInstance<T>(T menuInstance) where T : Menu => Instance.GetMainWindow().OrNull()?.ActivateMenu(menuInstance);

    /// <summary>Opens a menu, or goes back to it if it lies below others in the main window.</summary>
    public static T? ReturnToMenu<T>() where T : Menu
    {
        var open = MainWindow.OrNull()?.View.MenuStack.ToList() ?? [];
        int place = open.FindLastIndex(menu => menu is T);
        if (place < 0) return ActivateMenu<T>();
        if (place + 1 < open.Count) open[place + 1].Close();
        return (T)open[place];
    }

    /// <summary>True if the top menu of a window, normally the main one, is of this class.</summary>
    public static bool IsMenuActive<T>(Window? window) where T : Menu => window.OrNull()?.ActiveMenu is T;
    public static bool IsMenuActive<T>() where T : Menu => IsMenuActive<T>(MainWindow);

    /// <summary>Closes the top menu of the main window.</summary>
    public static void DeactivateMenu()
    {
        if (IsMenuActive<Menu>()) MainWindow!.DeactivateMenu();
    }

    /// <summary>Closes the main window with all its menus.</summary>
    public static void DeactivateMenus() => MainWindow.OrNull()?.Close();

    public Window? GetMainWindow(bool persistent = false) => persistent
        ? EnsureWindowExists(ref persistentMainWindow, PersistentMainWindowId, persistent)
        : EnsureWindowExists(ref mainWindow, MainWindowId, persistent);

    Window? EnsureWindowExists(ref Window? window, string windowId, bool persistent)
    {
        if (!window.Exists() || window.IsLeaving) window = CreateWindow(windowId, WindowFlags.Borderless, persistent);
        if (window.Exists()) window.Object.IsActive = true;
        return window;
    }

    /// <summary>A new window, or the one that has this id already.</summary>
    public Window? CreateWindow(string windowId, WindowFlags flags, bool isPersistent)
    {
        if (!WindowTemplate.Exists())
        {
            LogWarning($"The window \"{windowId}\" can't be created because the window template is not set.");
            return null;
        }
        if (GetWindow(windowId).OrNull() is { } known) return known;
        var root = isPersistent ? UiManager.Instance.PersistentUiRoot : UiManager.Instance.UiRoot;
        var window = root.OrNull()?.CreateWindow(WindowTemplate, windowId, flags);
        if (!window.Exists()) return null;
        window.OnClosed += RemoveWindow;
        windows.Add(window);
        windowsById.Add(windowId, window);
        UpdateDriving();
        OnWindowCreatedInternal(window);
        return window;
    }

    /// <summary>A window that shows a content instead of menus.</summary>
    public WindowContent? CreateWindow(string windowId, WindowContent contentTemplate, bool isPersistent) =>
        CreateWindow(windowId, WindowFlags.None, isPersistent).OrNull()?.InstantiateContent(contentTemplate);

    /// <summary>A window with a menu in it.</summary>
    public Window? CreateWindow<T>(string windowId, WindowFlags flags, bool isPersistent) where T : Menu
    {
        var window = CreateWindow(windowId, flags, isPersistent);
        window.OrNull()?.ActivateMenuByTemplate(GetMenuTemplate<T>());
        return window;
    }

    protected virtual void OnWindowCreatedInternal(Window window) => OnWindowCreated.InvokeEach(window);

    public Window? GetWindow(string windowId) => windowsById.GetValueOrDefault(windowId);
    public bool IsWindowActive(string windowId) => windowsById.ContainsKey(windowId);

    public void RemoveWindow(Window window)
    {
        if (!windows.Remove(window)) return;
        windowsById.Remove(window.Id);
        if (mainWindow == window) mainWindow = null;
        if (persistentMainWindow == window) persistentMainWindow = null;
        UpdateDriving();
        OnWindowDestroyed.InvokeEach(window);
    }

    void UpdateDriving()
    {
        if (DisablePlayerInputOnWindowFocus && windows.Exists(open => !WatchedWindows.Contains(open.Id))) Restraint.Driving.Hold(this);
        else Restraint.Driving.Release(this);
    }

    public void RemoveDestroyedWindows()
    {
        for (int i = windows.Count - 1; i >= 0; i--)
            if (!windows[i].Exists()) RemoveWindow(windows[i]);
    }

    /// <summary>After everybody who opens and closes menus, so that the next key goes to the right one.</summary>
    protected override void LateTick() =>
        FocusKeys.Area = Foreground.OrNull() is { IsRunning: true } front ? front : TopMenu.OrNull()?.Get<FocusArea>();

    static void CmdShowMessage(string[] arguments)
    {
        if (arguments.Length == 0) showMessage.PrintSyntaxError();
        else if (arguments.Length == 1) MessageBox.Show(arguments[0], MessageBox.MessageBoxOptions.Ok);
        else MessageBox.Show(arguments[0], arguments[1], MessageBox.MessageBoxOptions.Ok);
    }
}
