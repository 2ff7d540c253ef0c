namespace Halcyra.Devices;

/// <summary>Hears of every change of every category, while it is registered with the audio manager.</summary>
public interface IVolumeListener
{
    void OnVolumeChanged(AudioCategory category, float oldVolume, float newVolume);
}
