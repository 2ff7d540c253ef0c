namespace Runtime.Ui;

/// <summary>A switch: shows one of its two objects.</summary>
public class Toggle : Selectable, IPointerClick, ISubmit
{
    [Setting] bool isOn;
    [Setting] SceneObject? on, off;

    /// <summary>Gets the new value.</summary>
    public Listeners OnChanged = new();

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            ShowValue();
            OnChanged.Raise(value);
        }
    }

    public void OnPointerClick(PointerEvent? pointer) => Flip();
    public void OnSubmit(UiEvent? data) => Flip();

    void Flip()
    {
        if (IsUsable) IsOn = !isOn;
    }

    void ShowValue()
    {
        if (on.Exists()) on.IsActive = isOn;
        if (off.Exists()) off.IsActive = !isOn;
    }

    protected internal override void OnCreate() => ShowValue();
}
