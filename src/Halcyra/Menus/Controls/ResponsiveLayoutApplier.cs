using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Where a content stands on a wide and on an upright screen.</summary>
public sealed class LayoutRoots
{
    public Rect? Landscape, Portrait;
}

/// <summary>Turns a menu with the screen: the same objects get another place, so that nothing typed or chosen is lost.</summary>
public sealed class ResponsiveLayoutApplier : Component
{
    /// <summary>The content moves into the place, or only takes over its layout.</summary>
    public enum ResponsiveLayoutMode { ReparentContent, ConfigureContent }

    public Rect? ContentRoot;
    public LayoutRoots Layouts = new();
    public ResponsiveLayoutMode LayoutMode;

    protected override void OnCreate()
    {
        var invalidator = Object.Add<UiInvalidator>();
        invalidator.InvalidationTriggers = UiInvalidationTriggers.ScreenOrientationChanged;
        invalidator.OnRebuildLayout += RebuildLayout;
    }

    public void RebuildLayout()
    {
        var content = ContentRoot.OrNull() ?? Get<Rect>()!;
        var (shown, hidden) = UiManager.IsUpright ? (Layouts.Portrait, Layouts.Landscape) : (Layouts.Landscape, Layouts.Portrait);
        if (hidden.Exists()) hidden.Object.IsActive = false;
        if (!shown.Exists()) return;
        shown.Object.IsActive = true;
        if (LayoutMode == ResponsiveLayoutMode.ConfigureContent)
        {
            new RectTransformSettings(shown).Apply(content);
            return;
        }
        content.Transform.SetParent(shown.Transform);
        content.FullStretch();
    }
}
