using System.Numerics;

namespace Runtime.Sound;

/// <summary>How a voice sounds now. Direction is seen from the listener: x right, y up, z ahead; zero is from everywhere.</summary>
public readonly record struct Heard(float Gain, float Pitch, Vector3 Direction, bool Loops);

/// <summary>What makes sounds audible, with a fixed number of voices, each of which plays one clip.</summary>
public interface ISoundOutput
{
    int Voices { get; }

    /// <summary>Whether a clip can start now. If not, it will soon.</summary>
    bool Prepare(SoundClip clip);

    /// <summary>Gives back what it keeps of clips, but for those that are playing.</summary>
    void Forget(Predicate<SoundClip> isPlaying);

    void Start(int voice, SoundClip clip, float position, in Heard heard);
    void Set(int voice, in Heard heard);
    void Stop(int voice);

    /// <summary>What to play on from now on, once its device is gone and there is another. Asked in every frame.</summary>
    ISoundOutput? FindSuccessor() => null;
}

/// <summary>For machines without a sound card, and without a player.</summary>
sealed class SilentOutput : ISoundOutput
{
    public int Voices => 0;
    public bool Prepare(SoundClip clip) => true;
    public void Forget(Predicate<SoundClip> isPlaying) { }
    public void Start(int voice, SoundClip clip, float position, in Heard heard) { }
    public void Set(int voice, in Heard heard) { }
    public void Stop(int voice) { }
    public ISoundOutput? FindSuccessor() => App.IsHeadless ? null : OpenAlOutput.Search();
}
