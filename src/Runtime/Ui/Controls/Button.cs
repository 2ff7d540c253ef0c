namespace Runtime.Ui;

/// <summary>Calls its listeners when it is clicked. A layout group makes it as large as what is on its face.</summary>
public class Button : Selectable, IPointerClick, ISubmit, ISized
{
    public Listeners OnClick = new();

    /// <summary>As if the player had clicked it: nothing happens while it can't be used.</summary>
    public void Press()
    {
        if (IsUsable && IsRunning) OnClick.Raise();
    }

    (float Least, float Preferred) ISized.SizeAlong(int axis) =>
        Face.Exists() && Face.Object != Object ? UiLayout.ContentSize(Face.Rect, axis) : default;

    public virtual void OnPointerClick(PointerEvent? pointer) => Press();
    public virtual void OnSubmit(UiEvent? data) => Press();
}
