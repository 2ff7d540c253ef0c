using Brakka.Rules;

namespace Brakka.Bots;

public static class FlagGoals
{
    public const string SeekFlag = "SEEK_FLAG", Wander = "WANDER";
}

/// <summary>Wants the flag, or whoever has it; once he has it himself he drives off.</summary>
public sealed class FlagHuntAiPlayer : BrakkaAiPlayer
{
    /// <summary>With the flag, after so many seconds: who has had it for long shows it around, and is caught in the end.</summary>
    public Curve CarrierSpeedKmh = Curve.Constant(75);

    /// <summary>Metres to its prey from which on it burns nitro: whoever is close leaves him a chance.</summary>
    public float NitroDistance;

    public static Flag? Flag => FlagHuntGameState.Instance.OrNull()?.Flag;

    public bool HasFlag => Car.Exists() && Flag.OrNull()?.Carrier == Car;

    /// <summary>The flag, wherever it is.</summary>
    public static Transform? GetPrey() => (Flag.OrNull()?.Carrier.OrNull()?.Transform).OrNull() ?? Flag.OrNull()?.Transform;

    protected override void RegisterStates()
    {
        base.RegisterStates();
        StateManager.RegisterGoal(new SeekFlagState(), FlagGoals.SeekFlag);
        StateManager.RegisterGoal(new WanderState(), FlagGoals.Wander);
        StateManager.RegisterAction(new CutOffState(), BrakkaActions.Seek);
    }

    protected override void OnStart() => StateManager.ChangeGoal(FlagGoals.SeekFlag);
}

public sealed class SeekFlagState : GoalState
{
    public override void Enter() => Owner.StateManager.ChangeAction(BrakkaActions.Seek);

    public override void Update()
    {
        Owner.BackOffWhenStuck();
        if (((FlagHuntAiPlayer)Owner).HasFlag) Owner.StateManager.ChangeGoal(FlagGoals.Wander);
        else Owner.SetTarget(FlagHuntAiPlayer.GetPrey());
    }
}

/// <summary>Keeps away from everybody, as long as it has the flag.</summary>
public sealed class WanderState : GoalState
{
    double startTime;

    float Speed => ((FlagHuntAiPlayer)Owner).CarrierSpeedKmh[(float)(Clock.Time - startTime)];

    public override void Enter()
    {
        startTime = Clock.Time;
        Owner.DriveAimlessly(Speed);
    }

    public override void Update()
    {
        Owner.BackOffWhenStuck();
        if (!((FlagHuntAiPlayer)Owner).HasFlag) Owner.StateManager.ChangeGoal(FlagGoals.SeekFlag);
        else if (Owner.StateManager.Action is DriveAimlesslyState drive) drive.DesiredSpeedKmh = Speed;
    }
}

/// <summary>Drives to where its prey will be: who follows a carrier only pushes him along.</summary>
public sealed class CutOffState : SeekState
{
    protected override TrackingInfo Tracking => Owner.TrackingInfoPredicted;

    protected override void UpdateSeek()
    {
        Owner.TrackingInfoPredicted.Update();
        base.UpdateSeek();
        if (Tracking.DistanceToTarget < ((FlagHuntAiPlayer)Owner).NitroDistance) Owner.SetNitroEnabled(false);
    }
}
