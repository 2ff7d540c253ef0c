namespace Halcyra.Controls;

/// <summary>One of several values of a control, under a name of its own: a stick has two.</summary>
public sealed class UiSplitBehaviour(IUiInputComponent component, string name, Func<float> getValue) : IUiInputComponent
{
    public bool IsDown => component.IsDown;
    public bool IsDownFrame => component.IsDownFrame;
    public bool IsUpFrame => component.IsUpFrame;
    bool IEntity.IsDestroyed => !component.Exists();

    public string GetName() => name;
    public float GetValue() => getValue();

    /// <summary>The control does that itself, once for all its values.</summary>
    public void UpdateInput() { }
}
