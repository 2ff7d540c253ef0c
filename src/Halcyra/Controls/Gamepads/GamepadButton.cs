namespace Halcyra.Controls;

/// <summary>The buttons of every gamepad, whatever is printed on them.</summary>
public enum GamepadButton : sbyte
{
    None = -1,
    A, B, X, Y, LB, RB, LT, RT,
    Center1, Center2, Center3,
    LS, RS,
    Custom1, Custom2, Custom3,
}
