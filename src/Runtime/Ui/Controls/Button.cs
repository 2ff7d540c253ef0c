namespace Runtime.Ui;

/// <summary>Calls its listeners when it is clicked.</summary>
public class Button : Selectable, IPointerClick, ISubmit
{
    public Listeners OnClick = new();

    /// <summary>As if the player had clicked it: nothing happens while it can't be used.</summary>
    public void Press()
    {
        if (IsUsable && IsRunning) OnClick.Raise();
    }

    public virtual void OnPointerClick(PointerEvent? pointer) => Press();
    public virtual void OnSubmit(UiEvent? data) => Press();
}
