using System.Globalization;
using System.Numerics;
using Runtime.Sound;

namespace Halcyra.Devices;

/// <summary>Keeps the volumes that the player chose, and plays clips for those who have no sound source of their own.</summary>
[InitialisedAtStart]
[Needs(typeof(SoundSource))]
public class AudioManager : Manager<AudioManager>
{
    static readonly ConCommand volume = new("volume",
        arguments => Run(arguments, settings => settings.Volume, (settings, value) => settings.SetVolume(value)), "Sets or gets volumes.");
    static readonly ConCommand volumeDefault = new("volume_default",
        arguments => Run(arguments, settings => settings.DefaultVolume, (settings, value) => settings.SetDefaultVolume(value)), "Sets or gets default volumes.");

    /// <summary>Of buttons that have none of their own.</summary>
    public SoundClip? ButtonClickClip;

    public PoolingProfile PoolingProfile = new(startingCapacity: 20, autoExpand: true);

    readonly AudioCategorySettings[] categorySettings = [.. Enum.GetValues<AudioCategory>().Select(category => new AudioCategorySettings(category))];
    readonly HashSet<IVolumeListener> volumeListeners = [];
    AudioSourcePool pool = null!;

    /// <summary>The category, and its volume before and now.</summary>
    public static event Action<AudioCategory, float, float>? OnVolumeChanged;

    /// <summary>For sounds that come from nowhere.</summary>
    public SoundSource AudioSource => Get<SoundSource>()!;

    public static float GlobalVolume { get => GetVolume(AudioCategory.Global); set => SetVolume(AudioCategory.Global, value); }
    public static float FxVolume { get => GetVolume(AudioCategory.Fx); set => SetVolume(AudioCategory.Fx, value); }
    public static float SpeechVolume { get => GetVolume(AudioCategory.Speech); set => SetVolume(AudioCategory.Speech, value); }
    public static float MusicVolume { get => GetVolume(AudioCategory.Music); set => SetVolume(AudioCategory.Music, value); }
    public static bool IsSoundEnabled { get => GlobalVolume > 0; set => GlobalVolume = value ? 1 : 0; }

    public static float GetVolume(AudioCategory category) => Instance.OrNull()?.GetCategorySettings(category).Volume ?? 1;
    public static void SetVolume(AudioCategory category, float newVolume) => Instance.GetCategorySettings(category).SetVolume(newVolume);
    public static void SetDefaultVolume(AudioCategory category, float defaultVolume) => Instance.GetCategorySettings(category).SetDefaultVolume(defaultVolume);

    /// <param name="savePlayerPrefs">Writes the file too, which otherwise waits for the end of the program.</param>
    public static void SaveVolumes(bool savePlayerPrefs) => Instance.SaveCategories(savePlayerPrefs);

    /// <summary>Plays a clip once, from nowhere.</summary>
    public static void PlayClip2D(SoundClip? clip, float volumeScale) => Instance.AudioSource.PlayOnce(clip, volumeScale);

    public static SoundSource? PlayClip2D(SoundClip? clip, bool loop = false) => PlayClip(clip, loop, spatialBlend: 0);

    /// <summary>Plays a clip at a place. Nearer than the first distance it is at its loudest, beyond the second it isn't heard.</summary>
    public static SoundSource? PlayClip3D(SoundClip? clip, Vector3 position, bool loop = false, float minDistance = 5, float maxDistance = 500)
    {
        if (PlayClip(clip, loop, spatialBlend: 1).OrNull() is not { } source) return null;
        source.Transform.Position = position;
        (source.MinDistance, source.MaxDistance) = (minDistance, maxDistance);
        return source;
    }

    /// <summary>Returns the source, which belongs to the caller until it has played. One that loops has to be stopped.</summary>
    /// <param name="spatialBlend">0 is heard from nowhere, 1 from its place.</param>
    public static SoundSource? PlayClip(SoundClip? clip, bool loop, float spatialBlend)
    {
        if (!clip.Exists()) return null;
        var source = Instance.GetFreeAudioSource();
        (source.Clip, source.Loop, source.Spatial, source.Pitch, source.Volume) = (clip, loop, spatialBlend, 1, 1);
        source.Play();
        return source;
    }

    /// <summary>For callers that set and start it themselves.</summary>
    public SoundSource GetFreeAudioSource() => pool.GetNextComponent();

    public AudioCategorySettings GetCategorySettings(AudioCategory category) => categorySettings[(int)category];
    public AudioCategorySettings? GetCategorySettings(string name) => Array.Find(categorySettings, settings => settings.Name == name);

    public void AddVolumeListener(IVolumeListener listener) => volumeListeners.Add(listener);
    public void RemoveVolumeListener(IVolumeListener listener) => volumeListeners.Remove(listener);

    protected override void AwakeManager()
    {
        foreach (var settings in categorySettings)
        {
            settings.OnVolumeChanged += TellVolume;
            settings.Load();
        }
        PoolingProfile.PersistThroughSceneChanges = true;
        var template = new SceneObject("Sound");
        template.Add<AudioCategorizer>().Category = AudioCategory.Fx;
        pool = new(PoolingProfile, null, template.Get<SoundSource>());
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        SaveCategories(savePlayerPrefs: true);
    }

    protected virtual void SaveCategories(bool savePlayerPrefs)
    {
        foreach (var settings in categorySettings) settings.Save();
        if (savePlayerPrefs) Preferences.Flush();
    }

    /// <summary>A listener may leave while it is told.</summary>
    void TellVolume(AudioCategorySettings settings, float previous)
    {
        foreach (var listener in volumeListeners.ToArray())
            try { listener.OnVolumeChanged(settings.Category, previous, settings.Volume); }
            catch (Exception exception) { HcDebug.LogException(exception, listener as Entity); }
        OnVolumeChanged.InvokeEach(settings.Category, previous, settings.Volume);
    }

    /// <summary>A category alone shows its volume, one with a number behind it sets that.</summary>
    static void Run(string[] arguments, Func<AudioCategorySettings, float> get, Action<AudioCategorySettings, float> set)
    {
        if (arguments.Length is not (1 or 2)) return;
        if (Instance.GetCategorySettings(arguments[0].ToLowerInvariant()) is not { } settings) HcDebug.LogWarning("Invalid audio category.");
        else if (arguments is [_]) Console.Print(get(settings).ToString(CultureInfo.InvariantCulture));
        else if (float.TryParse(arguments[1], NumberStyles.Float, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)) set(settings, value);
        else HcDebug.LogWarning("Invalid volume.");
    }
}
