using System.Numerics;

namespace Brakka.Bots;

/// <summary>Gets some metres away: from the target, to have room for another go, or from a spot where it was stuck.</summary>
public sealed class DistanceState : ActionState
{
    /// <summary>Seconds without so many metres of progress, after which it tries the other way.</summary>
    const float Patience = 0.7f, Progress = 0.5f;

    Vector3 startingPosition, lastPosition;
    double startTime, lastProgressTime;

    /// <summary>Metres and seconds: the first to be reached ends it.</summary>
    public float DesiredDistance = 10, MaxDistancingTime = 3;

    /// <summary>Otherwise it counts from where it began.</summary>
    public bool DistanceFromTarget;

    /// <summary>Backwards, so that it then faces it. Otherwise it steers round obstacles only.</summary>
    public bool SteerAwayFromTarget;

    /// <summary>Below 0 it goes backwards.</summary>
    public float AccelerationSign = 1;

    public override void Enter()
    {
        startingPosition = lastPosition = Car.Transform.Position;
        startTime = lastProgressTime = Clock.Time;
        Owner.ObstacleAvoider.ObstacleLayerMask = LayerMask.All;
    }

    public override void Update()
    {
        var position = Car.Transform.Position;
        float distance = DistanceFromTarget ? Owner.TrackingInfo.DistanceToTarget : Vector3.Distance(position, startingPosition);
        if (distance > DesiredDistance || Clock.Time - startTime > MaxDistancingTime || SteerAwayFromTarget && IsBlocked(position))
        {
            StateMachine.ChangeToPreviousState();
            return;
        }
        if (Vector3.Distance(position, lastPosition) > Progress) (lastPosition, lastProgressTime) = (position, Clock.Time);
        else if (Clock.Time - lastProgressTime > Patience) (AccelerationSign, lastProgressTime) = (-AccelerationSign, Clock.Time);
        Owner.SetNitroEnabled(false);
        if (SteerAwayFromTarget) Owner.SetSteerAngle(AccelerationSign * Owner.TrackingInfo.AngleToTarget);
        else if (!AvoidObstacles()) return;
        Owner.SetAcceleration(AccelerationSign);
    }

    /// <summary>That was all the room there is.</summary>
    bool IsBlocked(Vector3 position) => Vector3.Distance(position, startingPosition) > Progress && Owner.IsWayBlocked(AccelerationSign);

    /// <returns>Whether it can go on, and needn't brake.</returns>
    bool AvoidObstacles()
    {
        var avoider = Owner.ObstacleAvoider;
        avoider.Update(AccelerationSign);
        return !avoider.ShouldBrake;
    }
}
