using Runtime.Sound;

namespace Halcyra.Devices;

/// <summary>
/// Puts the sound source beside it into a category, whose volume is laid over the source's own. Without one a source
/// counts as an effect.
/// </summary>
[Needs(typeof(SoundSource))]
public sealed class AudioCategorizer : Component, IVolumeListener
{
    [Setting] AudioCategory category;

    public SoundSource AudioSource => Get<SoundSource>()!;

    /// <summary>Of the source alone.</summary>
    public float UnscaledVolume { get => AudioSource.Volume; set => AudioSource.Volume = value; }

    public AudioCategory Category
    {
        get => category;
        set
        {
            category = value;
            UpdateVolume();
        }
    }

    /// <summary>The global volume lies over everything already.</summary>
    public void UpdateVolume() => AudioSource.Share = category == AudioCategory.Global ? 1 : AudioManager.GetVolume(category);

    void IVolumeListener.OnVolumeChanged(AudioCategory changed, float oldVolume, float newVolume)
    {
        if (changed == category) UpdateVolume();
    }

    protected override void OnActivated()
    {
        AudioManager.Instance.OrNull()?.AddVolumeListener(this);
        UpdateVolume();
    }

    protected override void OnDeactivated() => AudioManager.Instance.OrNull()?.RemoveVolumeListener(this);
}
