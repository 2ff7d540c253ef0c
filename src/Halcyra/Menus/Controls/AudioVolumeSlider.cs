using Halcyra.Devices;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Lets the slider beside it, or below, set the volume of a category, and follows changes made elsewhere.</summary>
[FindsParts]
public sealed class AudioVolumeSlider : Component, IVolumeListener
{
    public Slider Slider = null!;
    public AudioCategory AudioCategory;

    public void OnVolumeChanged(AudioCategory category, float oldVolume, float newVolume)
    {
        if (category == AudioCategory) Slider.Value = newVolume;
    }

    protected override void OnCreate()
    {
        Slider.Value = AudioManager.GetVolume(AudioCategory);
        Slider.OnChanged.Add(volume =>
        {
            if ((float)volume! != AudioManager.GetVolume(AudioCategory)) AudioManager.SetVolume(AudioCategory, (float)volume);
        });
        AudioManager.Instance.AddVolumeListener(this);
    }

    protected override void OnRemoved() => AudioManager.Instance.OrNull()?.RemoveVolumeListener(this);
}
