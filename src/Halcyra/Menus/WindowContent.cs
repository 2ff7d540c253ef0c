using Runtime.Ui;

namespace Halcyra.Menus;

public sealed class WindowMiscSettings
{
    public WindowFlags WindowFlags;
    public WindowTitleBarSettings TitleBarSettings = new();
}

public sealed class WindowTitleBarSettings
{
    public string Title = "";
    public WindowIconSettings IconSettings = new();
}

public sealed class WindowIconSettings
{
    public bool ShowIcon;
    public Sprite? Icon;
}

/// <summary>What a window shows instead of menus. The window takes over its title, its icon and its place on the screen.</summary>
[FindsParts]
public class WindowContent : Component
{
    public WindowMiscSettings WindowSettings = new();

    readonly OneTimeDelegate initialization;
    WindowContent? template;

    public WindowContent() => initialization = new(Initialize);

    public Rect RectTransform => Get<Rect>()!;
    public Window? Window { get; private set; }

    protected override void OnCreate() => initialization.Invoke();

    /// <summary>Once, before anything else.</summary>
    protected virtual void Initialize() { }

    public virtual void SetWindow(Window? window)
    {
        Window = window;
        if (!window.Exists()) return;
        initialization.Invoke();
        OnWindowSet();
    }

    public void SetTemplate(WindowContent itsTemplate)
    {
        if (!template.Exists()) template = itsTemplate;
    }

    protected virtual void OnWindowSet()
    {
        var bar = WindowSettings.TitleBarSettings;
        Window!.Flags = WindowSettings.WindowFlags;
        Window.Title = bar.Title;
        Window.TitleBar.OrNull()?.SetIconEnabled(bar.IconSettings.ShowIcon);
        if (bar.IconSettings.ShowIcon && (Window.TitleBar.OrNull()?.IconImage).OrNull() is { } icon) icon.Sprite = bar.IconSettings.Icon;
        UpdateWindowDimensions();
    }

    /// <summary>The window comes where the content's file says, and the content fills it.</summary>
    public void UpdateWindowDimensions()
    {
        if (!template.Exists()) return;
        template.Get<Rect>()!.CopyTo(Window!.RectTransform);
        RectTransform.FullStretch();
    }
}
