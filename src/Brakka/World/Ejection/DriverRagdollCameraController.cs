using System.Numerics;
using Halcyra.World;

namespace Brakka.World;

/// <summary>Flies along behind a thrown driver. It goes by his way, since he himself tumbles.</summary>
public sealed class DriverRagdollCameraController : CameraController
{
    /// <summary>Metres behind him and above.</summary>
    public float Distance = 6.5f, Height = 1.8f;

    /// <summary>Metres in front of him that it looks at.</summary>
    public float Foresight = 6;

    /// <summary>The part of a turn that it makes up for in a second.</summary>
    public float TurnDamping = 4;

    /// <summary>Metres per second: a slower driver has no way that one could see.</summary>
    const float LeastSpeed = 3;

    Vector3 heading;

    public override string GetId() => "DRIVER_RAGDOLL";

    public override void OnControlStarted() => heading = GetHeading() ?? Flat(Vector3.Transform(Vector3.UnitZ, CameraRotation));

    protected override void UpdatePose()
    {
        var driver = ((DriverRagdoll)Pawn).Torso.Transform.Position;
        if (GetHeading() is { } wanted) heading = Flat(Vector3.Lerp(heading, wanted, Math.Min(TurnDamping * Clock.Delta, 1)));
        CameraPosition = driver - heading * Distance + Vector3.UnitY * Height;
        CameraRotation = Maths.LookRotation(driver + heading * Foresight - CameraPosition);
    }

    Vector3? GetHeading()
    {
        var velocity = ((DriverRagdoll)Pawn).Torso.Velocity with { Y = 0 };
        return velocity.Length() > LeastSpeed ? Vector3.Normalize(velocity) : null;
    }

    static Vector3 Flat(Vector3 way)
    {
        way.Y = 0;
        return way.LengthSquared() > 1e-6f ? Vector3.Normalize(way) : Vector3.UnitZ;
    }
}
