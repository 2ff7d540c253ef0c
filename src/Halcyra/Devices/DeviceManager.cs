using Runtime.Devices;

namespace Halcyra.Devices;

/// <summary>Tells when the player turns the device.</summary>
public sealed class DeviceManager : Manager<DeviceManager>
{
    static readonly LogCategory Lc = new("device", "Device");

    /// <summary>None until the first look, which is told too.</summary>
    ScreenOrientation? orientation;

    public static event Action<ScreenOrientation>? OnDeviceOrientationChanged;

    protected override void Tick()
    {
        if (Screen.Orientation == orientation) return;
        orientation = Screen.Orientation;
        HcDebug.Log(Lc, Verbosity.Detailed, $"Device orientation changed to \"{orientation}\" (screen orientation: {Screen.Orientation}).");
        OnDeviceOrientationChanged.SafeInvoke(Screen.Orientation);
    }
}
