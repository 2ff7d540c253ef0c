/*
 * Starts a SoundSource when the device works with a high input, and stops it on a low one if
 * PlaybackBehaviour says so. Play leaves a playing source alone, so a repeated high input doesn't
 * restart it.
 */
using Runtime.Sound;

namespace Halcyra.QuickLogic;

/// <summary>Plays a sound, once or until it is stopped.</summary>
public sealed class AudioDevice : Device
{
    public PlaybackBehaviour PlaybackBehaviour;
    public SoundSource? Source;

    /// <summary>None: that of the source.</summary>
    public SoundClip? Clip;
    public bool Repeat;
    public float VolumeScale = 1;

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Input.Value >= High) Play();
        else if (PlaybackBehaviour == PlaybackBehaviour.StopOnInputLoss) Stop();
    }

    public void Play()
    {
        if (!Source.Exists() || Source.IsPlaying) return;
        if (!Repeat)
        {
            Source.PlayOnce(Clip.OrNull() ?? Source.Clip, VolumeScale);
            return;
        }
        // Clip, loop and volume are written into the source itself, and Stop doesn't put them
        // back.
        if (Clip.Exists()) Source.Clip = Clip;
        (Source.Loop, Source.Volume) = (true, VolumeScale);
        Source.Play();
    }

    public void Stop()
    {
        if (Source.OrNull() is { IsPlaying: true } playing) playing.Stop();
    }
}
