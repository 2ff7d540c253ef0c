namespace Halcyra.Core;

/// <summary>A copy of a console variable's value, which can follow the variable and be pushed into it.</summary>
public class ConVarField<T>(DynamicConVar<T> variable)
{
    T value = variable.Value;

    public DynamicConVar<T> ConVar => variable;
    public bool IsListening { get; private set; }

    /// <summary>The variable's value, not the copy.</summary>
    public T Value
    {
        get => variable.Value;
        set => variable.SetValue(value, fireChangeEvent: false);
    }

    /// <summary>Gives the variable the copy, and follows it from now on.</summary>
    public void StartListening()
    {
        if (IsListening) return;
        IsListening = true;
        Value = value;
        variable.OnValueChanged += Follow;
    }

    public void StopListening()
    {
        IsListening = false;
        variable.OnValueChanged -= Follow;
    }

    public void PushValueToConVar() => variable.Value = value;

    public void ReadValueFromConVar() => value = variable.Value;

    public override string ToString() => $"{value}";

    void Follow(T oldValue, T newValue) => value = newValue;
}
