/*
 * Takes each change of a console variable along one path. Text goes through TryParse to Value, and
 * from there to SetValue, which verifies, stores, raises OnDirty and then tells the listeners. The
 * default does not take this path, so it is neither verified nor announced.
 */
namespace Halcyra.Core;

/// <summary>A console variable with a typed value.</summary>
public abstract class DynamicConVar<T>(string name, T defaultValue, string help, ConFlags flags,
    DynamicConVar<T>.ValueChangedHandler? onChanged, DynamicConVar<T>.VerifyValueHandler? verify) : ConVar(name, help, flags)
{
    public delegate void ValueChangedHandler(T oldValue, T newValue);

    /// <summary>Returns the value to store.</summary>
    public delegate T VerifyValueHandler(T newValue, T oldValue);

    /// <summary>
    /// Initialisers run before the base constructor registers the variable, so it has its value
    /// once it can be found.
    /// </summary>
    T value = defaultValue;

    public event ValueChangedHandler? OnValueChanged = onChanged;

    public VerifyValueHandler? VerifyValueCallback { get; set; } = verify;
    public T DefaultValue { get; } = defaultValue;

    public T Value
    {
        get => value;
        set => SetValue(value, fireChangeEvent: true);
    }

    public void SetValue(T newValue, bool fireChangeEvent)
    {
        // Compares the value as it was before verification. If a handler caps at 10 and 10 is
        // stored, setting 15 passes here, stores 10 again and still reports a change from 10 to
        // 10.
        if (EqualityComparer<T>.Default.Equals(newValue, value)) return;
        var old = value;
        value = VerifyValueCallback is null ? newValue : VerifyValueCallback(newValue, old);
        // Happens for silent changes too, so an archived setting is still noticed.
        SetDirty();
        if (fireChangeEvent) FireChangedEvent(old, value);
    }

    public void FireChangedEvent(T oldValue, T newValue) => OnValueChanged?.Invoke(oldValue, newValue);

    /// <summary>Takes the place of all that verified values so far.</summary>
    public void SetValueVerificationHandler(VerifyValueHandler handler) => VerifyValueCallback = handler;

    public override void SetValue(string text)
    {
        if (TryParse(text, out var parsed)) Value = parsed;
    }

    public override void Revert() => Value = DefaultValue;

    protected abstract bool TryParse(string text, out T parsed);
}
