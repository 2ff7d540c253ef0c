/*
 * Remembers the values of a joint so that Bone can rebuild it after it broke or swap it for
 * another kind. The constructor reads everything at once, and both public methods pass through
 * Add, which writes the values onto a new component.
 */
using System.Numerics;
using Runtime.Physics;

namespace Halcyra.Characters;

/// <summary>What a joint was like, to make another one like it.</summary>
public sealed class CharacterJointSettings(LimbJoint joint)
{
    /// <summary>
    /// Field initializers copy the values during construction, so the joint itself isn't kept and
    /// may be destroyed afterwards.
    /// </summary>
    readonly RigidBody? connectedBody = joint.ConnectedBody;
    readonly Vector3 anchor = joint.Anchor, axis = joint.Axis, swingAxis = joint.SwingAxis;
    readonly Vector3? connectedAnchor = joint.ConnectedAnchor;
    readonly float lowTwist = joint.LowTwist, highTwist = joint.HighTwist, swing1 = joint.Swing1, swing2 = joint.Swing2;
    readonly float breakForce = joint.BreakForce, breakTorque = joint.BreakTorque;
    readonly LimitSpring twistSpring = joint.TwistSpring, swingSpring = joint.SwingSpring;
    readonly bool enableCollision = joint.EnableCollision;

    public CharacterJoint AddCharacterJoint(SceneObject limb) => Add<CharacterJoint>(limb);
    public ConfigurableJoint AddConfigurableJoint(SceneObject limb) => Add<ConfigurableJoint>(limb);

    /// <summary>
    /// Sets only what LimbJoint offers, so one method serves both kinds. It removes no joint
    /// already on the limb; that is up to the caller.
    /// </summary>
    T Add<T>(SceneObject limb) where T : LimbJoint, new()
    {
        var made = limb.Add<T>();
        (made.ConnectedBody, made.Anchor, made.ConnectedAnchor) = (connectedBody, anchor, connectedAnchor);
        (made.Axis, made.SwingAxis) = (axis, swingAxis);
        (made.LowTwist, made.HighTwist, made.Swing1, made.Swing2) = (lowTwist, highTwist, swing1, swing2);
        (made.TwistSpring, made.SwingSpring) = (twistSpring, swingSpring);
        (made.BreakForce, made.BreakTorque, made.EnableCollision) = (breakForce, breakTorque, enableCollision);
        return made;
    }
}
