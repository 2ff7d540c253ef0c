namespace Brakka.Bots;

/// <summary>Wrecks like the others, but minds rails.</summary>
public sealed class SumoAiPlayer : DestructionAiPlayer
{
    protected override void RegisterStates()
    {
        base.RegisterStates();
        StateManager.RegisterAction(new SumoSeekState(), BrakkaActions.Seek);
    }
}

/// <summary>Swerves from rails first. Cars ahead are what it came for.</summary>
public sealed class SumoSeekState : SeekState
{
    /// <summary>Metres from the middle of the car at which it can no longer turn away.</summary>
    const float TooNear = 5;

    protected override void UpdateSeek()
    {
        var avoider = Owner.ObstacleAvoider;
        avoider.AvoidCars = false;
        avoider.Update(1);
        if (!avoider.IsAvoidingObstacle) base.UpdateSeek();
        else if (avoider.CollisionDistance < TooNear) Owner.LeaveCorner();
    }
}
