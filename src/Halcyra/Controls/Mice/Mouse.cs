using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>Its two axes are the movement of the frame, which may be more than 1.</summary>
public sealed class Mouse(InputProcessor processor) : InputDevice(processor)
{
    static readonly string[] axisNames = ["Mouse X", "Mouse Y"];

    public static string GetAxisName(int axis) => axisNames[axis];

    protected internal override float GetButtonValue(int button) => Input.Mouse.Buttons.IsHeld(button) ? 1 : 0;

    protected internal override float GetAnalogAxisValue(int axis) => Input.Axis(GetAxisName(axis));
}
