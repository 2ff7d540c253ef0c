using System.Numerics;

namespace Halcyra.Characters;

/// <summary>How a bone gets to where the rig shows it.</summary>
public enum RagdollAnimationMethod
{
    /// <summary>It is held where it is.</summary>
    None,

    /// <summary>By a part of what is missing.</summary>
    Smoothed,

    /// <summary>At its speed.</summary>
    Constant,

    Snap,
}

/// <summary>In the world, or against what the bone lies below.</summary>
public enum RagdollAnimationSpace { World, Self }

public sealed record RagdollAnimationSettings
{
    public RagdollAnimationMethod Method = RagdollAnimationMethod.Smoothed;
    public RagdollAnimationSpace Space;

    /// <summary>Metres and degrees in a second, or the parts of what is missing.</summary>
    public float MovementSpeed = 10, RotationSpeed = 8;

    /// <summary>Forgets what pushed the bone before.</summary>
    public bool ResetVelocities = true;
}

/// <summary>Those of a single bone, if they apply.</summary>
public sealed record BoneAnimationSettings
{
    public bool Apply = true;
    public RagdollAnimationSettings AnimationSettings = new();
}

/// <summary>How one kind of figure moves, bone by bone.</summary>
public sealed class BodyPreset : DataAsset
{
    public BoneAnimationSettings AnimationSettings = new();
    public BonePreset[] BonePresets = [];
}

public sealed class BonePreset : DataAsset
{
    public BoneType BoneType;
    public bool Apply = true;

    /// <summary>Anew in each frame, so that one sees at once what a change does.</summary>
    public bool EnableLiveConfiguration;

    public BoneJointSettings JointSettings = new();
    public BoneAnimationSettings AnimationSettings = new();
    public BoneHealthSettings HealthSettings = new();
}

/// <summary>Limits of a configurable joint: metres, and degrees to both sides.</summary>
public sealed class BoneJointSettings
{
    public bool Apply = true;
    public float DistanceLimit = 0.1f;
    public Vector2 SwingLimits = new(-90, 90), TwistLimits = new(-90, 90);
}

public sealed class BoneHealthSettings
{
    public bool Apply = true;
    public int MaxHealth = 100;
    public bool IsInvulnerable;
}
