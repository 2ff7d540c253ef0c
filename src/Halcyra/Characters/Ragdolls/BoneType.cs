namespace Halcyra.Characters;

/// <summary>Which part of a figure a bone is. Other files name them by these words.</summary>
public enum BoneType
{
    Other,
    Spine, Neck, Head, HeadEnd,
    LeftShoulder, LeftUpperArm, LeftLowerArm, LeftHand, LeftHandEnd,
    RightShoulder, RightUpperArm, RightLowerArm, RightHand, RightHandEnd,
    LeftHip, LeftUpperLeg, LeftLowerLeg, LeftFoot, LeftFootEnd,
    RightHip, RightUpperLeg, RightLowerLeg, RightFoot, RightFootEnd,
}
