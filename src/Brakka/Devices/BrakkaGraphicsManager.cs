using Halcyra.Devices;
using Runtime.Devices;

namespace Brakka.Devices;

/// <summary>Keeps the player's frame cap from run to run, and the screen awake: on the road nobody touches it for long.</summary>
sealed class BrakkaGraphicsManager : GraphicsManager
{
    const string PpKeyLimitFps = "MaxFps";

    protected override void AwakeManager()
    {
        base.AwakeManager();
        MaxFps = Preferences.GetInt(PpKeyLimitFps, MaxFps);
        Screen.StaysAwake = true;
    }

    protected override void OnRemoved()
    {
        Preferences.Set(PpKeyLimitFps, MaxFps);
        base.OnRemoved();
    }
}
