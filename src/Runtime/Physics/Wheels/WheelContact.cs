using System.Numerics;

namespace Runtime.Physics;

/// <summary>Where a wheel stands. In the air the normal is zero.</summary>
/// <param name="Forward">Where the wheel rolls, along the ground.</param>
/// <param name="Force">With which the suspension pushes, in newtons.</param>
/// <param name="ForwardSlip">In the units of the friction curve: how much faster the tyre turns than it rolls.</param>
/// <param name="SidewaysSlip">In the units of the friction curve: how much of its speed goes sideways.</param>
public readonly record struct WheelContact(
    Collider? Collider, Vector3 Point, Vector3 Normal, Vector3 Forward = default, float Force = 0, float ForwardSlip = 0, float SidewaysSlip = 0)
{
    public bool IsGrounded => Normal != default;
}
