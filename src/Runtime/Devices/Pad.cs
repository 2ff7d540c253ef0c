namespace Runtime.Devices;

/// <summary>One of the eight places that gamepads and joysticks can be connected to. A device keeps its place until it is unplugged.</summary>
public sealed class Pad
{
    public const int Places = 8, Axes = 10;

    readonly float[] axes = new float[Axes];

    /// <summary>As the device reports it; empty while the place is free.</summary>
    public string Name { get; private set; } = "";

    /// <summary>False for wheels, pedals and flight sticks: they number their buttons and axes each in a way of its own.</summary>
    public bool IsGamepad { get; private set; }

    /// <summary>
    /// Of a gamepad: A, B, X, Y, back, guide, start, left and right stick, left and right shoulder, up, down, left,
    /// right. Of any other device as it numbers them.
    /// </summary>
    public Buttons Buttons { get; } = new(32);

    /// <summary>-1 to 1. Of a gamepad: left stick, right stick, left and right trigger; down is positive.</summary>
    public float Axis(int axis) => (uint)axis < Axes ? axes[axis] : 0;

    public void Connect(string name, bool isGamepad = true) => (Name, IsGamepad) = (name == "" ? "Gamepad" : name, isGamepad);

    public void Disconnect()
    {
        Name = "";
        Rest();
    }

    public void MoveAxis(int axis, float value)
    {
        if ((uint)axis < Axes) axes[axis] = Math.Clamp(value, -1, 1);
    }

    /// <summary>Lets go of everything.</summary>
    internal void Rest()
    {
        Buttons.ReleaseAll();
        Array.Clear(axes);
    }
}
