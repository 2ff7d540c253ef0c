namespace Brakka.Bots;

/// <summary>Drives into its target, with nitro once that lies ahead, and round what stands between them.</summary>
public class SeekState : ActionState
{
    /// <summary>Metres from which one can't turn towards something, km/h that are too much for a sharp turn, and up to which one backs into it.</summary>
    const float Near = 10, TurningSpeed = 50, ReverseSpeed = 5;

    protected virtual TrackingInfo Tracking => Owner.TrackingInfo;

    public override void Update()
    {
        if (Owner.Target.Exists()) UpdateSeek();
    }

    protected virtual void UpdateSeek()
    {
        var (tracking, car) = (Tracking, Car);
        bool isReverse = tracking.AbsAngleToTarget > 90 && car.SignedSpeedKmh < ReverseSpeed && tracking.DistanceToTarget < Near;
        if ((isReverse ? tracking.ReverseAngleToTarget : Owner.FindFreeWay(tracking.AngleToTarget, tracking.DistanceToTarget)) is not { } angle)
        {
            Owner.LeaveCorner();
            return;
        }
        Owner.SetSteerAngle(angle);
        bool isAhead = MathF.Abs(angle) < car.MaxSteerAngle;
        Owner.SetNitroEnabled(isAhead && !isReverse && angle == tracking.AngleToTarget);
        if (!isReverse && Owner.IsTooFastForWall(tracking)) Owner.Brake();
        else if (isAhead) Owner.SetAcceleration(isReverse ? -1 : 1);
        else Turn(isReverse, MathF.Abs(angle));
    }

    void Turn(bool isReverse, float angle)
    {
        float speed = Car.SignedSpeedKmh, way = isReverse ? -1 : 1;
        if (speed * way < -0.5f || MathF.Abs(speed) > TurningSpeed) Owner.SetBrake(1);
        else if (Owner.TrackingInfo.DistanceToTarget < Near) Owner.KeepDistance(way);
        else Owner.SetAcceleration(way * Maths.Lerp(1, 0.9f, Maths.InverseLerp(Car.MaxSteerAngle, 90, angle)));
    }
}
