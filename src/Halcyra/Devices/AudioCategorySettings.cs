using Runtime.Sound;

namespace Halcyra.Devices;

/// <summary>The volume of a category. What the player chose is kept; until then it follows its default.</summary>
public sealed class AudioCategorySettings
{
    /// <summary>Less than this is no change.</summary>
    const float SmallestChange = 1e-6f;

    readonly string playerPrefsKey;
    bool hasChangedFromDefault;

    public AudioCategorySettings(AudioCategory category)
    {
        Category = category;
        Name = category.ToString().ToLowerInvariant();
        playerPrefsKey = $"Volume_{category}";
    }

    /// <summary>The volume before, and now.</summary>
    public event Action<AudioCategorySettings, float>? OnVolumeChanged;

    public AudioCategory Category { get; }

    /// <summary>What the console calls it.</summary>
    public string Name { get; }

    /// <summary>0 to 1.</summary>
    public float Volume { get; private set; } = 1;

    public float DefaultVolume { get; private set; } = 1;

    public void SetDefaultVolume(float volume)
    {
        DefaultVolume = volume;
        if (!hasChangedFromDefault) SetVolume(volume, ignoreDirty: true);
    }

    /// <param name="ignoreDirty">Nobody chose it: it isn't kept.</param>
    public void SetVolume(float newVolume, bool ignoreDirty = false)
    {
        float previous = Volume;
        newVolume = Math.Clamp(newVolume, 0, 1);
        if (!ignoreDirty) hasChangedFromDefault = true;
        if (MathF.Abs(newVolume - previous) > SmallestChange)
        {
            Volume = newVolume;
            OnVolumeChanged.InvokeEach(this, previous);
        }
        if (Category == AudioCategory.Global) Restraint.Sound.Level = Volume;
        if (Category == AudioCategory.Fx) Mixer.EffectVolume = Volume;
    }

    public void Save()
    {
        if (hasChangedFromDefault) Preferences.Set(playerPrefsKey, Volume);
    }

    public void Load()
    {
        if (Preferences.GetFloat(playerPrefsKey, float.NaN) is var saved && float.IsFinite(saved)) SetVolume(saved);
    }
}
