/*
 * Keeps the state of one limb: its rigidbody, joint, health and whether it follows the rig.
 * EnsureInitialized finds the parts and links the health events; OnCreate calls it, and SetPreset
 * does so too in case it comes earlier. A preset flows through Configure into joint, health and
 * animation settings, once when set and at each tick while it is live. Death sets
 * isAnimationPaused and Revive clears it, and UpdateAnimation does nothing while it is set.
 */
using Halcyra.World;
using Runtime.Physics;

namespace Halcyra.Characters;

/// <summary>One part of a <see cref="Body"/>. It follows its rig until it dies or is switched off; then it hangs from its joint.</summary>
public sealed partial class Bone : Component, IHealth, ICollisionListener
{
    /// <summary>
    /// Names must match exactly, upper and lower case included.
    /// </summary>
    static readonly Dictionary<string, BoneType> boneTypesByName = new()
    {
        ["SpineBone"] = BoneType.Spine, ["Neck"] = BoneType.Neck, ["Head"] = BoneType.Head, ["Head_end"] = BoneType.HeadEnd,
        ["Shoulder.l"] = BoneType.LeftShoulder, ["UpperArm.l"] = BoneType.LeftUpperArm, ["LowerArm.l"] = BoneType.LeftLowerArm,
        ["Hand.l"] = BoneType.LeftHand, ["Hand.l_end"] = BoneType.LeftHandEnd,
        ["Shoulder.r"] = BoneType.RightShoulder, ["UpperArm.r"] = BoneType.RightUpperArm, ["LowerArm.r"] = BoneType.RightLowerArm,
        ["Hand.r"] = BoneType.RightHand, ["Hand.r_end"] = BoneType.RightHandEnd,
        ["Hip.l"] = BoneType.LeftHip, ["UpperLeg.l"] = BoneType.LeftUpperLeg, ["LowerLeg.l"] = BoneType.LeftLowerLeg,
        ["Foot.l"] = BoneType.LeftFoot, ["Foot.l_end"] = BoneType.LeftFootEnd,
        ["Hip.r"] = BoneType.RightHip, ["UpperLeg.r"] = BoneType.RightUpperLeg, ["LowerLeg.r"] = BoneType.RightLowerLeg,
        ["Foot.r"] = BoneType.RightFoot, ["Foot.r_end"] = BoneType.RightFootEnd,
    };

    /// <summary>None: the one beside it, if any.</summary>
    public RigidBody? Rigidbody;

    public BoneType Type;

    /// <summary>Its own way to follow.</summary>
    public BoneAnimationSettings AnimationSettings = new() { Apply = false };

    readonly HealthModule health = new();
    /// <summary>
    /// Taken from the joint found at initialization. Stays null if there was none, and then
    /// SetJointEnabled has nothing to build from.
    /// </summary>
    CharacterJointSettings? characterJointSettings;
    LimbJoint? joint;
    Body? body;
    BonePreset? preset;
    bool isAnimationPaused, hasInitialized;

    public event Action<DamageEvent>? OnDamaged;
    public event Action<DamageEvent>? OnDeath;
    public event Action<Bone, PhysicsCollision>? OnCollision;

    /// <summary>What it follows.</summary>
    public Transform? RigBone { get; set; }

    public Body? Body { get => body; set => SetBody(value); }
    public BonePreset? Preset { get => preset; set => SetPreset(value); }
    public bool IsAnimationPaused { get => isAnimationPaused; set => SetAnimationPaused(value); }

    public bool IsInvulnerable => health.IsInvulnerable;
    public bool IsAlive { get => health.IsAlive; set => health.IsAlive = value; }
    public int Health { get => health.Health; set => health.Health = value; }
    public int MaxHealth { get => health.MaxHealth; set => health.MaxHealth = value; }

    public static bool TryGetBoneType(string name, out BoneType type) => boneTypesByName.TryGetValue(name, out type);

    /// <summary>
    /// Later calls return at once; running twice would subscribe to the health events twice and
    /// report each hurt double.
    /// </summary>
    public void EnsureInitialized()
    {
        if (hasInitialized) return;
        hasInitialized = true;
        // A rigidbody assigned beforehand wins over the one on the same object.
        Rigidbody = Rigidbody.OrNull() ?? Get<RigidBody>();
        joint = Get<LimbJoint>();
        // Recorded while the joint is there, since a broken or replaced one can no longer be
        // asked.
        if (joint.Exists()) characterJointSettings = new(joint);
        health.Configure(Object);
        health.OnDamaged += hurt => OnDamaged.InvokeEach(hurt);
        health.OnDeath += OnDeathInternal;
        SetAnimationPaused(false);
    }

    /// <summary>The first one stays.</summary>
    public void SetBody(Body? newBody)
    {
        // A missing body is ignored, so null doesn't detach the bone. A new one is taken only once
        // the old one no longer exists.
        if (body.Exists() || !newBody.Exists()) return;
        body = newBody;
        if (newBody.UseConfigurableJoints) ReplaceCharacterJoint();
    }

    public void SetPreset(BonePreset? newPreset)
    {
        // Null doesn't clear the preset, and setting the same one again doesn't reapply it.
        if (!newPreset.Exists() || newPreset == preset) return;
        preset = newPreset;
        // Configure works on the joint, which is still unknown if the preset is set before
        // OnCreate.
        EnsureInitialized();
        Configure(newPreset);
    }

    public void Configure(BonePreset settings)
    {
        // This switch covers the whole preset; each of the three parts has a further one of its
        // own.
        if (!settings.Apply) return;
        ConfigureJoint(settings.JointSettings);
        ConfigureHealth(settings.HealthSettings);
        ConfigureAnimationSettings(settings.AnimationSettings);
    }

    /// <summary>A character joint stays as it was made.</summary>
    public void ConfigureJoint(BoneJointSettings settings)
    {
        if (!settings.Apply || joint.OrNull() is not ConfigurableJoint limited) return;
        // Swing limits lose their sign, so -30 counts as 30, while the twist limits keep theirs as
        // a low and a high end.
        limited.LinearLimit = settings.DistanceLimit;
        (limited.LowTwist, limited.HighTwist) = (settings.TwistLimits.X, settings.TwistLimits.Y);
        (limited.Swing1, limited.Swing2) = (MathF.Abs(settings.SwingLimits.X), MathF.Abs(settings.SwingLimits.Y));
    }

    /// <summary>Its present health stays.</summary>
    public void ConfigureHealth(BoneHealthSettings settings)
    {
        if (settings.Apply) (health.MaxHealth, health.IsGodModeEnabled) = (settings.MaxHealth, settings.IsInvulnerable);
    }

    public void ConfigureAnimationSettings(BoneAnimationSettings settings)
    {
        // A with expression copies one level only, so the inner settings get their own copy.
        // Changes on this bone then don't reach the preset that other bones may share.
        if (settings.Apply) AnimationSettings = settings with { AnimationSettings = settings.AnimationSettings with { } };
    }

    public void ConfigureBoneType()
    {
        // An unknown name leaves Type as it was.
        if (TryGetBoneType(Name, out var type)) Type = type;
        else Log.Warning($"Could not auto-configure the bone type of bone \"{Name}\".", this);
    }

    /// <summary>Off, it hangs on nothing. A joint that has broken is made anew.</summary>
    public void SetJointEnabled(bool isEnabled)
    {
        // An existing joint is only switched. Switching off a lost one does nothing, and switching
        // on builds it from the recorded settings.
        if (joint.Exists()) joint.IsEnabled = isEnabled;
        else if (isEnabled) joint = characterJointSettings?.AddCharacterJoint(Object);
    }

    public void SetAnimationPaused(bool isPaused)
    {
        // The flag only stops UpdateAnimation; joint and velocities are left alone, so the limb
        // keeps the motion it had.
        isAnimationPaused = isPaused;
        if (Rigidbody.Exists()) Rigidbody.IsBlended = isPaused;
    }

    public void TakeDamage(DamageEvent damageEvent) => health.TakeDamage(damageEvent);
    public void ResetHealth() => health.ResetHealth();
    public void Die() => health.Die();

    public void Revive()
    {
        health.Revive();
        SetAnimationPaused(false);
    }

    /// <summary>
    /// Passes the bone along, so that one handler can serve many bones and still tell them apart.
    /// </summary>
    public void OnPhysicsCollisionEnter(PhysicsCollision collision) => OnCollision?.Invoke(this, collision);

    protected override void OnCreate() => EnsureInitialized();

    protected override void Tick()
    {
        // Runs at each tick, so a live preset overwrites what was set by hand in the parts it
        // applies.
        if (preset.OrNull() is { EnableLiveConfiguration: true } live) Configure(live);
    }

    void OnDeathInternal(DamageEvent damageEvent)
    {
        // Pauses before telling the listeners: one that revives the bone at once would otherwise
        // see it paused again afterwards.
        SetAnimationPaused(true);
        OnDeath.InvokeEach(damageEvent);
    }

    void ReplaceCharacterJoint()
    {
        // Only a character joint is replaced, so a second call finds the configurable one and
        // leaves it.
        if (joint.OrNull() is not CharacterJoint former) return;
        former.Destroy();
        // The settings can't be null here, because a joint is only ever held once they were
        // recorded.
        joint = characterJointSettings!.AddConfigurableJoint(Object);
    }
}
