using Runtime.Drawing;

namespace Runtime.Sound;

/// <summary>Keeps the time of all sounds and gives the voices of the device to the loudest of them.</summary>
public static class Mixer
{
    const float Inaudible = 0.001f;

    /// <summary>So many sounds of full strength can begin in one frame. Of more, each is a little quieter, or their first peaks would add up to more than the device can play.</summary>
    const float MostAtOnce = 2;

    static readonly List<Playback> playing = [];
    static readonly Stack<Playback> spare = new();
    static readonly Stack<int> freeVoices = new();

    /// <summary>Of everything that is heard, 0 to 1.</summary>
    public static float Volume { get; set; } = 1;

    /// <summary>Of every source that has no share of its own, 0 to 1.</summary>
    public static float EffectVolume { get; set; } = 1;

    /// <summary>The sound card, unless there is none or nobody to hear it.</summary>
    public static ISoundOutput Output
    {
        get => field ?? (Output = App.IsHeadless ? new SilentOutput() : OpenAlOutput.Open());
        set
        {
            field = value;
            foreach (var playback in playing) playback.Voice = -1;
            freeVoices.Clear();
            for (int voice = value.Voices - 1; voice >= 0; voice--) freeVoices.Push(voice);
        }
    }

    /// <summary>Once a frame, in real time: sound knows no slow motion.</summary>
    internal static void Update(float seconds)
    {
        if (Output.FindSuccessor() is { } successor) Output = successor;
        for (int i = playing.Count - 1; i >= 0; i--)
            if ((playing[i].HasBegun || Output.Prepare(playing[i].Clip)) && !playing[i].Advance(seconds)) End(playing[i]);
        if (Output.Voices > 0) ShareVoices(seconds);
    }

    internal static void FreeUnused() => Output.Forget(clip => playing.Exists(playback => playback.Clip == clip));

    internal static void Begin(Playback playback, SoundSource source, SoundClip clip, float volume)
    {
        playback.Begin(source, clip, volume);
        playing.Add(playback);
    }

    internal static void BeginOnce(SoundSource source, SoundClip clip, float volume) =>
        Begin(spare.TryPop(out var playback) ? playback : new(), source, clip, volume);

    internal static void End(Playback playback)
    {
        playing.Remove(playback);
        Silence(playback);
        playback.IsPlaying = false;
        playback.At = 0;
        if (playback.Source.Owns(playback)) return;
        playback.Source.OnceCount--;
        playback.Source = null!; // A spare one keeps no scene in memory.
        spare.Push(playback);
    }

    internal static void EndAll(SoundSource source)
    {
        for (int i = playing.Count - 1; i >= 0; i--)
            if (playing[i].Source == source) End(playing[i]);
    }

    /// <summary>Takes its voice away; it goes on unheard.</summary>
    internal static void Silence(Playback playback)
    {
        if (playback.Voice < 0) return;
        Output.Stop(playback.Voice);
        freeVoices.Push(playback.Voice);
        playback.Voice = -1;
    }

    static void ShareVoices(float seconds)
    {
        var ears = Camera.Main.OrNull()?.Transform;
        foreach (var playback in playing) playback.Reach(ears, seconds);
        MakeRoom();
        playing.Sort(static (a, b) => b.Rank.CompareTo(a.Rank));
        for (int i = 0; i < playing.Count; i++)
            if (i >= Output.Voices || playing[i].Heard.Gain < Inaudible) Silence(playing[i]);
        for (int i = 0; i < playing.Count && i < Output.Voices && playing[i].Heard.Gain >= Inaudible; i++) Sound(playing[i]);
    }

    static void MakeRoom()
    {
        float power = 0;
        foreach (var playback in playing)
            if (playback.IsNew) power += playback.Heard.Gain * playback.Heard.Gain;
        if (power <= MostAtOnce) return;
        foreach (var playback in playing)
            if (playback.IsNew) playback.MakeQuieter(MathF.Sqrt(MostAtOnce / power));
    }

    static void Sound(Playback playback)
    {
        var heard = playback.Heard with { Gain = playback.Heard.Gain * Volume };
        if (playback.Voice >= 0) Output.Set(playback.Voice, heard);
        else if (Output.Prepare(playback.Clip)) Output.Start(playback.Voice = freeVoices.Pop(), playback.Clip, (float)playback.At, heard);
    }
}
