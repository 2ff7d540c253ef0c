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

    public bool SteerAwayFromTarget;

    /// <summary>Below 0 it goes backwards.</summary>
    public float AccelerationSign = 1;

    /// <summary>A change of direction turns the wheel too, or it would undo what it has turned so far.</summary>
    float steeringSign;

    public override void Enter()
    {
        startingPosition = lastPosition = Car.Transform.Position;
        startTime = lastProgressTime = Clock.Time;
        steeringSign = -1;
        Owner.ObstacleAvoider.ObstacleLayerMask = LayerMask.All;
    }

    public override void Update()
    {
        var position = Car.Transform.Position;
        float distance = DistanceFromTarget ? Owner.TrackingInfo.DistanceToTarget : Vector3.Distance(position, startingPosition);
        if (distance > DesiredDistance || Clock.Time - startTime > MaxDistancingTime)
        {
            StateMachine.ChangeToPreviousState();
            return;
        }
        if (Vector3.Distance(position, lastPosition) > Progress) (lastPosition, lastProgressTime) = (position, Clock.Time);
        else if (Clock.Time - lastProgressTime > Patience) TurnBack();
        var avoider = Owner.ObstacleAvoider;
        avoider.Update(AccelerationSign);
        if (!avoider.IsAvoidingObstacle) Owner.SetSteerAngle(SteerAwayFromTarget ? steeringSign * Owner.TrackingInfo.AngleToTarget : 0);
        if (avoider.ShouldBrake) return;
        Owner.SetAcceleration(AccelerationSign);
        Owner.SetNitroEnabled(false);
    }

    void TurnBack()
    {
        (AccelerationSign, steeringSign) = (-AccelerationSign, -steeringSign);
        lastProgressTime = Clock.Time;
    }
}
