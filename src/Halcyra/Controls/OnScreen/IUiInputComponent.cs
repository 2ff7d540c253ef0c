namespace Halcyra.Controls;

/// <summary>A control on the screen that maps and bindings know by its name.</summary>
public interface IUiInputComponent : IEntity
{
    bool IsDown { get; }

    /// <summary>A press began, or ended, since the frame before.</summary>
    bool IsDownFrame { get; }
    bool IsUpFrame { get; }

    /// <summary>Once a frame, before anybody asks.</summary>
    void UpdateInput();

    string GetName();

    /// <summary>-1 to 1, of a button 0 or 1.</summary>
    float GetValue();
}
