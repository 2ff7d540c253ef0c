/*
 * Shows either a stack of menus, kept by View, or one WindowContent, and lays out the rectangle
 * around it. OnCreate remembers the anchors and hooks up the title bar and the View; Configure
 * then gives the id, flags and root. Flags sets DisplayMode, which does the layout. A content and
 * its window refer to each other: SetContent calls SetWindow, which writes flags, title and place
 * back into the window. The close button, an emptied stack with AutoClose and the removal of the
 * object all lead to Close.
 */
using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Halcyra.Menus;

[Flags]
public enum WindowFlags { None, Borderless }

public enum WindowDisplayMode { Default, Borderless }

/// <summary>A part of the screen with a stack of menus or a content of its own. The player doesn't drive while one is open.</summary>
[FindsParts]
public class Window : Component
{
    public static readonly LogCategory LogCategory = new("window", "Window", UiManager.LogCategory);

    public WindowBar? TitleBar;
    public Image? Background;

    /// <summary>What is below the title bar.</summary>
    public Rect Inside = null!;
    public View View = null!;
    public Rect ContentRoot = null!;
    [Setting] WindowContent? content;

    /// <summary>
    /// The place from before OnCreate, which a return from Borderless restores. Move doesn't update
    /// it, so a dragged window goes back to where it began.
    /// </summary>
    Vector2 defaultAnchorMin, defaultAnchorMax;
    bool hasClosed, isDestroyed;

    /// <summary>Once, when it begins to close: what its menus open from then on comes in a new window.</summary>
    public event Action<Window>? OnClosed;

    public event Action<Window>? OnDestroyed;

    public new string Id { get; private set; } = "";
    public UiRoot UiRoot { get; private set; } = null!;
    public Rect RectTransform => Get<Rect>()!;
    public Menu? ActiveMenu => View.OrNull()?.ActiveMenu;

    /// <summary>Its menus are there to be looked at: they hear no keys and no gamepads.</summary>
    public bool IsForLooking { get; set; }

    /// <summary>Close when the last menu is gone.</summary>
    public bool AutoClose { get; set; }

    public string Title
    {
        get => TitleBar.OrNull()?.Title ?? "";
        set { if (TitleBar.Exists()) TitleBar.Title = value; }
    }

    public WindowFlags Flags
    {
        get;
        set
        {
            // Equal flags must not lay the window out again, as that would undo a drag by
            // resetting the anchors.
            if (field == value) return;
            field = value;
            DisplayMode = value.HasFlag(WindowFlags.Borderless) ? WindowDisplayMode.Borderless : WindowDisplayMode.Default;
        }
    }

    public WindowDisplayMode DisplayMode
    {
        get;
        set
        {
            field = value;
            bool isBorderless = value == WindowDisplayMode.Borderless;
            RectTransform.AnchorMin = isBorderless ? Vector2.Zero : defaultAnchorMin;
            RectTransform.AnchorMax = isBorderless ? Vector2.One : defaultAnchorMax;
            Transform.LocalPosition = default;
            if (Background.Exists()) Background.Object.IsActive = !isBorderless;
            // Without a title bar Inside keeps its top in both modes.
            if (!TitleBar.Exists()) return;
            TitleBar.Object.IsActive = !isBorderless;
            Inside.Top = isBorderless ? 0 : TitleBar.Get<Rect>()!.Height;
        }
    }

    protected override void OnCreate()
    {
        (defaultAnchorMin, defaultAnchorMax) = (RectTransform.AnchorMin, RectTransform.AnchorMax);
        if (TitleBar.Exists())
        {
            TitleBar.CloseButton.OnClick.Add(_ => Close());
            TitleBar.OnDragged += Move;
        }
        View.Window = this;
        View.OnCleared += CloseWhenCleared;
        // A content that is already set passes through with itself: nothing is destroyed, it only
        // gets its link to this window.
        if (content.Exists()) SetContent(content);
    }

    public void Configure(string newId, WindowFlags newFlags, bool newAutoClose, UiRoot root)
    {
        (Id, AutoClose, UiRoot) = (newId, newAutoClose, root);
        Flags = newFlags;
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Opened window \"{Id}\".");
    }

    public virtual T ActivateMenu<T>(T menuInstance) where T : Menu
    {
        View.ActivateMenu(menuInstance);
        SetProperties(menuInstance);
        return menuInstance;
    }

    public virtual T? ActivateMenu<T>(bool includeInheritance = true) where T : Menu =>
        ActivateMenuByTemplate(MenuManager.GetMenuTemplate<T>(includeInheritance));

    public T? ActivateMenuByTemplate<T>(T? menuTemplate) where T : Menu =>
        menuTemplate.Exists() ? ActivateMenu(View.InstantiateMenu(menuTemplate)) : null;

    public void SetProperties(Menu menu) => Title = menu.Title;

    public Menu? DeactivateMenu() => View.DeactivateMenu();
    public void ClearMenuStack() => View.ClearMenuStack();

    public WindowContent InstantiateContent(WindowContent contentTemplate)
    {
        ArgumentNullException.ThrowIfNull(contentTemplate);
        var made = SceneObject.Instantiate(contentTemplate, ContentRoot.Transform);
        // Must precede SetContent: that ends in UpdateWindowDimensions, which does nothing while
        // the template is unknown.
        made.SetTemplate(contentTemplate);
        SetContent(made);
        return made;
    }

    public void SetContent(WindowContent? newContent)
    {
        // Setting the same content again must not destroy it; a different one or null ends the old
        // one.
        if (content.Exists() && content != newContent) content.Object.Destroy();
        content = newContent;
        if (newContent.Exists() && newContent.Window != this) newContent.SetWindow(this);
    }

    public void Close()
    {
        if (hasClosed) return;
        // Set before anything is called, because a handler of OnClosed, or View.Close through
        // OnCleared, may come back here.
        hasClosed = true;
        OnClosed.InvokeEach(this);
        // Asked only now, and again below, since handlers may have removed the object meanwhile.
        if (!isDestroyed) View.Close();
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Closed window \"{(Id == "" ? Name : Id)}\".");
        if (!isDestroyed) Object.Destroy();
    }

    void CloseWhenCleared()
    {
        if (AutoClose) Close();
    }

    void Move(PointerEvent drag)
    {
        // The drag becomes a share of the screen: 192 of 1920 pixels give 0.1. Both anchors move
        // by the same amount, so their distance stays.
        var way = drag.Delta / new Vector2(Screen.Width, Screen.Height);
        RectTransform.AnchorMin += way;
        RectTransform.AnchorMax += way;
    }

    protected override void OnRemoved()
    {
        // Comes before Close, which then leaves the View and the object alone. If the window was
        // closed already, Close returns at once and only OnDestroyed follows.
        isDestroyed = true;
        if (HalcyraCore.IsShuttingDown) return;
        Close();
        OnDestroyed.InvokeEach(this);
    }
}
