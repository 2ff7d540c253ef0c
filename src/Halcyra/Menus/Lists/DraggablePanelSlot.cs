using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A place for one panel. With keys and gamepads the player moves among the slots, picks up a panel and sets it down.</summary>
[FindsParts]
public abstract class DraggablePanelSlot<TItem, TPanel, TSlot, TDisplay> : Selectable, IDrop, ISubmit, IGoBack
    where TItem : notnull
    where TPanel : DraggablePanel<TItem, TPanel, TSlot, TDisplay>
    where TSlot : DraggablePanelSlot<TItem, TPanel, TSlot, TDisplay>
    where TDisplay : DragAndDropDisplay<TItem, TPanel, TSlot, TDisplay>
{
    public Rect? BackgroundRoot;

    /// <summary>Its panel stays, and no other one comes.</summary>
    public bool IsLocked;

    /// <summary>Its panel can be selected.</summary>
    public bool IsSelectable = true;

    TPanel? panel;

    public event Action<TPanel, TSlot>? OnPanelAdded;
    public event Action<TPanel, TSlot>? OnPanelRemoved;

    public Rect RectTransform => Get<Rect>()!;
    public TDisplay Owner { get; set; } = null!;

    /// <summary>Setting it takes the panel out of its slot; the one that was here goes there.</summary>
    public TPanel? Panel { get => panel.OrNull(); set => SetPanel(value); }

    public void SetPanel(TPanel? newPanel)
    {
        var former = Panel;
        if (newPanel == former) return;
        var origin = newPanel.OrNull()?.Slot;
        if (former.Exists() && newPanel.Exists() && !origin.Exists())
        {
            Log.Error("Tried to assign a panel to a slot but the panel has no origin slot.", this);
            return;
        }
        var other = origin.OrNull()?.Owner;
        Owner.BeginPanelExchange(newPanel, other);
        other.OrNull()?.BeginPanelExchange(former, Owner);
        if (newPanel.Exists())
        {
            SetPanelImmediate(null);
            origin.OrNull()?.SetPanelImmediate(former);
        }
        SetPanelImmediate(newPanel);
        Owner.EndPanelExchange();
        other.OrNull()?.EndPanelExchange();
    }

    void SetPanelImmediate(TPanel? newPanel)
    {
        if (Panel.OrNull() is { } former)
        {
            UndockPanel();
            (panel, former.Slot) = (null, null);
            OnPanelRemovedInternal(former);
        }
        panel = newPanel;
        if (!newPanel.Exists()) return;
        newPanel.Slot = (TSlot)this;
        DockPanel();
        OnPanelAddedInternal(newPanel);
    }

    protected virtual void OnPanelAddedInternal(TPanel added) => OnPanelAdded.InvokeEach(added, (TSlot)this);
    protected virtual void OnPanelRemovedInternal(TPanel removed) => OnPanelRemoved.InvokeEach(removed, (TSlot)this);

    /// <summary>From now on the panel is a part of the slot, and glides into it.</summary>
    public virtual void DockPanel()
    {
        if (panel.OrNull() is not { IsDocked: false } docked) return;
        docked.MoveInto(Transform);
        SetBackgroundVisibility(false);
        docked.IsDocked = true;
    }

    /// <summary>The panel lies above all menus, as large as it is.</summary>
    public void UndockPanel()
    {
        if (panel.OrNull() is not { IsDocked: true } leaving) return;
        leaving.MoveOut(UiManager.Instance.UiRoot.Root);
        SetBackgroundVisibility(true);
        leaving.IsDocked = false;
    }

    void SetBackgroundVisibility(bool isVisible)
    {
        if (BackgroundRoot.Exists()) BackgroundRoot.Object.IsActive = isVisible || !Owner.HideSlotBackgrounds;
    }

    public void OnDrop(PointerEvent? pointer)
    {
        if (pointer?.Dragged.OrNull()?.Get<TPanel>().OrNull() is { } dropped) TryTake(dropped);
    }

    /// <summary>Nothing happens unless everybody agrees.</summary>
    void TryTake(TPanel dropped)
    {
        if (IsLocked || Owner.LockPanels || !Owner.CanAcceptPanel(dropped)) return;
        if ((dropped.Slot.OrNull()?.Owner).OrNull() is { } other && (!other.CanReleasePanel(dropped) || Panel.Exists() && !other.CanAcceptPanel(Panel))) return;
        SetPanel(dropped);
    }

    public void OnSubmit(UiEvent? data)
    {
        if (DraggablePanel<TItem, TPanel, TSlot, TDisplay>.Carried.OrNull() is not { } carried)
        {
            Panel.OrNull()?.PickUp();
            return;
        }
        TryTake(carried);
        carried.SetDown();
    }

    public bool OnGoBack()
    {
        if (DraggablePanel<TItem, TPanel, TSlot, TDisplay>.Carried.OrNull() is not { } carried) return false;
        carried.SetDown();
        return true;
    }
}
