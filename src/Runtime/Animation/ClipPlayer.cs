namespace Runtime.Animation;

/// <summary>Plays clips on its object, one at a time, by name.</summary>
public sealed class ClipPlayer : Component
{
    public List<AnimationClip> Clips = [];

    /// <summary>Starts the first clip whenever it is switched on.</summary>
    public bool AutoPlay;

    /// <summary>Goes on in a pause and in slow motion.</summary>
    public bool Unscaled;

    public float Speed = 1;

    readonly Dictionary<AnimationClip, Motion> motions = [];
    Motion? current;

    public bool IsPlaying { get; private set; }

    /// <summary>Of the current clip: 0 at its start, 1 at its end, and on with each turn of a loop.</summary>
    public float Progress
    {
        get => current?.Progress ?? 0;
        set => current?.Progress = value;
    }

    public AnimationClip? Find(string name) => Clips.Find(clip => clip.Name == name);

    /// <summary>Starts a clip, at once or gradually. Does nothing if it has none of that name.</summary>
    public void Play(string name, float blend = 0)
    {
        if (Find(name).OrNull() is not { } clip) return;
        if (!motions.TryGetValue(clip, out current)) motions[clip] = current = new(clip, Object);
        current.Begin(blend);
        IsPlaying = true;
    }

    /// <summary>Leaves everything as it is now.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Shows the current moment of the clip now instead of later in the frame.</summary>
    public void Pose() => current?.Pose();

    protected internal override void OnActivated()
    {
        if (AutoPlay && Clips.Count > 0) Play(Clips[0].Name);
    }

    protected internal override void OnStart()
    {
        if (IsPlaying) Pose();
    }

    internal override void Animate()
    {
        if (!IsPlaying) return;
        var playing = current!;
        playing.Advance(Unscaled ? Clock.UnscaledDelta : Clock.Delta, Speed);
        if (playing == current && playing.IsAtEnd && !playing.Clip.Loops) IsPlaying = false;
    }
}
