using System.Numerics;
using Runtime.Physics;

namespace Brakka.Bots;

// Keeps out of pits, and on a platform.
public abstract partial class BrakkaAiPlayer
{
    /// <summary>Metres ahead that it wants to have ground, for each square of its speed in metres per second, and at rest.</summary>
    const float BrakingDistance = 1 / 12f, Margin = 4.5f;

    /// <summary>Metres from which it looks down, so that a hill ahead is ground as well, and how far.</summary>
    const float EyesUp = 6, Depth = 5;

    /// <summary>Seconds that it backs off from the edge.</summary>
    const float BackingTime = 1.8f;

    /// <summary>Metres per second.</summary>
    const float Rest = 1;

    /// <summary>What one can drive on. Without it there are no edges.</summary>
    public LayerMask GroundLayer;

    double backingEndTime;
    float backingSign;

    void MindEdge()
    {
        if (Clock.Time < backingEndTime)
        {
            BackFromEdge();
            return;
        }
        float speed = Car!.SignedSpeedMs, way = MathF.Abs(speed) > Rest ? MathF.Sign(speed) : MathF.Sign(GetAccelerationAxis());
        var ahead = Car.Transform.Forward * way;
        float look = speed * speed * BrakingDistance + Margin;
        if (way == 0 || HasGround(ahead * look) || !IsFree(GetRaycastOrigin(), ahead, look)) return; // Behind a wall there needn't be any.
        if (MathF.Abs(speed) > Rest)
        {
            SetBrake(1);
            SetNitroEnabled(false);
            return;
        }
        (backingEndTime, backingSign) = (Clock.Time + BackingTime, -way);
        BackFromEdge();
    }

    /// <summary>So that it then faces its target.</summary>
    void BackFromEdge()
    {
        SetAcceleration(backingSign);
        SetSteerAngle(backingSign * TrackingInfo.AngleToTarget);
        SetNitroEnabled(false);
    }

    bool HasGround(Vector3 ahead) => GroundLayer == LayerMask.None
        || PhysicsWorld.RayCast(Car!.Transform.Position + ahead + EyesUp * Vector3.UnitY, -Vector3.UnitY, out _, EyesUp + Depth, GroundLayer);
}
