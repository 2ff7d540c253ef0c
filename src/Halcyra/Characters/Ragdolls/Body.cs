using System.Diagnostics.CodeAnalysis;
using Runtime.Physics;

namespace Halcyra.Characters;

public sealed class BoneCollection
{
    public Transform? Root;
    public Bone[] Values = [];
}

/// <summary>A figure of bones, each with a weight, a joint and a health of its own. It knows them, and which bone of its rig each one follows.</summary>
public abstract class Body : Component
{
    public Rig? Rig;

    /// <summary>Their joints give way a little, as far as a preset says.</summary>
    public bool UseConfigurableJoints;

    public BodyPreset? Preset;

    /// <summary>For each bone that has none of its own.</summary>
    public RagdollAnimationSettings AnimationSettings = new();

    readonly Dictionary<string, Bone> bonesByName = [];
    readonly Dictionary<BoneType, Bone> bonesByType = [];
    readonly HashSet<RigidBody> boneRigidbodies = [];
    bool hasInitialized;

    public abstract BoneCollection GetBones();

    /// <summary>Others may ask for a bone before the body is created.</summary>
    public void EnsureInitialized()
    {
        if (hasInitialized) return;
        hasInitialized = true;
        if (GetBones().Values.Length == 0) GenerateBones();
        CacheBones();
        PairWithRig();
        ApplyPreset(Preset);
    }

    /// <summary>Of two bones of one kind, the later one.</summary>
    public bool TryGetBone(BoneType type, [NotNullWhen(true)] out Bone? bone)
    {
        EnsureInitialized();
        return bonesByType.TryGetValue(type, out bone);
    }

    public bool TryGetBone(string name, [NotNullWhen(true)] out Bone? bone)
    {
        EnsureInitialized();
        return bonesByName.TryGetValue(name, out bone);
    }

    public bool HasRigidbody(RigidBody rigidbody) => boneRigidbodies.Contains(rigidbody);

    public void SetInterpolationEnabled(bool isEnabled)
    {
        foreach (var bone in GetBones().Values)
            if (bone.Rigidbody.Exists()) bone.Rigidbody.IsBlended = isEnabled;
    }

    public void ApplyPreset(BodyPreset? preset)
    {
        if (!preset.Exists()) return;
        if (preset.AnimationSettings.Apply) AnimationSettings = preset.AnimationSettings.AnimationSettings with { };
        foreach (var bonePreset in preset.BonePresets)
            if (TryGetBone(bonePreset.BoneType, out var bone)) bone.SetPreset(bonePreset);
            else Log.Warning($"Could not apply joint settings to bone {bonePreset.BoneType} because the bone could not be found on the body.", this);
    }

    /// <summary>Makes a bone of everything below the root, but for the rig.</summary>
    public void GenerateBones()
    {
        var bones = GetBones();
        foreach (var limb in Rig.Below(bones.Root.OrNull() ?? Transform).ToArray())
            if (!Rig.Exists() || limb != Rig.Transform && !limb.IsBelow(Rig.Transform)) limb.Object.GetOrAdd<Bone>();
        CacheBoneReferences();
        AssignBoneTypes();
    }

    public void CacheBoneReferences()
    {
        var found = new List<Bone>();
        (GetBones().Root.OrNull() ?? Transform).Object.GetAll(found);
        GetBones().Values = [.. found];
    }

    public void AssignBoneTypes()
    {
        foreach (var bone in GetBones().Values) bone.ConfigureBoneType();
    }

    protected override void OnCreate() => EnsureInitialized();

    void CacheBones()
    {
        foreach (var bone in GetBones().Values)
        {
            bone.EnsureInitialized(); // It wakes after its body.
            bonesByName[bone.Name] = bonesByType[bone.Type] = bone;
            if (bone.Rigidbody.Exists()) boneRigidbodies.Add(bone.Rigidbody);
            bone.SetBody(this);
        }
    }

    void PairWithRig()
    {
        if (!Rig.Exists()) return;
        foreach (var rigBone in Rig.GetBones())
            if (bonesByName.TryGetValue(rigBone.Name, out var bone)) bone.RigBone = rigBone;
            else Log.Warning($"Failed to pair rig bone \"{rigBone.Name}\" with the body because the bone does not exist on the body.", this);
    }
}

/// <summary>The driver, upright: see "Characters/Figure". Unless his file lists bones, each limb becomes one.</summary>
public sealed class FigureBody : Body
{
    public BoneCollection Bones = new();

    /// <summary>An arm or a leg goes limp as a whole, whichever bone of it dies.</summary>
    public bool LimbsHangWhole;

    public override BoneCollection GetBones() => Bones;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!LimbsHangWhole) return;
        foreach (var bone in Bones.Values) bone.OnDeath += _ => LetHang(bone);
    }

    void LetHang(Bone dead)
    {
        foreach (var bone in Bones.Values)
            if (HangsOn(bone, dead) || HangsOn(dead, bone) && bone.Get<LimbJoint>().Exists()) bone.Die(); // The trunk hangs on nothing, and stays.
    }

    static bool HangsOn(Bone limb, Bone carrier) => carrier.Rigidbody.Exists() && limb.Get<LimbJoint>().OrNull()?.ConnectedBody == carrier.Rigidbody;
}
