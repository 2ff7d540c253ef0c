namespace Brakka.Bots;

public sealed class FollowPathState : GoalState
{
    public override void Enter() => Owner.StateManager.ChangeAction(BrakkaActions.Seek);

    public override void Update() => Owner.BackOffWhenStuck();
}

/// <summary>Keeps to the line, as fast as its bends allow. Who has lost it looks for a way back like everybody else.</summary>
public sealed class RaceSeekState : SeekState
{
    /// <summary>Metres per second, and degrees to the guide point.</summary>
    const float Lost = 5, LostAngle = 50;

    /// <summary>Metres per second that it may be too fast before it brakes, and too slow before it burns nitro.</summary>
    const float TooFast = 2, TooSlow = 6;

    protected override void UpdateSeek()
    {
        if (Car.SignedSpeedMs < Lost || Tracking.AbsAngleToTarget > LostAngle)
        {
            base.UpdateSeek();
            return;
        }
        ((RaceAiPlayer)Owner).ChooseLane();
        float missing = ((RaceAiPlayer)Owner).GetSafeSpeed() - Car.SignedSpeedMs;
        Owner.SteerTowardsTarget();
        Owner.SetNitroEnabled(missing > TooSlow);
        if (missing < -TooFast) Owner.SetBrake(1);
        else Owner.SetAcceleration(missing > 0 ? 1 : 0);
    }
}
