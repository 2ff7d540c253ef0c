using System.Numerics;

namespace Runtime.Devices;

/// <summary>
/// What the player does with keyboard, mouse, fingers and gamepads. The system's events change it before each frame;
/// tests press and move things themselves, between frames, in the same way.
/// </summary>
public static class Input
{
    static readonly Pad[] pads = [.. Enumerable.Range(0, Pad.Places).Select(_ => new Pad())];

    public static KeyboardState Keyboard { get; } = new();
    public static MouseState Mouse { get; } = new();
    public static Touches Touches { get; } = new();
    public static IReadOnlyList<Pad> Pads => pads;

    /// <summary>In units of gravity; zero without a sensor.</summary>
    public static Vector3 Acceleration { get; set; }

    /// <summary>An axis by name: "Mouse X", "Mouse Y", or "GP0_A0" for the first axis of the first pad.</summary>
    public static float Axis(string name) => name switch
    {
        "Mouse X" => Mouse.Movement.X,
        "Mouse Y" => Mouse.Movement.Y,
        ['G', 'P', >= '0' and <= '7' and var pad, '_', 'A', >= '0' and <= '9' and var axis] => Pads[pad - '0'].Axis(axis - '0'),
        _ => 0,
    };

    /// <summary>Lets go of everything, once, as when the program loses the focus: what happens elsewhere isn't seen.</summary>
    public static void ReleaseAll()
    {
        Keyboard.ReleaseAll();
        Mouse.ReleaseAll();
        Touches.ReleaseAll();
        foreach (var pad in pads) pad.Rest();
    }

    /// <summary>The flags of the frame have been seen by everyone.</summary>
    internal static void EndFrame()
    {
        Keyboard.EndFrame();
        Mouse.EndFrame();
        Touches.EndFrame();
        foreach (var pad in pads) pad.Buttons.EndFrame();
    }
}
