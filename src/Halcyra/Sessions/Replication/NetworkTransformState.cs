using System.Numerics;

namespace Halcyra.Sessions;

/// <summary>Where something was at one moment, and how it moved.</summary>
public sealed class NetworkTransformState : BufferedState
{
    /// <summary>Velocities are taken over once; from then on physics goes on with them.</summary>
    public bool HasBeenProcessed;

    public Vector3 Position, Velocity, AngularVelocity;
    public Quaternion Rotation = Quaternion.Identity;

    public override void Clear() => HasBeenProcessed = false;
}
