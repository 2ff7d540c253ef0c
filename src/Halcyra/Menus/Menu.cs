using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>What the file of a menu does when it comes and goes.</summary>
public sealed class MenuEvents
{
    public Listeners OnShow = new(), OnHide = new();
}

/// <summary>
/// A screen, opened by its class: <c>MenuManager.ActivateMenu&lt;GarageMenu&gt;()</c>. Its file lies in the folder
/// "UI/Menus" and is called like the class.
/// </summary>
[FindsParts]
public abstract class Menu : Component
{
    [Setting] string title = "Unnamed menu";

    /// <summary>Escape, B and the back button do something here.</summary>
    public bool SupportsBackButton = true;

    /// <summary>What they do is to close the menu.</summary>
    public bool UseBackToClose = true;

    /// <summary>All others in its view are closed when it opens.</summary>
    public bool ClearMenuStack;

    /// <summary>The menu below is hidden while this one is open.</summary>
    public bool HidePreviousMenu = true;

    public Button? BackButton;
    public Label? TitleText;
    public MenuEvents Events = new();

    public event Action<Menu>? OnClosed;
    public event Action? OnStacked;
    public event Action? OnUnstacked;
    public event Action<Menu, TransitionEventArgs>? OnTransitionStarted;
    public event Action<Menu, TransitionEventArgs>? OnTransitionEnded;

    public string Title { get => title; set => SetTitle(value); }
    public Rect RectTransform => Get<Rect>()!;
    public View? View { get; internal set; }
    public TransitionHandler TransitionHandler { get; private set; } = null!;

    /// <summary>On the stack of its view, seen or not.</summary>
    public bool IsStacked { get; private set; }

    /// <summary>On top of the stack of its view.</summary>
    public bool HasFocus => View.Exists() && View.ActiveMenu == this;

    protected override void OnCreate()
    {
        TransitionHandler = Get<TransitionHandler>().OrNull() ?? Object.Add<DefaultTransitionHandler>();
        SetTitle(title);
        BackButton.OrNull()?.OnClick.Add(_ =>
        {
            if (MenuManager.UseHardwareBackButton) PressBack();
        });
    }

    protected override void OnStart()
    {
        if (BackButton.Exists() && BackButton.Object.IsActive) BackButton.Object.IsActive = SupportsBackButton;
    }

    protected override void Tick()
    {
        if (SupportsBackButton && MenuManager.UseHardwareBackButton && MenuManager.TopMenu == this && FocusKeys.TakeBack()) OnBackPressed();
    }

    /// <summary>Closes it, and first those that lie above it in its view.</summary>
    public virtual void Close() => View.OrNull()?.DeactivateMenu(this);

    /// <summary>Removes it with its object, once it is hidden.</summary>
    public new virtual void Destroy() => Object.Destroy();

    public virtual void SetTitle(string newTitle)
    {
        title = newTitle;
        if (TitleText.Exists()) TitleText.Text = newTitle;
    }

    /// <summary>As if the player had gone back; for buttons outside of the menu.</summary>
    public void PressBack()
    {
        if (SupportsBackButton) OnBackPressed();
    }

    public T SetTransitionHandler<T>() where T : TransitionHandler, new()
    {
        if (TransitionHandler.Exists())
        {
            TransitionHandler.StopTransition();
            if (TransitionHandler is not T) TransitionHandler.Destroy();
        }
        TransitionHandler = Object.GetOrAdd<T>();
        return (T)TransitionHandler;
    }

    protected virtual void OnBackPressed()
    {
        if (UseBackToClose) Close();
    }

    internal void Stack()
    {
        IsStacked = true;
        ActionExtensions.SafeInvoke(OnStackedInternal);
        OnStacked.InvokeEach();
    }

    internal void Unstack()
    {
        IsStacked = false;
        ActionExtensions.SafeInvoke(OnUnstackedInternal);
        OnUnstacked.InvokeEach();
    }

    protected internal virtual void OnClosedInternal() => OnClosed.InvokeEach(this);

    /// <summary>Fills a menu that needs data with made-up ones, so that it can be looked at and tested by itself.</summary>
    public virtual void ShowSample() { }

    protected virtual void OnStackedInternal() { }
    protected virtual void OnUnstackedInternal() { }

    /// <summary>It is about to be seen: opened, or uncovered again.</summary>
    protected internal virtual void OnGainedFocus() { }

    /// <summary>It is about to be hidden: closed, or covered by another one.</summary>
    protected internal virtual void OnLostFocus() { }

    protected internal virtual void OnTransitionStartedInternal(TransitionEventArgs args)
    {
        OnTransitionStarted.InvokeEach(this, args);
        (args.IsOpening ? Events.OnShow : Events.OnHide).Raise();
    }

    protected internal virtual void OnTransitionEndedInternal(TransitionEventArgs args) => OnTransitionEnded.InvokeEach(this, args);
}
