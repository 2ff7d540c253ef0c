using Brakka.Rules;
using Brakka.World;

namespace Brakka.Bots;

/// <summary>Follows a point that goes ahead of it along the racing line.</summary>
public sealed class RaceAiPlayer : BrakkaAiPlayer
{
    const string FollowPath = "FOLLOWPATH";

    Transform targetHelper = null!;

    protected override void RegisterStates()
    {
        base.RegisterStates();
        StateManager.RegisterGoal(new FollowPathState(), FollowPath);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        targetHelper = SceneObject.Create("Guide", Transform).Transform;
    }

    protected override void OnStart()
    {
        StateManager.ChangeGoal(FollowPath);
        SetTarget(targetHelper);
    }

    protected override void SetCar(BrakkaCar? car)
    {
        base.SetCar(car);
        if (!car.Exists() || RaceGameState.Instance.OrNull()?.Path.OrNull() is not { } path) return;
        var tracker = car.Object.GetOrAdd<WaypointProgressTracker>();
        (tracker.Target, tracker.Circuit) = (targetHelper, path);
    }
}

public sealed class FollowPathState : GoalState
{
    public override void Enter() => Owner.StateManager.ChangeAction(BrakkaActions.Seek);

    public override void Update() => Owner.BackOffWhenStuck();
}
