/*
 * Keeps a copy of a variable's value beside the variable. While listening, the copy follows each
 * change that the variable announces; otherwise only ReadValueFromConVar renews it. Value and
 * SetValue work on the variable itself and leave the copy to the listener.
 */
namespace Halcyra.Core;

/// <summary>A field for values of one type.</summary>
public abstract class DynamicConVarField<TValue, TConVar> : ConVarField where TConVar : DynamicConVar<TValue>
{
    TValue value;

    protected DynamicConVarField(TConVar variable)
    {
        ConVar = variable;
        value = variable.Value;
    }

    public TConVar ConVar { get; }
    public bool IsListening { get; private set; }

    /// <summary>The variable's value, not the copy.</summary>
    public TValue Value { get => ConVar.Value; set => SetValue(value); }

    /// <summary>Changes the variable without a word to its listeners, and so not the copy.</summary>
    public void SetValue(TValue newValue) => ConVar.SetValue(newValue, fireChangeEvent: false);

    public override void StartListening()
    {
        // A second subscription would need a second StopListening to end it.
        if (IsListening) return;
        IsListening = true;
        // Writes before subscribing and without a change event: the copy wins over what the
        // variable held, and its other listeners hear nothing.
        SetValue(value);
        ConVar.OnValueChanged += OnConVarValueChanged;
    }

    public override void StopListening()
    {
        IsListening = false;
        // Does nothing if the field was not listening. The copy keeps its last value, which the
        // next StartListening writes back.
        ConVar.OnValueChanged -= OnConVarValueChanged;
    }

    /// <summary>
    /// Unlike StartListening, this announces the change to the variable's listeners.
    /// </summary>
    public override void PushValueToConVar() => ConVar.Value = value;

    public override void ReadValueFromConVar() => value = ConVar.Value;

    /// <summary>
    /// Shows the copy, which may differ from Value.
    /// </summary>
    public override string ToString() => $"{value}";

    void OnConVarValueChanged(TValue oldValue, TValue newValue) => value = newValue;
}

public sealed class BoolConVarField(BoolConVar variable) : DynamicConVarField<bool, BoolConVar>(variable);
public sealed class IntConVarField(IntConVar variable) : DynamicConVarField<int, IntConVar>(variable);
public sealed class UIntConVarField(UIntConVar variable) : DynamicConVarField<uint, UIntConVar>(variable);
public sealed class FloatConVarField(FloatConVar variable) : DynamicConVarField<float, FloatConVar>(variable);
public sealed class StringConVarField(StringConVar variable) : DynamicConVarField<string, StringConVar>(variable);
