namespace Runtime.Sound;

/// <summary>
/// Plays sounds at the place of its object: one clip of its own, and others once, over it and each other. It is silent
/// while it is switched off, and keeps its own time, heard or not.
/// </summary>
public sealed class SoundSource : Component
{
    public SoundClip? Clip;
    public bool Loop;
    public float Volume = 1;

    /// <summary>What the player's settings leave of it, 0 to 1. None: as much as of all effects.</summary>
    [RunTimeOnly] public float? Share;
    public float Pitch = 1;

    /// <summary>Plays its clip whenever it is switched on.</summary>
    public bool AutoPlay;

    /// <summary>0: equally loud everywhere, from the middle. 1: from where its object is.</summary>
    public float Spatial;

    /// <summary>Nearer than the first it is at its loudest, farther than the second it can't be heard.</summary>
    public float MinDistance = 1, MaxDistance = 500;

    /// <summary>How much its pitch follows its movement towards the listener and away; 1 is natural.</summary>
    public float Doppler = 1;

    readonly Playback own = new();
    internal int OnceCount;

    /// <summary>Its clip plays, or one that was started once.</summary>
    public bool IsPlaying => own.IsPlaying || OnceCount > 0;

    /// <summary>Where in its clip it is, in seconds. Set it before or while playing.</summary>
    public float PlayPosition
    {
        get => (float)own.At;
        set
        {
            own.At = Math.Max(0, value);
            Mixer.Silence(own); // It gets its voice back at the new position.
        }
    }

    bool CanPlay => IsEnabled && Object.IsActiveInTree && !Object.IsTemplate;

    /// <summary>Starts its clip where <see cref="PlayPosition"/> is; one that plays already begins anew.</summary>
    public void Play()
    {
        if (own.IsPlaying) Mixer.End(own);
        if (CanPlay && Clip.Exists()) Mixer.Begin(own, this, Clip, 1);
    }

    /// <summary>Plays a clip once, over all that plays already.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1)
    {
        if (!CanPlay || !clip.Exists()) return;
        OnceCount++;
        Mixer.BeginOnce(this, clip, volume);
    }

    /// <summary>Ends all that plays here.</summary>
    public void Stop()
    {
        if (IsPlaying) Mixer.EndAll(this);
        own.At = 0;
    }

    internal bool Owns(Playback playback) => playback == own;

    protected internal override void OnActivated()
    {
        if (AutoPlay) Play();
    }

    protected internal override void OnDeactivated() => Stop();
}
