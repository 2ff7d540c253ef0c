using System.Diagnostics.CodeAnalysis;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// A list with a slot for each panel. The player moves panels from slot to slot, also to other lists of the same kind, with
/// the pointer or by pressing the slots one after the other.
/// </summary>
public abstract class DragAndDropDisplay<TItem, TPanel, TSlot, TDisplay> : ObjectDisplay<TItem, TPanel, TDisplay>
    where TItem : notnull
    where TPanel : DraggablePanel<TItem, TPanel, TSlot, TDisplay>
    where TSlot : DraggablePanelSlot<TItem, TPanel, TSlot, TDisplay>
    where TDisplay : DragAndDropDisplay<TItem, TPanel, TSlot, TDisplay>
{
    /// <summary>Where the slots are put; by itself where the panels of a plain list would be.</summary>
    public Transform? SlotsRoot;
    public TSlot SlotTemplate = null!;

    /// <summary>The ground of a slot is seen only while it is empty.</summary>
    public bool HideSlotBackgrounds;

    /// <summary>How many slots it begins with.</summary>
    public int Capacity = 3;

    /// <summary>The part of the way to its slot, or to the pointer, that a panel would make in a second at its first pace.</summary>
    public float PanelTrackSpeed = 20;

    /// <summary>Nothing comes, goes or moves.</summary>
    public bool LockPanels;

    readonly List<TSlot> slots = [];
    TDisplay? exchangeOtherDisplay;

    public IReadOnlyList<TSlot> Slots => slots;
    public ScrollView? ScrollRect { get; private set; }

    /// <summary>A panel is just changing its slot.</summary>
    public bool IsExchangingPanels { get; private set; }

    /// <summary>The one that the player holds.</summary>
    public TPanel? FloatingPanel { get; private set; }
    public bool IsDragging => FloatingPanel.Exists();

    bool IsMovingPanel => exchangeOtherDisplay == this;

    protected override void InitializeInternal()
    {
        base.InitializeInternal();
        ScrollRect = Object.GetInParents<ScrollView>();
        if (!SlotTemplate.IsAsset()) SlotTemplate.Object.IsActive = false;
    }

    protected override void SetUpInternal()
    {
        base.SetUpInternal();
        CreateSlots();
    }

    // ---- Slots

    public TSlot AddSlot()
    {
        var slot = CreateSlot(SlotsRoot.OrNull() ?? PanelRoot!);
        slot.Object.IsActive = true;
        slot.Owner = (TDisplay)this;
        slot.OnPanelAdded += OnPanelAddedToSlot;
        slot.OnPanelRemoved += OnPanelRemovedFromSlot;
        slots.Add(slot);
        Capacity = Math.Max(Capacity, slots.Count);
        OnSlotAddedInternal(slot);
        return slot;
    }

    public void RemoveSlot(TSlot slot) => RemoveSlot(slots.IndexOf(slot));

    /// <summary>With the panel in it.</summary>
    public void RemoveSlot(int index)
    {
        if (index < 0 || index >= slots.Count) return;
        var slot = slots[index];
        if (slot.Panel.Exists()) DisposePanel(slot.Panel);
        slots.RemoveAt(index);
        OnSlotRemovedInternal(slot);
        slot.Object.Destroy();
    }

    public void RemoveSlots()
    {
        for (int i = slots.Count - 1; i >= 0; i--) RemoveSlot(i);
    }

    /// <summary>Begins with new ones.</summary>
    public void CreateSlots()
    {
        RemoveSlots();
        CreateSlotsInternal();
    }

    protected virtual void CreateSlotsInternal()
    {
        for (int i = Capacity; i > 0; i--) AddSlot();
    }

    protected virtual TSlot CreateSlot(Transform root) => SceneObject.Instantiate(SlotTemplate, root);

    /// <summary>A place for a new item.</summary>
    protected virtual TSlot? FindEmptySlot(TItem? item) => slots.Find(slot => !slot.Panel.Exists());

    protected virtual void OnSlotAddedInternal(TSlot slot) { }
    protected virtual void OnSlotRemovedInternal(TSlot slot) { }

    // ---- What the player may do

    /// <summary>A panel of another slot, or one that comes back for it.</summary>
    public virtual bool CanAcceptPanel(TPanel panel) => !LockPanels;

    /// <summary>To another slot.</summary>
    public virtual bool CanReleasePanel(TPanel panel) => panel.Slot.OrNull() is not { } slot || slot.Owner != this || !LockPanels && !slot.IsLocked;

    /// <summary>Out of its slot, for a start.</summary>
    public virtual bool CanMovePanel(TPanel panel) => panel.Slot.Exists() && !LockPanels && !panel.Slot.IsLocked;

    protected override bool CanSelectPanel(TPanel panel) => panel.Slot.OrNull() is { IsSelectable: true };

    // ---- Panels come and go

    public override void SetItems(IEnumerable<TItem> items)
    {
        EndDrag();
        base.SetItems(items);
    }

    protected override bool TryAddPanelInternal(TItem? item, Transform? root, [NotNullWhen(true)] out TPanel? panel)
    {
        panel = null;
        if (FindEmptySlot(item).OrNull() is not { } slot) return false;
        bool isFirst = Panels.Count == 0;
        if (!base.TryAddPanelInternal(item, slot.Transform, out panel)) return false;
        slot.Panel = panel;
        if (isFirst && SelectionSettings.AutoSelectFirstPanel) SelectPanel(panel);
        return true;
    }

    /// <summary>On its way to another list a panel keeps its item, and the selection if both lists share one.</summary>
    protected override void PreRemovePanel(TPanel panel)
    {
        bool isPassedOn = exchangeOtherDisplay.Exists();
        if (!isPassedOn)
        {
            base.PreRemovePanel(panel);
            if (panel.Slot.Exists()) panel.Slot.Panel = null;
            return;
        }
        if (panel == SelectedPanel && exchangeOtherDisplay!.SelectionController != SelectionController) DeselectPanel();
        if (panel.Item is { } item) Forget(item, panel);
    }

    protected override void OnPanelRemovedInternal(TPanel panel, TItem? item, bool wasSelected)
    {
        base.OnPanelRemovedInternal(panel, item, wasSelected);
        SelectionController.OnPanelRemoved(panel);
        if (panel == FloatingPanel) EndDrag();
    }

    void OnPanelAddedToSlot(TPanel panel, TSlot slot)
    {
        OnPanelAddedToSlotInternal(panel, slot);
        if (!IsMovingPanel) OnPanelAddedInternal(panel, slot);
    }

    void OnPanelRemovedFromSlot(TPanel panel, TSlot slot)
    {
        OnPanelRemovedFromSlotInternal(panel, slot);
        if (!IsMovingPanel) OnPanelRemovedInternal(panel, slot);
    }

    /// <summary>For every change of slot, also within the list.</summary>
    protected virtual void OnPanelAddedToSlotInternal(TPanel panel, TSlot slot) { }
    protected virtual void OnPanelRemovedFromSlotInternal(TPanel panel, TSlot slot) { }

    /// <summary>From outside.</summary>
    protected virtual void OnPanelAddedInternal(TPanel panel, TSlot slot)
    {
        if (panel.Display != this) AdoptPanel(panel);
    }

    protected virtual void OnPanelRemovedInternal(TPanel panel, TSlot slot)
    {
        if (panel != RemovingPanel) RemovePanel(panel);
    }

    // ---- Changing slots

    /// <summary>Until the end of the exchange the list knows whom it has to do with; this may be itself.</summary>
    internal void BeginPanelExchange(TPanel? receiving, TDisplay? other)
    {
        (IsExchangingPanels, exchangeOtherDisplay) = (true, other);
        if (receiving.Exists()) SelectionController.SwappingPanel = receiving;
    }

    internal void EndPanelExchange()
    {
        (IsExchangingPanels, exchangeOtherDisplay) = (false, null);
        SelectionController.SwappingPanel = null;
    }

    protected override void BindPanelEvents(TPanel panel)
    {
        base.BindPanelEvents(panel);
        panel.OnDragStarted += OnDragStarted;
        panel.OnDragEnded += OnDragEnded;
    }

    protected override void UnbindPanelEvents(TPanel panel)
    {
        base.UnbindPanelEvents(panel);
        panel.OnDragStarted -= OnDragStarted;
        panel.OnDragEnded -= OnDragEnded;
    }

    protected virtual void OnDragStarted(TPanel panel) => StartDrag(panel);
    void OnDragEnded(TPanel panel) => EndDrag();

    public void StartDrag(TPanel panel)
    {
        EndDrag();
        FloatingPanel = panel;
        panel.Slot.OrNull()?.UndockPanel();
    }

    /// <summary>What the player held goes to its slot.</summary>
    public void EndDrag()
    {
        var held = FloatingPanel;
        FloatingPanel = null;
        held.OrNull()?.Slot.OrNull()?.DockPanel();
    }

    /// <summary>What the player holds lies outside of the menu, and would stay when it goes.</summary>
    protected override void OnDeactivated() => EndDrag();
}
