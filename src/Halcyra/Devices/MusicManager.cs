using Runtime.Sound;

namespace Halcyra.Devices;

/// <summary>Plays one song at a time, through all scenes, and fades from one to the next.</summary>
public class MusicManager : Manager<MusicManager>
{
    /// <summary>Seconds.</summary>
    public float FadeDuration = 1.5f;

    /// <summary>What is left of a song that steps back.</summary>
    public float BackgroundVolume = 0.2f;

    readonly List<SoundSource> fading = [];
    SoundSource? current;
    double backgroundUntil;

    public SoundClip? Song => current.OrNull()?.Clip;

    /// <summary>None fades to silence. The song that plays already goes on.</summary>
    public void Play(SoundClip? song)
    {
        if (song == Song) return;
        if (current.Exists()) fading.Add(current);
        current = song.Exists() ? CreateSource(song) : null;
    }

    /// <summary>Makes room for something that everybody must hear.</summary>
    public void StepBack(float seconds) => backgroundUntil = Clock.UnscaledTime + seconds;

    protected override void Tick()
    {
        float step = Clock.UnscaledDelta / FadeDuration;
        if (current.Exists()) Fade(current, Clock.UnscaledTime < backgroundUntil ? BackgroundVolume : 1, step);
        for (int i = fading.Count - 1; i >= 0; i--)
        {
            Fade(fading[i], 0, step);
            if (fading[i].Volume > 0) continue;
            fading[i].Object.Destroy();
            fading.RemoveAt(i);
        }
    }

    /// <summary>Down it goes fast: whatever asks for silence is there already.</summary>
    static void Fade(SoundSource source, float goal, float step) =>
        source.Volume = source.Volume < goal ? MathF.Min(source.Volume + step, goal) : MathF.Max(source.Volume - 3 * step, goal);

    SoundSource CreateSource(SoundClip song)
    {
        var source = SceneObject.Create(song.Name, Transform).Add<SoundSource>();
        source.Object.Add<AudioCategorizer>().Category = AudioCategory.Music;
        (source.Clip, source.Loop, source.Volume) = (song, true, 0);
        source.Play();
        return source;
    }
}
