using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// A piece of what is seen while driving: <c>HudManager.Instance.ActivateHudPart&lt;HealthHudPart&gt;()</c>. Its file lies in the
/// folder "UI/Hud" and is called like the class.
/// </summary>
[FindsParts]
public abstract class HudPart : Component
{
    /// <summary>Those below it that become larger with the player's setting.</summary>
    public Rect[] ScalableComponents = [];

    bool hasClosed, isBeingDestroyed;

    public Rect RectTransform => Get<Rect>()!;
    public UiRoot UiRoot { get; internal set; } = null!;

    protected override void OnCreate()
    {
        HudManager.OnHudScaleChanged += SetScale;
        SetScale(HudManager.Instance.HudScale);
    }

    protected virtual void SetScale(float newScale)
    {
        foreach (var part in ScalableComponents) part.Transform.LocalScale = new(newScale);
    }

    public void Close()
    {
        if (hasClosed) return;
        hasClosed = true;
        if (!HalcyraCore.IsShuttingDown) HudManager.Instance.RemoveHudPart(this);
        if (!isBeingDestroyed) Object.Destroy();
    }

    protected override void OnRemoved()
    {
        isBeingDestroyed = true;
        HudManager.OnHudScaleChanged -= SetScale;
        if (!HalcyraCore.IsShuttingDown) Close();
    }
}
