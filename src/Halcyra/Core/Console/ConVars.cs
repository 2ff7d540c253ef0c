/*
 * Gives console variables of five value types their text forms. In each class GetString writes the
 * value for printing and for config lines, and TryParse reads such text back when
 * DynamicConVar.SetValue gets it. Where TryParse returns false, the old value stays and whatever
 * stands in its out parameter is ignored. Numbers use the invariant culture on both ways, so a
 * config reads the same under every system language.
 */
using System.Globalization;

namespace Halcyra.Core;

/// <summary>On is written 1; every other text means off.</summary>
public sealed class BoolConVar(string name, bool defaultValue, string help = "", ConFlags flags = ConFlags.None,
    DynamicConVar<bool>.ValueChangedHandler? onChanged = null, DynamicConVar<bool>.VerifyValueHandler? verify = null)
    : DynamicConVar<bool>(name, defaultValue, help, flags, onChanged, verify)
{
    /// <summary>
    /// Lets the variable itself stand as a condition, read anew at each use.
    /// </summary>
    public static implicit operator bool(BoolConVar variable) => variable.Value;

    public override string GetString() => Value ? "1" : "0";

    /// <summary>
    /// Never refuses a text, so a typing error switches the variable off instead of leaving it
    /// alone: "true", "on" and "01" all store false.
    /// </summary>
    protected override bool TryParse(string text, out bool parsed)
    {
        parsed = text == "1";
        return true;
    }
}

public sealed class IntConVar(string name, int defaultValue, string help = "", ConFlags flags = ConFlags.None,
    DynamicConVar<int>.ValueChangedHandler? onChanged = null, DynamicConVar<int>.VerifyValueHandler? verify = null)
    : DynamicConVar<int>(name, defaultValue, help, flags, onChanged, verify)
{
    public override string GetString() => Value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Blanks around the number and a leading sign are accepted; "3.5", "1,000" and numbers beyond
    /// the range of int are refused.
    /// </summary>
    protected override bool TryParse(string text, out int parsed) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out parsed);
}

public sealed class UIntConVar(string name, uint defaultValue, string help = "", ConFlags flags = ConFlags.None,
    DynamicConVar<uint>.ValueChangedHandler? onChanged = null, DynamicConVar<uint>.VerifyValueHandler? verify = null)
    : DynamicConVar<uint>(name, defaultValue, help, flags, onChanged, verify)
{
    public override string GetString() => Value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Refuses negative numbers such as "-1" instead of wrapping them round.
    /// </summary>
    protected override bool TryParse(string text, out uint parsed) =>
        uint.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out parsed);
}

public sealed class FloatConVar(string name, float defaultValue, string help = "", ConFlags flags = ConFlags.None,
    DynamicConVar<float>.ValueChangedHandler? onChanged = null, DynamicConVar<float>.VerifyValueHandler? verify = null)
    : DynamicConVar<float>(name, defaultValue, help, flags, onChanged, verify)
{
    /// <summary>
    /// Writes at most seven significant digits with a decimal point: a third becomes 0.3333333.
    /// </summary>
    public override string GetString() => Value.ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>
    /// Exponents such as "1e3" are accepted. The parser also takes "NaN" and "Infinity", so the
    /// finite check is what keeps them out of the variable.
    /// </summary>
    protected override bool TryParse(string text, out float parsed) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out parsed) && float.IsFinite(parsed);
}

public sealed class StringConVar(string name, string defaultValue, string help = "", ConFlags flags = ConFlags.None,
    DynamicConVar<string>.ValueChangedHandler? onChanged = null, DynamicConVar<string>.VerifyValueHandler? verify = null)
    : DynamicConVar<string>(name, defaultValue, help, flags, onChanged, verify)
{
    public override string GetString() => Value;

    protected override bool TryParse(string text, out string parsed)
    {
        // Every text is a value, the empty one included.
        parsed = text;
        return true;
    }
}
