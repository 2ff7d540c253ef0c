/*
 * Starts the state named by PlayState when the input becomes high, and reports through IsPlaying
 * until it ends. The field isPlaying ties the methods together, and SetIsPlaying changes it along
 * with the output. Tick looks for the end, because an animation that runs out changes no input.
 */
using Runtime.Animation;

namespace Halcyra.QuickLogic;

/// <summary>Plays a state of an animator by its name, and says how long that takes.</summary>
public sealed class LegacyAnimatorDevice : Device
{
    public enum PlaybackSignalBehaviour { AlwaysFinishAnimation, StopOnSignalLoss }

    public Animator? Animator;
    public PlaybackSignalBehaviour PlaybackBehaviour;

    [QlInput("In")] public QlFloat Input = new();
    [QlOutput("IsPlaying")] public QlFloat IsPlaying = new();
    [QlInput("PlayState")] public QlString PlayState = new();

    /// <summary>None: the animator stands still afterwards.</summary>
    [QlInput("StopState")] public QlString StopState = new();

    bool isPlaying;

    protected override void UpdateLogicInternal()
    {
        bool isHigh = Input.Value >= High;
        // After the animation has run out, an input that is still high differs from isPlaying, so
        // the next work of the device plays it again.
        if (isHigh == isPlaying) return;
        if (isHigh) Play();
        else if (PlaybackBehaviour == PlaybackSignalBehaviour.StopOnSignalLoss) Stop();
    }

    public void Play()
    {
        if (isPlaying) return;
        if (!Animator.Exists())
        {
            Warn($"AnimatorDevice \"{Name}\" has no appointed animator.");
            return;
        }
        Animator.IsEnabled = true;
        Animator.Play(PlayState.Value ?? "");
        SetIsPlaying(true);
    }

    public void Stop()
    {
        if (!isPlaying) return;
        if (Animator.Exists())
        {
            // Without a stop state the animator is switched off; with one it stays on to play it.
            Animator.IsEnabled = !string.IsNullOrEmpty(StopState.Value);
            if (Animator.IsEnabled) Animator.Play(StopState.Value!);
        }
        SetIsPlaying(false);
    }

    /// <summary>For an animation that knows its own end.</summary>
    public void OnStopped() => SetIsPlaying(false);

    protected override void Tick()
    {
        base.Tick();
        if (isPlaying && HasFinished()) SetIsPlaying(false);
    }

    /// <summary>
    /// A missing animator or a change to another state also counts as the end, otherwise IsPlaying
    /// would stay at 1.
    /// </summary>
    bool HasFinished() => !Animator.Exists() || Animator.StateName != PlayState.Value || Animator.HasEnded;

    void SetIsPlaying(bool isOn)
    {
        if (isPlaying == isOn) return;
        isPlaying = isOn;
        IsPlaying.Value = isOn ? 1 : 0;
    }
}
