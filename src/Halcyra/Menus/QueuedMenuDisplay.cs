namespace Halcyra.Menus;

/// <summary>Shows menus one after another: the next one when the last one closes.</summary>
public sealed class QueuedMenuDisplay
{
    /// <summary>Opens a menu, or returns none when there is nothing to show.</summary>
    public delegate Menu? MenuActivationHandler();

    readonly Queue<MenuActivationHandler?> menuQueue = new();
    Menu? currentMenu;

    /// <summary>Nothing was left to show.</summary>
    public event Action? OnFinished;

    public QueuedMenuDisplay(params IEnumerable<MenuActivationHandler> handlers) => SetMenuQueue(handlers);

    public void SetMenuQueue(IEnumerable<MenuActivationHandler>? handlers)
    {
        if (handlers is null) return;
        Clear();
        foreach (var handler in handlers) AddMenuHandler(handler);
    }

    /// <summary>None is a stop: what comes behind it waits for the next <see cref="ShowMenus"/>.</summary>
    public void AddMenuHandler(MenuActivationHandler? handler) => menuQueue.Enqueue(handler);

    /// <summary>The menu that is open stays.</summary>
    public void Clear() => menuQueue.Clear();

    public void ShowMenus()
    {
        if (!currentMenu.Exists()) ShowNext();
    }

    void ShowNext()
    {
        Menu? shown = null;
        while (!shown.Exists() && menuQueue.TryDequeue(out var handler) && handler is not null) shown = handler();
        if (!shown.Exists())
        {
            OnFinished.InvokeEach();
            return;
        }
        currentMenu = shown;
        shown.OnClosed += _ => ShowNext();
    }
}
