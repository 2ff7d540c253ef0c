using System.Text;
using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>A gamepad, or a wheel or stick that has a profile by its name. It stays when it is unplugged, for the next one.</summary>
public sealed class Gamepad(InputProcessor processor) : InputDevice(processor)
{
    /// <summary>The place where it is plugged in, -1 for none.</summary>
    public int ConnectionIndex { get; set; } = -1;

    /// <summary>One of its buttons or axes has left its rest in this frame, also for a menu.</summary>
    public bool IsTouched => IsConnected && (Pad.Buttons.AreTouched || Array.Exists(AnalogAxes, static axis => axis.IsDownFrame));

    /// <summary>Others have an order of their own, in which a pedal may look like a stick.</summary>
    protected override bool FitsFallback => Pad.IsGamepad;

    Pad Pad => Input.Pads[ConnectionIndex];

    public bool GetButtonDown(GamepadButton button) => ButtonAxes[(int)button].IsDownFrame;
    public bool GetButtonUp(GamepadButton button) => ButtonAxes[(int)button].IsUpFrame;
    public float GetAnalogAxis(int axis) => AnalogAxes[axis].Value;

    /// <summary>What a menu has taken counts as let go.</summary>
    protected internal override float GetButtonValue(int button) =>
        !Pad.Buttons.IsUsed(button) && (Pad.Buttons.IsHeld(button) || Pad.Buttons.IsDown(button)) ? 1 : 0;
    protected internal override float GetAnalogAxisValue(int axis) => Pad.Axis(axis);

    public void AppendDebugText(StringBuilder text)
    {
        if (Profile is null) return;
        text.AppendLine("Gamepad profile names: ");
        foreach (string name in Profile.Names) text.AppendLine($"- {name}");
        text.AppendLine("\nButtons:");
        for (int i = 0; i < ButtonAxes.Length; i++) text.AppendLine($"{(GamepadButton)i}: {ButtonAxes[i]}");
        text.AppendLine("\nAxes:");
        for (int i = 0; i < AnalogAxes.Length; i++) text.AppendLine($"{i}: {AnalogAxes[i]}");
    }
}
