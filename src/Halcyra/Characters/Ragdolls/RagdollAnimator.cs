/*
 * Drives the bones of a body at each physics tick. OnStart checks that there is a body with a rig
 * and places the bones at once; until then UpdateAnimation does nothing. After a later activation
 * GetAnimationStrength follows the curve for a while before it returns to full strength.
 */
namespace Halcyra.Characters;

public sealed class ResumeAnimationSettings
{
    /// <summary>Seconds.</summary>
    public float Duration = 0.2f;
    public Curve StrengthCurve = Curve.Linear(0, 0.1f, 1, 1);
}

/// <summary>Lets a body do what its rig does. Switched off it falls down, and gets up again with growing strength.</summary>
public sealed class RagdollAnimator : Component
{
    public Body? Body;

    /// <summary>The body goes where the rig goes.</summary>
    public bool SyncBodyRoot;

    public float AnimationStrength = 1;
    public ResumeAnimationSettings ResumeSettings = new();

    /// <summary>
    /// Below zero means that no resume is under way.
    /// </summary>
    double resumeStartTime = -1;
    bool isBodyReady, hasPerformedFirstFrame;

    public float GetAnimationStrength()
    {
        float elapsed = (float)(Clock.Time - resumeStartTime);
        // A Duration of zero makes this false, so the division below never meets it.
        bool isResuming = resumeStartTime >= 0 && elapsed < ResumeSettings.Duration;
        // The curve is read from 0 to 1: 0.1 seconds into a Duration of 0.2 reads it at 0.5.
        return isResuming ? ResumeSettings.StrengthCurve[elapsed / ResumeSettings.Duration] * AnimationStrength : AnimationStrength;
    }

    public void UpdateAnimation() => UpdateAnimation(GetAnimationStrength());

    public void UpdateAnimation(float strength)
    {
        if (!isBodyReady || !Body.Exists()) return;
        var bones = Body.GetBones();
        // The root goes first, since moving it afterwards would carry along the bones below it.
        if (SyncBodyRoot && Body.Rig.OrNull()?.GetRoot().OrNull() is { } root) (bones.Root.OrNull() ?? Body.Transform).SetPose(root.Position, root.Rotation);
        foreach (var bone in bones.Values)
            if (bone.Exists()) bone.UpdateAnimation(Body.AnimationSettings, !hasPerformedFirstFrame, strength);
        // Stays set, so after a pause the bones approach the rig instead of jumping to it.
        hasPerformedFirstFrame = true;
    }

    protected override void OnStart()
    {
        isBodyReady = Body.OrNull()?.Rig.Exists() == true;
        if (isBodyReady) UpdateAnimation();
        else Log.Warning($"\"{Name}\" has no body with a rig to animate.", this);
    }

    protected override void PhysicsTick() => UpdateAnimation();

    protected override void OnActivated()
    {
        // An activation before OnStart leaves -1, so the first run has full strength.
        if (isBodyReady) resumeStartTime = Clock.Time;
    }

    protected override void OnDeactivated() => resumeStartTime = -1;
}
