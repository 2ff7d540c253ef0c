using System.Numerics;

namespace Runtime.Devices;

/// <summary>
/// Pictures for two eyes. The only device so far is a viewer that holds the screen itself, with a lens for each half; it
/// is called "Viewer". Its straps know nothing of the head: a driver or a test turns it.
/// </summary>
public static class Headset
{
    /// <summary>Half of what lies between two eyes, in metres.</summary>
    const float EyeOffset = 0.032f;

    public static readonly IReadOnlyList<string> Devices = ["Viewer"];

    /// <summary>The device in use, or nothing.</summary>
    public static string Device { get; private set; } = "";

    /// <summary>Draws one picture for each eye, while there is a device.</summary>
    public static bool IsRendering { get; set => field = value && Device != ""; }

    /// <summary>Against looking straight ahead.</summary>
    public static Quaternion Rotation { get; set; } = Quaternion.Identity;

    /// <summary>The picture of one eye, in pixels.</summary>
    public static Vector2 EyeSize => new(Screen.Width / 2f, Screen.Height);

    /// <summary>-1 and 1 while the picture of the left and the right eye is drawn.</summary>
    internal static int Eye { get; set; }

    internal static float Offset => Eye * EyeOffset;

    /// <summary>Takes a device into use by its exact name; an unknown one leaves none.</summary>
    public static bool Load(string device)
    {
        Device = Devices.Contains(device) ? device : "";
        IsRendering &= Device != "";
        return Device != "";
    }
}
