using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>What can show that the pointer is on it.</summary>
public interface IHighlightable
{
    void SetHighlighted(bool highlighted);
}

public sealed class RadialMenuPulsateSettings
{
    public bool Enable = true;
    public Vector3 PeakScale = new(0.85f);
    public float Duration = 0.15f;
}

/// <summary>A button with a ring of choices about it: press, draw towards one and let go, or tap it and then one of them.</summary>
[FindsParts]
public abstract class RadialMenuPanel<TPanel> : Component, IBeginDrag, IDrag, IEndDrag, IPointerDown, IPointerClick
    where TPanel : Component, IHighlightable, IPointerClick
{
    const float ShortestOpening = 0.2f;

    public Image ButtonImage = null!;
    public RadialLayoutGroup RadialPanel = null!;

    /// <summary>Keeps the pointer off everything else while the ring is open.</summary>
    public SceneObject InputBlocker = null!;
    public CanvasGroup CanvasGroup = null!;
    public RadialMenuPulsateSettings PulsateSettings = new();

    readonly FloatLerper visibilityLerper = new(new(0.25f, TimeSpace.Unscaled));
    TPanel? highlightedPanel;
    Routine? pulse;
    double expandStartTime;
    bool isVisible, isDragging;

    public event Action<bool>? OnExpandChanged;

    public bool IsExpanded => RadialPanel.Expand;

    protected abstract IEnumerable<TPanel> GetPanels();

    /// <summary>One was chosen.</summary>
    protected virtual void OnPanelClicked(TPanel panel) { }

    protected override void OnCreate() => CanvasGroup.Alpha = 0;

    protected override void Tick()
    {
        if (visibilityLerper.Update(CanvasGroup.Alpha, isVisible ? 1 : 0, out float alpha)) CanvasGroup.Alpha = alpha;
        if (IsExpanded && UiManager.Instance.InputModule.OrNull() is { } pointer) UpdatePanelSelection(pointer.Position);
    }

    public void SetVisible(bool visible) => CanvasGroup.Interactable = isVisible = visible;

    public void SetExpanded(bool shouldExpand)
    {
        if (IsExpanded == shouldExpand) return;
        RadialPanel.Expand = shouldExpand;
        if (PulsateSettings.Enable)
            RoutineTools.StartRoutine(UiEffects.Pulsate(PulsateSettings.Duration, 1, PulsateSettings.PeakScale, scale => ButtonImage.Transform.LocalScale = scale), this, ref pulse);
        InputBlocker.IsActive = shouldExpand;
        if (shouldExpand) expandStartTime = Clock.UnscaledTime;
        else highlightedPanel.OrNull()?.OnPointerClick(null);
        if (!shouldExpand)
        {
            highlightedPanel = null;
            foreach (var panel in GetPanels()) panel.SetHighlighted(false);
        }
        OnExpandChanged.InvokeEach(shouldExpand);
    }

    /// <summary>For the panels of a menu, when they are clicked.</summary>
    protected void ClickPanel(TPanel panel)
    {
        highlightedPanel = null;
        SetExpanded(false);
        OnPanelClicked(panel);
    }

    /// <summary>Chooses the panel that lies in the direction of the pointer; beyond the ring only while it is dragged.</summary>
    void UpdatePanelSelection(Vector2 screenPosition)
    {
        var ring = RadialPanel.RectTransform;
        if (!ring.FromScreen(screenPosition, out var point)) return;
        float distance = point.Length();
        var (button, extents) = (ButtonImage.Rect.Size, ring.GetMaxExtents());
        if (distance < Math.Max(button.X, button.Y) || distance > Math.Max(extents.X, extents.Y) && !isDragging) SetHighlightedPanel(null);
        else if (RadialPanel.Panels.Count > 0)
        {
            var nearest = RadialPanel.Panels.MaxBy(panel => Vector3.Dot(panel.Direction, new(point, 0)));
            if (nearest.Transform.Get<TPanel>().OrNull() is { } panel) SetHighlightedPanel(panel);
        }
    }

    void SetHighlightedPanel(TPanel? panel)
    {
        if (panel == highlightedPanel) return;
        highlightedPanel.OrNull()?.SetHighlighted(false);
        highlightedPanel = panel;
        panel.OrNull()?.SetHighlighted(true);
    }

    public void OnPointerDown(PointerEvent? pointer) => SetExpanded(true);

    /// <summary>The tap that has just opened it doesn't close it.</summary>
    public void OnPointerClick(PointerEvent? pointer)
    {
        if (Clock.UnscaledTime - expandStartTime >= ShortestOpening) SetExpanded(false);
    }

    public void OnBeginDrag(PointerEvent? pointer)
    {
        isDragging = true;
        SetExpanded(true);
    }

    public void OnDrag(PointerEvent? pointer) { }

    public void OnEndDrag(PointerEvent? pointer)
    {
        SetExpanded(false);
        isDragging = false;
    }
}
