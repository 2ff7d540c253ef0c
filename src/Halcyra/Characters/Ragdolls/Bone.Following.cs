/*
 * Brings a bone towards the pose of its rig bone, one physics step at a time. UpdateAnimation
 * reads the target and the present pose, lets Approach pick a pose between them and passes it to
 * SetPose. SetPose either places the transform or has Steer give the rigidbody the velocities that
 * carry it there. Poses are bare pairs that don't say which space they are in, so reading, target
 * and writing must share one.
 */
using System.Numerics;
using Runtime.Physics;

namespace Halcyra.Characters;

// How it gets to where its rig shows it.
public sealed partial class Bone
{
    public void UpdateAnimation(RagdollAnimationSettings settings, bool isFirstFrame, float strength)
    {
        if (!IsEnabled || isAnimationPaused || RigBone.OrNull() is not { } goal) return;
        // A bone's own settings replace the given ones as a whole; nothing is merged.
        if (AnimationSettings.Apply) settings = AnimationSettings.AnimationSettings;
        bool isOwnSpace = settings.Space == RagdollAnimationSpace.Self;
        var target = isOwnSpace ? (goal.LocalPosition, goal.LocalRotation) : (goal.Position, goal.Rotation);
        // Strength scales the time, so it slows both speeds alike: strength 0.5 at a step of 0.02
        // gives 0.01, and a MovementSpeed of 10 then yields 0.1.
        var next = isFirstFrame ? target : Approach(GetPose(settings.Space), target, settings, strength * Clock.PhysicsStep);
        // Must come before SetPose, since Steer writes the very velocities that this clears.
        if (settings.ResetVelocities) ResetVelocities();
        SetPose(next, settings.Space, skipInterpolation: isFirstFrame);
    }

    public (Vector3 Position, Quaternion Rotation) GetPose(RagdollAnimationSpace space)
    {
        var (position, rotation) = Rigidbody.Exists() ? (Rigidbody.Position, Rigidbody.Rotation) : (Transform.Position, Transform.Rotation);
        // Without a parent, Self means the world, here as in SetPose.
        if (space == RagdollAnimationSpace.World || Transform.Parent.OrNull() is not { } parent) return (position, rotation);
        return (parent.ToLocal(position), Quaternion.Inverse(parent.Rotation) * rotation);
    }

    /// <summary>With the speed that brings it there within the next step, so that it sweeps along what is in its way.</summary>
    /// <param name="skipInterpolation">Puts it there at once.</param>
    public void SetPose((Vector3 Position, Quaternion Rotation) pose, RagdollAnimationSpace space = RagdollAnimationSpace.World, bool skipInterpolation = false)
    {
        var (position, rotation) = pose;
        if (space == RagdollAnimationSpace.Self && Transform.Parent.OrNull() is { } parent)
            (position, rotation) = (parent.ToWorld(position), parent.Rotation * rotation);
        if (Rigidbody.Exists() && !skipInterpolation) Steer(Rigidbody, position, rotation);
        else Transform.SetPose(position, rotation);
    }

    public void ResetVelocities()
    {
        if (Rigidbody.Exists()) Rigidbody.Velocity = Rigidbody.AngularVelocity = default;
    }

    static (Vector3, Quaternion) Approach((Vector3 Position, Quaternion Rotation) from, (Vector3 Position, Quaternion Rotation) to, RagdollAnimationSettings settings, float time)
    {
        float movement = settings.MovementSpeed * time, turn = settings.RotationSpeed * time;
        return settings.Method switch
        {
            RagdollAnimationMethod.None => from,
            RagdollAnimationMethod.Smoothed => (Maths.Lerp(from.Position, to.Position, movement), Quaternion.Lerp(from.Rotation, to.Rotation, Math.Clamp(turn, 0, 1))),
            RagdollAnimationMethod.Constant => (Maths.MoveTowards(from.Position, to.Position, movement), Maths.RotateTowards(from.Rotation, to.Rotation, turn)),
            _ => to,
        };
    }

    static void Steer(RigidBody moved, Vector3 position, Quaternion rotation)
    {
        var turn = rotation * Quaternion.Inverse(moved.Rotation);
        // A quaternion and its negative are the same rotation; a positive W picks the short way,
        // 10 degrees instead of 350.
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        // Velocity moves the centre of mass, not the origin, so the aim is where that centre will
        // lie in the new pose.
        var middle = position + Vector3.Transform(moved.CenterOfMass, rotation);
        // One step of gravity is taken off beforehand, because the physics step adds it again.
        moved.Velocity = (middle - moved.WorldCenterOfMass) / Clock.PhysicsStep - (moved.UsesGravity ? PhysicsWorld.Gravity * Clock.PhysicsStep : default);
        // The axis has the length of the sine of half the angle. For 90 degrees sine and W are
        // both 0.707, Atan2 gives 45 degrees, doubled 90. Next to no turn would divide by zero,
        // hence the threshold.
        moved.AngularVelocity = sine > 1e-6f ? axis * (2 * MathF.Atan2(sine, turn.W) / sine / Clock.PhysicsStep) : default;
    }
}
