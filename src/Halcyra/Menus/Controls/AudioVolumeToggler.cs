/*
 * Keeps two buttons in step with the volume of one audio category. A click only sets the volume
 * through AudioManager; the buttons follow when OnVolumeChanged is called, so a change made
 * elsewhere shows in the same way.
 */
using Halcyra.Devices;

namespace Halcyra.Menus;

/// <summary>Switches the sound of a category off, and on again at its usual volume: only the button that changes something is seen.</summary>
[FindsParts]
public sealed class AudioVolumeToggler : Component, IVolumeListener
{
    public HcButton EnableSoundButton = null!, DisableSoundButton = null!;
    public AudioCategory AudioCategory;

    public void OnVolumeChanged(AudioCategory category, float oldVolume, float newVolume)
    {
        if (category == AudioCategory) UpdateButtons();
    }

    /// <summary>
    /// Takes the category's DefaultVolume, not the one before switching off: after 0.3, off and on
    /// again gives the default.
    /// </summary>
    public void SetSoundEnabled(bool isEnabled) =>
        AudioManager.SetVolume(AudioCategory, isEnabled ? AudioManager.Instance.GetCategorySettings(AudioCategory).DefaultVolume : 0);

    protected override void OnCreate()
    {
        EnableSoundButton.OnClick.Add(_ => SetSoundEnabled(true));
        DisableSoundButton.OnClick.Add(_ => SetSoundEnabled(false));
        AudioManager.Instance.AddVolumeListener(this);
        UpdateButtons();
    }

    protected override void OnRemoved() => AudioManager.Instance.OrNull()?.RemoveVolumeListener(this);

    void UpdateButtons()
    {
        // Even 0.01 counts as on, so only a volume of zero offers the button that enables sound.
        bool isAudible = AudioManager.GetVolume(AudioCategory) > 0;
        (EnableSoundButton.Object.IsActive, DisableSoundButton.Object.IsActive) = (!isAudible, isAudible);
    }
}
