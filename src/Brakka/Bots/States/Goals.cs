using Brakka.World;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>Goes for its target, and may run when that goes wrong.</summary>
public sealed class AttackState : GoalState
{
    public override void Enter() => Owner.StateManager.ChangeAction(BrakkaActions.Seek);

    public override void Update() => Owner.BackOffWhenStuck();

    public override void OnDamaged(DamageEvent damage)
    {
        var profile = Owner.Profile;
        if (damage.IsSimulation || !Car.IsAlive || Car.Health > Car.MaxHealth * profile.FleeHealthThreshold || !Chance.Is(profile.FleeChance)) return;
        Owner.StateManager.ChangeGoal(BrakkaGoals.Flee);
    }
}

/// <summary>Just away, for some seconds.</summary>
public sealed class FleeState : GoalState
{
    double endTime;

    public override void Enter()
    {
        var profile = Owner.Profile;
        endTime = Clock.Time + Chance.Float(profile.FleeTimeRange.X, profile.FleeTimeRange.Y);
        Owner.DriveAimlessly(profile.FleeSpeedKmh);
    }

    public override void Update()
    {
        if (Clock.Time >= endTime) StateMachine.ChangeToPreviousState();
    }

    /// <summary>With a new one there is nothing to run from.</summary>
    public override void OnCarChanged(BrakkaCar? newCar) => endTime = Clock.Time;
}

/// <summary>There is nobody to go for.</summary>
public sealed class IdleState : GoalState
{
    public override void Enter() => Owner.StateManager.ChangeAction(BrakkaActions.StandStill);

    public override void Update()
    {
        if (Owner.Target.Exists()) Owner.StateManager.ChangeGoal(BrakkaGoals.Attack);
    }
}
