/*
 * Tests a physical body that is driven after an animated rig. The constructor builds a trunk, an
 * arm jointed to it and a rig with bones of the same names, then lets it settle and checks that
 * nothing complained. One test turns the rig's arm and watches the body follow; the other kills
 * the arm, restores its joint and revives it. Both read the arm through Arm, which fails loudly if
 * the body doesn't know it.
 */
using System.Numerics;
using Halcyra.Characters;
using Runtime.Physics;

namespace Tests.Characters;

/// <summary>A trunk and an arm that hangs from it, and a rig that shows where both should be.</summary>
public class RagdollTests : HostTest
{
    readonly FigureBody body;
    readonly Transform rigArm;
    Bone Arm => body.TryGetBone(BoneType.LeftUpperArm, out var arm) ? arm : throw new InvalidOperationException();

    public RagdollTests()
    {
        var figure = SceneObject.Create("Figure");
        // Kept inactive until every limb, joint and setting is in place, so that the components
        // start with a complete figure.
        figure.IsActive = false;
        var trunk = Limb(figure, "SpineBone", 0);
        var joint = Limb(figure, "UpperArm.l", 1).Object.Add<CharacterJoint>();
        (joint.ConnectedBody, joint.Axis, joint.LowTwist, joint.HighTwist, joint.Swing1, joint.Swing2) = (trunk, Vector3.UnitZ, -170, 170, 170, 170);
        var rig = SceneObject.Create("Rig", figure.Transform).Add<Rig>();
        SceneObject.Create("SpineBone", rig.Transform);
        rigArm = SceneObject.Create("UpperArm.l", rig.Transform).Transform;
        // One unit along x, where the arm of the body also begins, so that rig and body agree at
        // the start.
        rigArm.LocalPosition = Vector3.UnitX;
        body = figure.Add<FigureBody>();
        (body.Rig, body.UseConfigurableJoints) = (rig, true);
        (body.AnimationSettings.MovementSpeed, body.AnimationSettings.RotationSpeed) = (40, 40);
        figure.Add<RagdollAnimator>().Body = body;
        figure.IsActive = true;
        Pass(0.2);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The trunk, with side 0, is a box of length 1 around its origin. The arm, with side 1, is 2
    /// long and centred 1 along x, so it reaches from its origin outwards and turns about its
    /// shoulder.
    /// </summary>
    static RigidBody Limb(SceneObject figure, string name, float side)
    {
        var limb = SceneObject.Create(name, figure.Transform);
        limb.Transform.LocalPosition = new(side, 0, 0);
        var hull = limb.Add<BoxCollider>();
        (hull.Center, hull.Size) = (new(side, 0, 0), new(1 + side, 0.3f, 0.3f));
        limb.Add<RigidBody>().Mass = 5;
        return limb.Get<RigidBody>()!;
    }

    /// <summary>
    /// The arm turns from +x towards -z, where the crate lies in its path. It must end within 10
    /// degrees of the rig and have moved the crate by more than 0.3, while the trunk keeps its
    /// height.
    /// </summary>
    [Fact]
    public void Bones_follow_the_rig_and_sweep_along_what_is_in_their_way()
    {
        var crate = SceneObject.Create("Crate");
        crate.Transform.Position = new(2, 0, -1.5f);
        crate.Add<BoxCollider>();
        crate.Add<RigidBody>().UsesGravity = false;
        // 21 steps of 0.02 seconds, so the rig sweeps over 0.42 seconds instead of jumping to 80
        // degrees.
        for (int degrees = 0; degrees <= 80; degrees += 4)
        {
            rigArm.LocalRotation = Maths.Rotation(0, degrees, 0);
            Pass(0.02);
        }
        // Gives the body time to catch up with the rig.
        Pass(0.3);
        Assert.True(Maths.Angle(rigArm.Rotation, Arm.Transform.Rotation) < 10);
        Assert.True(Vector3.Distance(crate.Transform.Position, new(2, 0, -1.5f)) > 0.3f);
        Assert.Equal(0, body.Bones.Values[0].Transform.Position.Y, 0.05f);
    }

    /// <summary>
    /// The dead arm must sink while the trunk stays up, which shows that the joint still holds it.
    /// </summary>
    [Fact]
    public void A_dead_arm_hangs_by_the_one_joint_it_has_until_it_is_revived()
    {
        Arm.TakeDamage(new() { Damage = 100 });
        Pass(0.6); // Then it swings up on the other side.
        // Right points along the arm, so this means more than 30 degrees below level.
        Assert.True(Arm.Transform.Right.Y < -0.5f);
        Assert.Equal(0, body.Bones.Values[0].Transform.Position.Y, 0.1f);
        Arm.SetJointEnabled(true);
        var joints = new List<LimbJoint>();
        Arm.Object.GetAll(joints);
        // Enabling the joint must leave exactly one, of the configurable kind, with the axis that
        // the character joint was given.
        Assert.Equal(Vector3.UnitZ, Assert.IsType<ConfigurableJoint>(Assert.Single(joints)).Axis);
        Arm.Revive();
        Pass(1);
        // Level again, as the rig's arm never moved in this test.
        Assert.Equal(0, Arm.Transform.Right.Y, 0.1f);
    }
}
