using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>
/// Its two axes say how fast it moves, in thousands of pixels per second of the game, which may be more than 1: so it turns a
/// view as far as the hand went, however many frames that took and however long they were.
/// </summary>
public sealed class Mouse(InputProcessor processor) : InputDevice(processor)
{
    static readonly string[] axisNames = ["Mouse X", "Mouse Y"];

    public static string GetAxisName(int axis) => axisNames[axis];

    protected internal override float GetButtonValue(int button) => Input.Mouse.Buttons.IsHeld(button) ? 1 : 0;

    protected internal override float GetAnalogAxisValue(int axis) =>
        Clock.Delta > 0 ? Input.Axis(GetAxisName(axis)) / (1000 * Clock.Delta) : 0;
}
