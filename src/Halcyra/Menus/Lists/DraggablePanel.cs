using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A panel that the player moves from slot to slot. It glides instead of jumping.</summary>
public abstract class DraggablePanel<TItem, TPanel, TSlot, TDisplay>
    : ObjectDisplayPanel<TItem, TPanel, TDisplay>, IPointerDown, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
    where TItem : notnull
    where TPanel : DraggablePanel<TItem, TPanel, TSlot, TDisplay>
    where TSlot : DraggablePanelSlot<TItem, TPanel, TSlot, TDisplay>
    where TDisplay : DragAndDropDisplay<TItem, TPanel, TSlot, TDisplay>
{
    /// <summary>In units of the canvas.</summary>
    const float SmallestWay = 0.5f;

    /// <summary>How far a panel is lifted off its slot, as a part of its height.</summary>
    const float Lift = 0.25f;

    /// <summary>What the pointer meets; while it is dragged, the pointer meets what lies below.</summary>
    public Image? RaycastImage;

    TSlot? slot;
    Vector3 targetPosition;
    ScrollView? scrolled;
    bool isDocked, isMoving, isBeingDragged;

    public event Action<TPanel>? OnDragStarted;
    public event Action<TPanel>? OnDragEnded;

    /// <summary>The one that the player has picked up by key.</summary>
    internal static TPanel? Carried { get; private set; }

    public TSlot? Slot
    {
        get => slot;
        set
        {
            if (slot == value) return;
            var former = slot;
            slot = value;
            OnSlotChangedInternal(value, former);
        }
    }

    /// <summary>A part of its slot, also while it still glides there.</summary>
    public bool IsDocked
    {
        get => isDocked;
        set
        {
            if (isDocked == value) return;
            isDocked = value;
            if (value) OnDocked();
            else OnUndocked();
        }
    }

    public bool IsMoving
    {
        get => isMoving;
        private set
        {
            if (isMoving == value) return;
            isMoving = value;
            if (value) OnMovementStarted();
            else OnMovementEnded();
        }
    }

    protected virtual void OnSlotChangedInternal(TSlot? newSlot, TSlot? former) { }
    protected virtual void OnDocked() { }
    protected virtual void OnUndocked() { }
    protected virtual void OnMovementStarted() { }
    protected virtual void OnMovementEnded() => Transform.Position = targetPosition;

    protected override void InitializeInternal()
    {
        base.InitializeInternal();
        Object.GetOrAdd<LayoutElement>().IgnoresLayout = true;
    }

    public override void Select()
    {
        if (Slot.Exists()) base.Select();
    }

    public override void Deselect()
    {
        if (Slot.Exists()) base.Deselect();
    }

    /// <summary>It becomes as large as its slot, but stays where it is for now.</summary>
    internal void MoveInto(Transform place)
    {
        var from = Transform.Position;
        Transform.SetParent(place);
        RectTransform.Fill();
        Transform.Position = from;
    }

    internal void MoveOut(Rect overlays)
    {
        var (from, size) = (Transform.Position, RectTransform.Size);
        Transform.SetParent(overlays.Transform, keepWorld: true);
        RectTransform.AnchorMin = RectTransform.AnchorMax = RectTransform.Pivot = new(0.5f);
        RectTransform.Size = size;
        Transform.Position = from;
    }

    protected override void Tick()
    {
        if (Carried == this) targetPosition = PlaceAboveFocus();
        else if (IsDocked) targetPosition = slot!.Transform.ToWorld(new(slot.RectTransform.Area.Middle, 0));
        IsMoving = Vector3.Distance(Transform.Position, targetPosition) >= SmallestWay * Transform.WorldScale.X;
        float speed = slot.OrNull()?.Owner.PanelTrackSpeed ?? float.PositiveInfinity;
        if (IsMoving) Transform.Position = Vector3.Lerp(Transform.Position, targetPosition, Math.Min(speed * Clock.UnscaledDelta, 1));
    }

    Vector3 PlaceAboveFocus() => EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<Rect>().OrNull() is { } focus
        ? focus.Transform.ToWorld(new(focus.Area.Middle + new Vector2(0, Lift * RectTransform.Height), 0))
        : targetPosition;

    // ---- By key

    internal void PickUp()
    {
        if (TryStart(null)) Carried = (TPanel)this;
    }

    internal void SetDown()
    {
        Carried = null;
        End();
    }

    // ---- By pointer

    /// <summary>The press is its own, not that of the slot around it.</summary>
    public void OnPointerDown(PointerEvent? pointer) { }

    public void OnPotentialDrag(PointerEvent? pointer) => Display.OrNull()?.ScrollRect.OrNull()?.OnPotentialDrag(pointer);

    public virtual void OnBeginDrag(PointerEvent? pointer)
    {
        Carried.OrNull()?.SetDown();
        if (pointer is not null) pointer.MayClick = false; // It clicks now, not when it is let go.
        if (TryStart(pointer))
        {
            Follow(pointer);
            return;
        }
        scrolled = Display.OrNull()?.ScrollRect;
        scrolled.OrNull()?.OnBeginDrag(pointer);
    }

    public virtual void OnDrag(PointerEvent? pointer)
    {
        if (isBeingDragged) Follow(pointer);
        else scrolled.OrNull()?.OnDrag(pointer);
    }

    public virtual void OnEndDrag(PointerEvent? pointer)
    {
        End();
        scrolled.OrNull()?.OnEndDrag(pointer);
        scrolled = null;
    }

    bool TryStart(PointerEvent? pointer)
    {
        if (slot.Exists() && !slot.Owner.CanMovePanel((TPanel)this)) return false;
        isBeingDragged = true;
        SetRaycastTargetActive(false);
        OnPointerClick(pointer);
        OnDragStarted.InvokeEach((TPanel)this);
        return true;
    }

    void End()
    {
        if (!isBeingDragged) return;
        isBeingDragged = false;
        SetRaycastTargetActive(true);
        OnDragEnded.InvokeEach((TPanel)this);
    }

    /// <summary>Hidden, it can't be let go any more.</summary>
    protected override void OnDeactivated()
    {
        if (Carried == this) Carried = null;
        End();
        scrolled = null;
    }

    void SetRaycastTargetActive(bool isActive)
    {
        if (RaycastImage.Exists()) RaycastImage.TakesHits = isActive;
    }

    void Follow(PointerEvent? pointer)
    {
        var overlays = UiManager.Instance.UiRoot.Root;
        if (pointer is not null && overlays.FromScreen(pointer.Position, out var point)) targetPosition = overlays.Transform.ToWorld(new(point, 0));
    }
}
