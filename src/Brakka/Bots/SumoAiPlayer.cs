using System.Numerics;
using Runtime.Physics;

namespace Brakka.Bots;

/// <summary>Wrecks like the others, but minds rails and the edge.</summary>
public sealed class SumoAiPlayer : DestructionAiPlayer
{
    /// <summary>Metres ahead that it wants to have ground, for each square of its speed in metres per second, and at rest.</summary>
    const float BrakingDistance = 1 / 12f, Margin = 4.5f;

    /// <summary>Metres from which it looks down, and how far.</summary>
    const float EyesUp = 2, Depth = 5;

    /// <summary>Seconds that it backs off from the edge.</summary>
    const float BackingTime = 1.2f;

    /// <summary>Metres per second.</summary>
    const float Rest = 1;

    /// <summary>What one can drive on.</summary>
    public LayerMask GroundLayer;

    double backingEndTime;
    float backingSign;

    protected override void RegisterStates()
    {
        base.RegisterStates();
        StateManager.RegisterAction(new SumoSeekState(), BrakkaActions.Seek);
    }

    protected override void UpdateAi()
    {
        base.UpdateAi();
        if (Clock.Time < backingEndTime) Back();
        else MindEdge();
    }

    void MindEdge()
    {
        float speed = Car!.SignedSpeedMs, way = MathF.Abs(speed) > Rest ? MathF.Sign(speed) : MathF.Sign(GetAccelerationAxis());
        if (way == 0 || HasGround(Car.Transform.Forward * (way * (speed * speed * BrakingDistance + Margin)))) return;
        if (MathF.Abs(speed) > Rest)
        {
            SetBrake(1);
            SetNitroEnabled(false);
            return;
        }
        (backingEndTime, backingSign) = (Clock.Time + BackingTime, -way);
        Back();
    }

    void Back()
    {
        SetAcceleration(backingSign);
        SetNitroEnabled(false);
    }

    bool HasGround(Vector3 ahead) =>
        PhysicsWorld.RayCast(Car!.Transform.Position + ahead + EyesUp * Vector3.UnitY, -Vector3.UnitY, out _, EyesUp + Depth, GroundLayer);
}

/// <summary>Swerves from rails first. Cars ahead are what it came for.</summary>
public sealed class SumoSeekState : SeekState
{
    protected override void UpdateSeek()
    {
        var avoider = Owner.ObstacleAvoider;
        avoider.AvoidCars = false;
        avoider.Update(1);
        if (!avoider.IsAvoidingObstacle) base.UpdateSeek();
    }
}
