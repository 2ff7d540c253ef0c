/*
 * Moves the garage camera along clips picked at random until the player drags it.
 * AnimationClipPlayer starts a clip, watches its progress in Tick and announces each change;
 * AnimatedCameraController answers by snapping the camera to the new clip's pose. ShowAnimations
 * decides where the target pose comes from: the transform that the clips move, or the base class.
 * A drag turns it off, and ResetOffset turns it on again once the delay has passed.
 */
using Runtime.Animation;
using Runtime.Ui;

namespace Brakka.Garage;

/// <summary>Plays clips one after another, each chosen by chance, but never the same one twice in a row.</summary>
[Needs(typeof(ClipPlayer))]
public sealed class AnimationClipPlayer : Component
{
    /// <summary>How much of a clip is shown.</summary>
    const float ShownPart = 0.95f;

    public float AnimationSpeed = 1;
    public List<AnimationClip> AnimationClips = [];

    /// <summary>
    /// Negative until the first clip has been started, so CurrentAnimationClip is null till then.
    /// </summary>
    int currentClipIndex = -1;

    public ClipPlayer Animation => field.Exists() ? field : field = Get<ClipPlayer>()!;
    public AnimationClip? CurrentAnimationClip => AnimationClips.ElementAtOrDefault(currentClipIndex);

    public event Action<AnimationClip>? OnClipChanged;

    public void PlayRandomClip(bool crossFade = false, float crossFadeTime = 0.3f)
    {
        // Draws from one clip fewer, then steps over the current one. With four clips and index 1
        // current, it draws 0 to 2: 0 stays 0, 1 becomes 2 and 2 becomes 3. Before the first clip
        // nothing is left out.
        int others = AnimationClips.Count - (currentClipIndex < 0 ? 0 : 1);
        if (others <= 0) return;
        int chosen = Chance.Int(others);
        PlayClip(currentClipIndex >= 0 && chosen >= currentClipIndex ? chosen + 1 : chosen, crossFade, crossFadeTime);
    }

    public void PlayClip(int index, bool crossFade = false, float crossFadeTime = 0.3f)
    {
        // An index outside the list, an empty entry and the clip that is current already are
        // ignored without an event.
        if (index == currentClipIndex || AnimationClips.ElementAtOrDefault(index).OrNull() is not { } clip) return;
        currentClipIndex = index;
        // Play finds the clip by name, so the player component has to know it first.
        if (!Animation.Clips.Contains(clip)) Animation.Clips.Add(clip);
        // Applied when a clip starts, so a new AnimationSpeed shows from the next clip on.
        Animation.Speed = AnimationSpeed;
        Animation.Play(clip.Name, crossFade ? crossFadeTime : 0);
        OnClipChanged.InvokeEach(clip);
    }

    protected override void OnActivated()
    {
        Animation.Stop();
        PlayRandomClip();
    }

    /// <summary>
    /// Changes clips shortly before the end, by a cut. If there is no other clip to choose, the
    /// current one simply runs on.
    /// </summary>
    protected override void Tick()
    {
        if (Animation.IsPlaying && Animation.Progress >= ShownPart) PlayRandomClip();
    }
}

/// <summary>Follows prepared camera moves. Whoever drags looks for himself, and some seconds later the moves go on.</summary>
public sealed class AnimatedCameraController : CarStageCameraController
{
    public AnimationClipPlayer? AnimationClipPlayer;

    /// <summary>What the clips move.</summary>
    public Transform? CameraPose;

    /// <summary>Seconds after the player has let go.</summary>
    public float OffsetResetDelay = 5;

    /// <summary>
    /// Negative means that no countdown is running.
    /// </summary>
    double lastDragEndTime = -1;

    public bool ShowAnimations { get; private set; }

    public override void OnBeginDrag(PointerEvent? pointer)
    {
        base.OnBeginDrag(pointer);
        ShowAnimations = false;
    }

    public override void OnEndDrag(PointerEvent? pointer)
    {
        // An end without a drag must not start the countdown.
        if (!IsDragging) return;
        base.OnEndDrag(pointer);
        lastDragEndTime = Clock.Time;
    }

    public override void ResetOffset()
    {
        base.ResetOffset();
        lastDragEndTime = -1;
        ShowAnimations = true;
    }

    /// <summary>Clips follow each other with a cut.</summary>
    public void SnapToAnimation()
    {
        if (!IsEnabled || !ShowAnimations) return;
        // The pose has to be applied first, because the camera's target is taken from the
        // transform that the clip moves.
        AnimationClipPlayer!.Animation.Pose();
        UpdateCamera(snap: true);
    }

    protected override void InitializeInternal()
    {
        // Attached before the first clip is started, or that change would go unheard.
        AnimationClipPlayer!.OnClipChanged += _ => SnapToAnimation();
        AnimationClipPlayer.PlayRandomClip();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ShowAnimations = true;
        // A clip that began before this point was not snapped to, because ShowAnimations was still
        // false.
        SnapToAnimation();
    }

    protected override void Tick()
    {
        // Let go at 100 with a delay of 5, the moves return at 105. A new drag from 103 to 110
        // holds this off and moves it to 115.
        if (!IsDragging && lastDragEndTime >= 0 && Clock.Time - lastDragEndTime >= OffsetResetDelay) ResetOffset();
    }

    protected override void UpdateTargetPose()
    {
        UseNoise = !ShowAnimations;
        if (ShowAnimations) TargetPose = new(CameraPose!.Position, CameraPose.Rotation);
        else base.UpdateTargetPose();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // Clears the countdown and the player's view, so the camera comes back with the prepared
        // moves.
        ResetOffset();
    }
}
