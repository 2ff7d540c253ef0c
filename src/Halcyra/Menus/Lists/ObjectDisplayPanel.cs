/*
 * Holds one item for a row of a list, draws it, and wears the marks of selection. Assigning an
 * item stores it, draws it through UpdateUi and then tells the listeners. Select and Deselect only
 * ask Display, which owns the selection; OnSelected and OnDeselected then put the highlight copy
 * and the scale routine on the row or take them off. Clicks and submits raise OnClicked and select
 * nothing by themselves.
 */
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>One row of a list: it shows its <see cref="Item"/> in <see cref="UpdateUi"/>.</summary>
[FindsParts]
public abstract class ObjectDisplayPanel<TItem, TPanel, TDisplay> : Component, ISelectable<TPanel>, IPoolableComponent<TPanel>, IPointerClick, ISubmit
    where TItem : notnull
    where TPanel : ObjectDisplayPanel<TItem, TPanel, TDisplay>
    where TDisplay : ObjectDisplay<TItem, TPanel, TDisplay>
{
    Routine? selectionRoutine;
    SceneObject? selectionHighlight;
    /// <summary>
    /// For a value type the question mark adds no null, so an empty row then holds the default,
    /// such as 0 for int.
    /// </summary>
    TItem? item;
    TDisplay? display;
    bool hasInitialized;

    /// <summary>Gets the new item, the one before, and the panel.</summary>
    public event Action<TItem?, TItem?, TPanel>? OnItemChanged;

    /// <summary>It is gone, or free for another list.</summary>
    public event Action<TPanel>? OnDisposed;

    public event Action<TPanel>? OnClicked;

    public Rect RectTransform => Get<Rect>()!;
    public PoolHandle<TPanel>? PoolHandle { get; set; }
    public bool IsPooled => PoolHandle is not null;
    public bool IsSelected => Display.Exists() && Display.SelectedPanel == this;

    /// <summary>None while the panel shows nothing.</summary>
    public TItem? Item { get => item; set => SetItem(value); }

    /// <summary>The list that it is in.</summary>
    public TDisplay? Display
    {
        get => display;
        set
        {
            display = value;
            OnDisplayChanged();
        }
    }

    TPanel This => (TPanel)this;

    public void Initialize()
    {
        if (hasInitialized) return;
        // Set before the hook runs, so that a call from within InitializeInternal ends at once.
        hasInitialized = true;
        InitializeInternal();
    }

    /// <summary>Once, before its first item.</summary>
    protected virtual void InitializeInternal() { }

    /// <summary>Draws the item. Runs whenever one is assigned.</summary>
    protected virtual void UpdateUi() { }

    /// <summary>
    /// Equal items aren't filtered out: assigning the same one again draws and notifies again.
    /// </summary>
    public void SetItem(TItem? newItem, bool skipUiUpdate = false)
    {
        var former = item;
        item = newItem;
        if (!skipUiUpdate) Draw();
        OnItemChangedInternal(former, newItem);
    }

    void Draw()
    {
        // A failing row is only logged, so the change event still follows and the caller can go on
        // with other rows.
        try { UpdateUi(); }
        catch (Exception exception) { HcDebug.LogError($"Encountered an exception whilst updating display panel {Name}: {exception}", this); }
    }

    /// <summary>
    /// The hook takes the former item first, the event the new one; swapped arguments would still
    /// compile.
    /// </summary>
    protected virtual void OnItemChangedInternal(TItem? former, TItem? newItem) => OnItemChanged.InvokeEach(newItem, former, This);
    protected virtual void OnDisplayChanged() { }

    public virtual void Select() => Display.OrNull()?.SelectPanel(This);

    public virtual void Deselect()
    {
        // Without this check, a row that isn't selected would clear the selection of another.
        if (IsSelected) Display!.DeselectPanel();
    }

    public virtual void OnSelected()
    {
        // A second call would otherwise overwrite the reference to the first highlight and leave
        // its copy behind.
        RemoveSelectionVisuals();
        ApplySelectionVisuals();
    }

    public virtual void OnDeselected() => RemoveSelectionVisuals();

    protected virtual void ApplySelectionVisuals()
    {
        if (Display.OrNull()?.SelectionSettings is not { } settings) return;
        if (Object.IsActiveInTree && settings.SelectionAnimation.OrNull() is { } animation) RoutineTools.StartRoutine(Play(animation), this, ref selectionRoutine);
        if (!settings.SelectionHighlight.Exists()) return;
        selectionHighlight = SceneObject.Instantiate(settings.SelectionHighlight, Transform);
        selectionHighlight.IsActive = true;
        if (settings.HighlightPlacement == SelectionHighlightPlacement.Behind) selectionHighlight.Transform.SiblingIndex = 0;
    }

    protected virtual void RemoveSelectionVisuals()
    {
        // Must come before the routine is stopped: cut short, Play can't restore the scale itself.
        if (selectionRoutine is { IsDone: false }) Transform.LocalScale = Vector3.One;
        RoutineTools.StopRoutine(ref selectionRoutine);
        selectionHighlight.OrNull()?.Destroy();
        selectionHighlight = null;
    }

    IEnumerator<Wait> Play(PanelSelectionAnimation animation)
    {
        for (float time = 0; time < animation.Duration; time += Clock.UnscaledDelta)
        {
            // With a peak of 0.9 and a curve value of 0.5 the scale is 1 + (0.9 - 1) * 0.5 = 0.95.
            // A Duration of 0 never gets here, so nothing is divided by zero.
            Transform.LocalScale = Vector3.One + (animation.PeakScale - Vector3.One) * animation.Curve[time / animation.Duration];
            yield return Wait.Frame;
        }
        Transform.LocalScale = Vector3.One;
    }

    public virtual void OnPointerClick(PointerEvent? pointer) => OnClicked.InvokeEach(This);
    public virtual void OnSubmit(UiEvent? data) => OnClicked.InvokeEach(This);

    public virtual void OnEnablePooled() { }
    public virtual void OnDisablePooled() => OnDisposed.InvokeEach(This);

    protected override void OnRemoved()
    {
        if (HalcyraCore.IsShuttingDown) return;
        // Listeners get the former item a last time, but nothing is drawn on a row that is going
        // away.
        SetItem(default, skipUiUpdate: true);
        OnDisposed.InvokeEach(This);
    }
}
