using System.Text;
using Runtime.Networking;

namespace Halcyra.Controls;

/// <summary>What one player does, whatever the device: written each frame by the devices, read by the pawn through actions.</summary>
public sealed class ControllerInput
{
    public readonly InputAxis[] ButtonAxes = NewAxes(InputManager.MaxButtonCount);
    public readonly InputAxis[] AnalogAxes = NewAxes(InputManager.MaxAnalogAxisCount);

    /// <summary>Where actions are looked up without a category.</summary>
    public InputCategory? DefaultInputCategory = InputManager.Instance.OrNull()?.DefaultInputCategory;

    /// <summary>Once a frame, after all devices.</summary>
    public void LateTick()
    {
        foreach (var axis in ButtonAxes) axis.LateTick();
        foreach (var axis in AnalogAxes) axis.LateTick();
    }

    /// <summary>Lets go of everything.</summary>
    public void Reset()
    {
        foreach (var axis in ButtonAxes) axis.Value = 0;
        foreach (var axis in AnalogAxes) axis.Value = 0;
    }

    /// <summary>A bit for each button that is pressed, however far.</summary>
    public ushort GetButtons()
    {
        int mask = 0;
        for (int i = 0; i < ButtonAxes.Length; i++)
            if (ButtonAxes[i].Value > 0) mask |= 1 << i;
        return (ushort)mask;
    }

    public void SetButtons(ushort mask)
    {
        for (int i = 0; i < ButtonAxes.Length; i++) ButtonAxes[i].Value = mask >> i & 1;
    }

    /// <summary>As they were sent, one for each analog axis.</summary>
    public void SetAnalogAxes(ReadOnlySpan<sbyte> values)
    {
        for (int i = 0; i < values.Length; i++) AnalogAxes[i].Deserialize(values[i]);
    }

    /// <summary>Without it, axes stay where they were left.</summary>
    public void SetUseGravity(bool usesGravity)
    {
        foreach (var axis in ButtonAxes.Concat(AnalogAxes)) axis.Gravity = usesGravity ? InputAxis.DefaultGravity : 0;
    }

    public InputAxis? GetAxis(int analogAxis) => (uint)analogAxis < AnalogAxes.Length ? AnalogAxes[analogAxis] : null;
    public InputAxis? GetAxis(string actionId) => GetAxis(DefaultInputCategory, actionId);
    public InputAxis? GetAxis(InputCategory? category, string actionId) => category.OrNull()?.GetInputAxis(this, actionId);
    public InputAxis? GetAxis(InputCategory? category, Action? action) => InputCategory.GetInputAxis(this, action);

    public float GetAxisValue(string actionId) => GetAxis(actionId)?.Value ?? 0;
    public float GetAxisValue(InputCategory? category, string actionId) => GetAxis(category, actionId)?.Value ?? 0;
    public float GetAxisValue(InputCategory? category, Action? action) => GetAxis(category, action)?.Value ?? 0;

    public float GetAxisValue(Action? action)
    {
        if (DefaultInputCategory.Exists()) return GetAxisValue(DefaultInputCategory, action);
        HcDebug.LogWarning(InputManager.LogCategory, $"Could not retrieve axis value of action \"{action.OrNull()?.Name}\" because the default input category is not set.");
        return 0;
    }

    /// <summary>The values only.</summary>
    public void CopyTo(ControllerInput other)
    {
        for (int i = 0; i < ButtonAxes.Length; i++) other.ButtonAxes[i].Value = ButtonAxes[i].Value;
        for (int i = 0; i < AnalogAxes.Length; i++) other.AnalogAxes[i].Value = AnalogAxes[i].Value;
    }

    /// <summary>All buttons, and the axes that the setup reads, in its order: the other side must have the same setup.</summary>
    public void Serialize(MessageWriter writer, InputSetup setup)
    {
        writer.Write(GetButtons());
        foreach (var action in setup.AnalogAxisActions) AnalogAxes[action.AxisIndex].Serialize(writer);
    }

    public void AppendDebug(StringBuilder text)
    {
        text.AppendLine("Buttons:");
        for (int i = 0; i < ButtonAxes.Length; i++) text.AppendLine($"{i} {ButtonAxes[i]}");
        text.AppendLine("\nAnalog axes:");
        for (int i = 0; i < AnalogAxes.Length; i++) text.AppendLine($"{i} {AnalogAxes[i]}");
    }

    static InputAxis[] NewAxes(int count) => [.. Enumerable.Range(0, count).Select(_ => new InputAxis())];
}
