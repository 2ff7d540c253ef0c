using System.Numerics;

namespace Runtime.Ui;

public enum ControlState { Normal, Hovered, Pressed, Disabled }

/// <summary>The tint of a control's face in each state. Files write what they change: "+18%" is lighter, "-16%" darker, "50%" half clear.</summary>
public sealed class Tints
{
    public Color Normal = Color.White, Hovered = Color.White, Pressed = Color.White, Disabled = Color.White;

    /// <summary>Seconds of unscaled time from one to the next.</summary>
    public float FadeTime = 0.1f;

    public Color this[ControlState state] => state switch
    {
        ControlState.Hovered => Hovered,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}

/// <summary>What changes with the state of the control that it belongs to.</summary>
interface IStateLook
{
    void Show(ControlState state);
}

/// <summary>A control that reacts to the pointer and can be selected.</summary>
public abstract class Selectable : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, ISelect, IDeselect
{
    [Setting] bool interactable = true;
    [Setting] Graphic? face;
    [Setting] Tints tints = new();
    [Setting] float pressDepth;
    [Setting] FocusRank focusRank;

    static readonly List<IStateLook> looks = [];
    bool isHovered, isPressed;
    float sunk;

    public bool Interactable { get => interactable; set => Change(ref interactable, value); }

    /// <summary>Interactable itself, and so are the canvas groups above as they are at this moment.</summary>
    public bool IsUsable
    {
        get
        {
            UiFrame.Gather();
            return interactable && IsAllowed;
        }
    }

    /// <summary>What the canvas groups above said when the controls were last gathered.</summary>
    internal bool IsAllowed { get; set; } = true;

    /// <summary>What the tints are laid over; it sinks when pressed.</summary>
    public Graphic? Face { get => face; set => face = value; }

    /// <summary>Writable; call <see cref="UpdateLook"/> to see a change at once.</summary>
    public Tints Tints { get => tints; set { tints = value; UpdateLook(); } }

    /// <summary>How much a menu wants it to have the focus when it opens.</summary>
    public FocusRank FocusRank { get => focusRank; set => focusRank = value; }

    public bool IsSelected => EventSystem.Current.OrNull()?.Selected == Object;

    public ControlState State => !interactable || !IsAllowed ? ControlState.Disabled
        : isPressed && isHovered ? ControlState.Pressed
        : isHovered ? ControlState.Hovered
        : ControlState.Normal;

    public void UpdateLook(bool atOnce = false)
    {
        if (IsCreated) OnLookUpdated(State, atOnce);
    }

    /// <summary>Runs whenever its look is brought up to date, also the first time.</summary>
    protected virtual void OnLookUpdated(ControlState state, bool atOnce)
    {
        face.OrNull()?.FadeTint(tints[state], atOnce ? 0 : tints.FadeTime);
        Sink(state == ControlState.Pressed ? pressDepth : 0);
        int start = looks.Count;
        Object.GetAll(looks);
        for (int i = start; i < looks.Count; i++)
            if (((Component)looks[i]).Object.GetInParents<Selectable>() == this) looks[i].Show(state);
        looks.RemoveRange(start, looks.Count - start);
    }

    void Sink(float depth)
    {
        if (depth == sunk || !face.Exists()) return;
        face.Rect.AnchoredPosition -= new Vector2(0, depth - sunk);
        sunk = depth;
    }

    void Change(ref bool field, bool value)
    {
        if (field == value) return;
        field = value;
        UpdateLook();
    }

    public virtual void OnPointerEnter(PointerEvent? pointer) => Change(ref isHovered, true);
    public virtual void OnPointerExit(PointerEvent? pointer) => Change(ref isHovered, false);
    public virtual void OnPointerDown(PointerEvent? pointer) => Change(ref isPressed, true);
    public virtual void OnPointerUp(PointerEvent? pointer) => Change(ref isPressed, false);
    public virtual void OnSelect(UiEvent? data) => UpdateLook();
    public virtual void OnDeselect(UiEvent? data) => UpdateLook();

    protected internal override void OnActivated() => UpdateLook(atOnce: true);

    protected internal override void OnDeactivated()
    {
        (isHovered, isPressed) = (false, false);
        UpdateLook(atOnce: true);
    }
}
