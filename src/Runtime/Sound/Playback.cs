using System.Numerics;

namespace Runtime.Sound;

/// <summary>A clip that sounds, or would if the device had a voice for it.</summary>
sealed class Playback
{
    const float SpeedOfSound = 343, FastestMove = 120;

    float distance, leaving, pitchAtStart;
    int frames;

    public SoundSource Source = null!;
    public SoundClip Clip = null!;
    public float Volume;
    public double At;
    public bool IsPlaying;
    public int Voice = -1;

    /// <summary>What reaches the listener.</summary>
    public Heard Heard;

    /// <summary>From then on its time passes, even if another device must get the clip ready first.</summary>
    public bool HasBegun => frames > 0;

    /// <summary>This is the first frame in which it is heard.</summary>
    public bool IsNew => frames == 1;

    bool Loops => Source.Loop && Source.Owns(this);

    /// <summary>What plays once keeps its own: the next crash doesn't bend the one that still rings.</summary>
    float Pitch => Source.Owns(this) ? Source.Pitch : pitchAtStart;

    /// <summary>The loudest get a voice; who has one keeps it against somebody as loud.</summary>
    public float Rank => Voice < 0 ? Heard.Gain : Heard.Gain * 1.25f;

    public void Begin(SoundSource source, SoundClip clip, float volume)
    {
        (Source, Clip, Volume, IsPlaying, frames, distance, leaving, pitchAtStart) = (source, clip, volume, true, 0, -1, 0, source.Pitch);
    }

    /// <summary>
    /// False at its end. Its time starts with its third frame: each is told how long the one before took, and what passed
    /// before it began isn't its own. An impact lies in its first milliseconds, and a slow frame must not swallow it.
    /// </summary>
    public bool Advance(float seconds)
    {
        if (frames++ > 1) At += seconds * Math.Max(0, Pitch);
        if (At < Clip.Length) return true;
        if (!Loops || Clip.Length <= 0) return false;
        At %= Clip.Length;
        return true;
    }

    /// <summary>For as long as it plays.</summary>
    public void MakeQuieter(float share)
    {
        Volume *= share;
        Heard = Heard with { Gain = Heard.Gain * share };
    }

    /// <summary>Finds out how it sounds at some place; none hears only what sounds everywhere.</summary>
    public void Reach(Transform? ears, float seconds)
    {
        float spatial = Math.Clamp(Source.Spatial, 0, 1), near = 0, pitch = 1;
        var direction = Vector3.Zero;
        if (spatial > 0 && ears.Exists())
        {
            var way = ears.DirectionToLocal(Source.Transform.Position - ears.Position);
            float length = way.Length();
            near = Nearness(length);
            pitch = 1 + (Shift(length, seconds) - 1) * spatial * Source.Doppler;
            if (length > 0.01f) direction = Vector3.Lerp(Vector3.UnitZ, way / length, spatial);
        }
        Heard = new(Source.Volume * (Source.Share ?? Mixer.EffectVolume) * Volume * (1 + (near - 1) * spatial), Pitch * pitch, direction, Loops);
    }

    /// <summary>Half as loud at twice the distance, and nothing at the farthest.</summary>
    float Nearness(float length)
    {
        float min = Math.Max(Source.MinDistance, 0.01f), max = Math.Max(Source.MaxDistance, min * 1.01f);
        return (min / Math.Clamp(length, min, max) - min / max) / (1 - min / max);
    }

    /// <summary>The Doppler effect: deeper while it moves away. A jump, or a cut to another camera, is no movement.</summary>
    float Shift(float length, float seconds)
    {
        float speed = (length - distance) / Math.Max(seconds, 0.001f);
        if (distance >= 0 && Math.Abs(speed) < FastestMove) leaving += (speed - leaving) * Math.Min(1, 10 * seconds);
        distance = length;
        return SpeedOfSound / (SpeedOfSound + leaving);
    }
}
