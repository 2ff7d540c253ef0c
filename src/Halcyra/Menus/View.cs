/*
 * Keeps a stack of menus of which the last is the active one. ActivateMenu makes room, stacks the
 * new menu and starts its transition; DeactivateMenu pops the top one, starts hiding it and may
 * show the one below. A lock guards the stack during these calls, not during the animations that
 * follow; menus opened meanwhile go to a queue that Tick empties. Menus stay registered beyond
 * their time in the stack, until their hiding has ended, and OnCleared waits for that.
 */
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// The menus of a window, one upon the other. Menus that are opened while another one is just opening or closing wait for
/// the next frame.
/// </summary>
public class View : Component
{
    public static readonly LogCategory LogCategory = new("view", "View", UiManager.LogCategory);

    readonly List<Menu> menus = [], pending = [];
    /// <summary>
    /// Holds stacked and waiting menus, and also popped ones whose transition has yet to end.
    /// </summary>
    readonly HashSet<Menu> registered = [];
    bool isStackLocked;

    /// <summary>An activation may close menus of this view before its own menu is stacked.</summary>
    bool isMakingRoom;

    public event Action<Menu>? OnMenuStacked;
    public event Action<Menu>? OnMenuUnstacked;

    /// <summary>Before the menu is stacked: those that make room for it can close now.</summary>
    public event Action<Menu>? OnMenuActivationPending;

    /// <summary>The last menu is gone, and none waits.</summary>
    public event Action? OnCleared;

    public Window Window { get; internal set; } = null!;
    public Rect RectTransform => Get<Rect>()!;
    public IReadOnlyList<Menu> MenuStack => menus;
    public Menu? ActiveMenu => menus.Count > 0 ? menus[^1] : null;

    /// <summary>Opens the menu that is registered for exactly this class.</summary>
    public T? ActivateMenu<T>() where T : Menu => ActivateMenuByTemplate(MenuManager.GetMenuTemplate<T>(includeInheritance: false));

    public T? ActivateMenuByTemplate<T>(T? template) where T : Menu
    {
        // A missing template gives null. Otherwise the menu is returned even if it only waits in
        // the queue, so a result does not mean that it is stacked.
        if (!template.Exists()) return null;
        var menu = InstantiateMenu(template);
        ActivateMenu(menu);
        return menu;
    }

    public static T InstantiateMenu<T>(T template) where T : Menu
    {
        var menu = SceneObject.Instantiate(template);
        menu.Name = template.Name;
        return menu;
    }

    /// <summary>Puts something that is no menu over them, such as a bar that stays while they change.</summary>
    public T ActivateComponent<T>(T template) where T : Component => SceneObject.Instantiate(template, Transform);

    /// <summary>False when it has to wait.</summary>
    public bool ActivateMenu<T>(T? menu) where T : Menu
    {
        if (!menu.Exists())
        {
            HcDebug.LogWarning(LogCategory, "Unable to activate menu because the provided menu is null.");
            return false;
        }
        if (isStackLocked)
        {
            HcDebug.Log(LogCategory, Verbosity.Detailed, $"Adding menu \"{menu.Name}\" to the pending menu queue because the menu stack is locked.");
            // This also registers the menu, so OnCleared is not raised while it waits.
            ConfigureMenu(menu);
            menu.Object.IsActive = false;
            pending.Add(menu);
            return false;
        }
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Activating menu \"{menu.Name}\".");
        // From here to the end of the method, listeners that open a menu only add to the queue.
        isStackLocked = true;
        menu.Object.IsActive = true;
        MakeRoomFor(menu);
        ConfigureMenu(menu);
        // Read after room was made, so it is the menu that is really below the new one, or null if
        // the stack was cleared.
        var previous = ActiveMenu;
        menus.Add(menu);
        menu.Stack();
        OnMenuStacked.InvokeEach(menu);
        // The previous menu stays in the stack, so the end of its transition switches it off
        // without destroying it.
        if (previous.Exists() && menu.HidePreviousMenu) Hide(previous);
        Show(menu, "in");
        isStackLocked = false;
        return true;
    }

    void MakeRoomFor(Menu menu)
    {
        isMakingRoom = true;
        OnMenuActivationPending.InvokeEach(menu);
        if (menu.ClearMenuStack)
        {
            bool closesItself = Window.AutoClose;
            // Emptying the stack can raise OnCleared, as the new menu is registered only later.
            // The window's AutoClose is off meanwhile and gets its earlier value back.
            Window.AutoClose = false;
            ClearMenuStack();
            Window.AutoClose = closesItself;
        }
        isMakingRoom = false;
    }

    /// <summary>Gives a menu its place in the view.</summary>
    protected virtual void ConfigureMenu(Menu menu)
    {
        // A queued menu comes through here twice, on waiting and on opening; the set and the
        // GetOrAdd calls below keep that from doubling anything.
        RegisterMenu(menu);
        menu.View = this;
        menu.Transform.SetParent(Transform);
        menu.RectTransform.FullStretch();
        (menu.Transform.LocalPosition, menu.Transform.LocalRotation) = (default, System.Numerics.Quaternion.Identity);
        menu.Object.GetOrAdd<Canvas>();
        menu.Object.GetOrAdd<GraphicRaycaster>();
        menu.Object.GetOrAdd<FocusArea>();
    }

    static void Show(Menu menu, string way)
    {
        HcDebug.Log(LogCategory, Verbosity.Full, $"Transitioning menu \"{menu.Name}\" {way}.");
        menu.TransitionHandler.StartTransition(show: true, shouldHideOnFinish: false);
    }

    static void Hide(Menu menu)
    {
        HcDebug.Log(LogCategory, Verbosity.Full, $"Transitioning menu \"{menu.Name}\" out.");
        menu.TransitionHandler.StartTransition(show: false, shouldHideOnFinish: true);
    }

    /// <summary>Closes the top menu, and shows the one below again unless that is prevented.</summary>
    public Menu? DeactivateMenu(bool preventMenuReactivation = false)
    {
        // The lock does not count while room is being made: the activation that holds it is the
        // one that lets menus close.
        if (menus.Count == 0 || isStackLocked && !isMakingRoom)
        {
            string reason = menus.Count == 0 ? "no menu is active at this time" : "the menu stack is locked";
            HcDebug.LogWarning(LogCategory, $"Can't deactivate the current menu because {reason}.");
            return null;
        }
        isStackLocked = true;
        var popped = menus[^1];
        menus.RemoveAt(menus.Count - 1);
        popped.Unstack();
        // Subscribed before hiding starts, so that the end of the transition unregisters the menu.
        popped.OnTransitionEnded += Release;
        OnMenuUnstacked.InvokeEach(popped);
        // True for a menu that was covered and has finished hiding, as happens when several are
        // closed in a row.
        bool isHidden = !popped.TransitionHandler.IsShowing && !popped.TransitionHandler.IsTransitioning;
        if (popped.TransitionHandler.IsShowing) Hide(popped);
        // Only a menu that hid the one below brings it back, and only if that one is not showing
        // already.
        if (popped.HidePreviousMenu && !preventMenuReactivation && ActiveMenu.OrNull() is { } top && !top.TransitionHandler.IsShowing) Show(top, "in (reactivation)");
        // Inside an activation the lock stays, since ActivateMenu still needs it; otherwise it
        // opens here, and what OnClosedInternal sets off can use the stack.
        isStackLocked = isMakingRoom;
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Deactivated menu \"{popped.Name}\".");
        popped.OnClosedInternal();
        if (isHidden) Remove(popped); // No transition will end that could release it.
        return popped;
    }

    /// <summary>Closes a menu, and first those above it; one that still waits to be opened is dropped.</summary>
    public void DeactivateMenu(Menu menu)
    {
        // A waiting menu was never stacked or shown, so it is told of its closing and destroyed
        // without a transition.
        if (pending.Remove(menu))
        {
            menu.OnClosedInternal();
            Remove(menu);
            return;
        }
        if (isStackLocked && !isMakingRoom)
        {
            HcDebug.LogWarning(LogCategory, $"Can't deactivate menu \"{menu.Name}\" because the stack is locked.");
            return;
        }
        int place = menus.IndexOf(menu);
        // With A, B and C stacked, closing A pops C and B without showing what they covered; only
        // the pop of A itself may bring back a menu below. A menu that is not in the stack has
        // place -1, and nothing happens.
        while (place >= 0 && menus.Count > place)
        {
            bool isLast = ActiveMenu == menu;
            if (!DeactivateMenu(preventMenuReactivation: !isLast).Exists())
            {
                HcDebug.LogError(LogCategory, $"Could not cascade close menu \"{menu.Name}\".");
                return;
            }
            if (isLast) return;
        }
    }

    public void ClearMenuStack(bool ignoreStackLock = false)
    {
        if (isStackLocked && !isMakingRoom && !ignoreStackLock)
        {
            HcDebug.LogWarning(LogCategory, "Can't clear the menu stack because it is locked.");
            return;
        }
        bool madeRoom = isMakingRoom;
        // Ignoring the lock is done by acting as if room were being made: DeactivateMenu then goes
        // ahead and leaves the lock as it was. The earlier value is restored at the end.
        isMakingRoom |= ignoreStackLock && isStackLocked;
        while (menus.Count > 0 && DeactivateMenu(preventMenuReactivation: true).Exists()) { }
        isMakingRoom = madeRoom;
    }

    /// <summary>Closes all menus and destroys the view.</summary>
    public void Close()
    {
        // Without this, a locked stack would refuse to be cleared.
        isStackLocked = false;
        ClearMenuStack();
        Object.Destroy();
        HcDebug.Log(LogCategory, Verbosity.Detailed, "Closed.");
    }

    /// <summary>
    /// While locked from outside, new menus queue up and closing is refused with a warning. A
    /// waiting menu can still be dropped.
    /// </summary>
    public void SetStackLocked(bool isLocked) => isStackLocked = isLocked;

    void Release(Menu menu, TransitionEventArgs args)
    {
        // Only the registration ends here; switching off and destroying are left to the transition
        // handler.
        menu.OnTransitionEnded -= Release;
        UnregisterMenu(menu);
    }

    void Remove(Menu menu)
    {
        menu.OnTransitionEnded -= Release;
        menu.Destroy();
        UnregisterMenu(menu);
    }

    public void RegisterMenu(Menu menu)
    {
        if (registered.Add(menu)) HcDebug.Log(LogCategory, Verbosity.Full, $"Registered menu \"{menu.Name}\". Total registered: {registered.Count}.");
    }

    public void UnregisterMenu(Menu menu)
    {
        // A second call for the same menu stops here, so it can't raise OnCleared again.
        if (!registered.Remove(menu)) return;
        HcDebug.Log(LogCategory, Verbosity.Full, $"Unregistered menu \"{menu.Name}\". Total registered: {registered.Count}.");
        // With the stack empty but one popped menu still fading out, registered holds 1 and
        // OnCleared has to wait.
        if (menus.Count + pending.Count + registered.Count > 0) return;
        HcDebug.Log(LogCategory, Verbosity.Detailed, "Menu stack cleared.");
        OnCleared.InvokeEach();
    }

    protected override void OnCreate() => HcDebug.Log(LogCategory, Verbosity.Detailed, "Created.");

    /// <summary>Opens the menus that had to wait.</summary>
    protected override void Tick()
    {
        // The lock is tested before each menu, as opening one may run code that locks the stack.
        // Otherwise all that wait open in one frame, in the order they came.
        while (!isStackLocked && pending.Count > 0)
        {
            var menu = pending[0];
            pending.RemoveAt(0);
            // A menu may have been destroyed while it waited.
            if (!menu.Exists()) continue;
            HcDebug.Log(LogCategory, Verbosity.Full, $"Activating pending menu \"{menu.Name}\".");
            ActivateMenu(menu);
        }
    }
}
