namespace Runtime.Ui;

/// <summary>Gives the graphic on its object other colours while the control that it belongs to is in some state.</summary>
public sealed class StateColors : Component, IStateLook
{
    public Color? Normal, Hovered, Pressed, Disabled;

    void IStateLook.Show(ControlState state)
    {
        if (Get<Graphic>().OrNull() is not { } graphic) return;
        graphic.StateColor = state switch
        {
            ControlState.Hovered => Hovered,
            ControlState.Pressed => Pressed,
            ControlState.Disabled => Disabled,
            _ => Normal,
        };
    }
}
