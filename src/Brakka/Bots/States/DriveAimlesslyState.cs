/*
 * Two actions that set the car's controls anew at each update: one roams at DesiredSpeedKmh, the
 * other holds gas and steering at zero. While the obstacle avoider is at work, the roaming one
 * picks no way of its own.
 */
namespace Brakka.Bots;

/// <summary>Drives at some speed to where there is room, and round whatever comes.</summary>
public sealed class DriveAimlesslyState : ActionState
{
    /// <summary>Km/h that it doesn't care about.</summary>
    const float Deadzone = 5;

    public float DesiredSpeedKmh = 75;

    public override void Enter() => Owner.ObstacleAvoider.ObstacleLayerMask = Owner.WorldLayer | Layers.Find("Default") | Layers.Find("Vehicles");

    public override void Update()
    {
        Owner.ObstacleAvoider.Update(1);
        Owner.SetNitroEnabled(false);
        if (!Owner.ObstacleAvoider.IsAvoidingObstacle)
        {
            // Without an open way the update ends here, so neither the speed nor BackOffWhenStuck
            // interferes with LeaveCorner.
            if (Owner.FindOpenWay() is not { } way)
            {
                Owner.LeaveCorner();
                return;
            }
            Owner.SetSteerAngle(way);
        }
        if (!Owner.ObstacleAvoider.ShouldBrake) Owner.MoveTowardsSpeed(DesiredSpeedKmh, Deadzone);
        Owner.BackOffWhenStuck();
    }
}

public sealed class StandStillState : ActionState
{
    public override void Update()
    {
        Owner.SetAcceleration(0);
        Owner.SetSteerAngle(0);
        Owner.SetNitroEnabled(false);
    }
}
