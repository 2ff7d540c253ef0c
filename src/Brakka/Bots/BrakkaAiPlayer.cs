using System.Numerics;
using System.Text;
using Brakka.Rules;
using Brakka.World;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>What every driver of the computer can want and do. A mode's own driver derives from it, and adds to that.</summary>
public abstract partial class BrakkaAiPlayer : AiPlayer
{
    /// <summary>Pressing the pedal for so many seconds without getting so many metres further, whatever the wheels do.</summary>
    const float StuckTime = 0.8f, StuckMinMovement = 0.6f;

    /// <summary>Seconds on one spot of so many metres, whatever it tries, after which it asks for a new start.</summary>
    const float Patience = 5, Spot = 4;

    double lastNotStuckTime, lastMovingTime;
    Vector3 lastNotStuckPosition, lastMovingPosition;

    public AiProfile Profile { get; private set; } = null!;
    public StateManager StateManager { get; private set; } = null!;
    public ThreatHandler ThreatHandler { get; private set; } = null!;
    public ObstacleAvoider ObstacleAvoider { get; private set; } = null!;

    /// <summary>It wants to drive, and doesn't.</summary>
    public bool IsStuck { get; private set; }

    public bool IsDistancing => StateManager.Action is DistanceState;

    public override void SetTarget(Transform? target)
    {
        if (target == Target) return;
        base.SetTarget(target);
        StateManager.Goal?.OnTargetChanged(target);
        StateManager.Action?.OnTargetChanged(target);
    }

    protected override void OnCreate()
    {
        Profile = AiProfile.GetRandomProfile();
        (StateManager, ThreatHandler, ObstacleAvoider) = (new(this), new(this), new(this));
        RegisterStates();
        AiManager.AiTickRate = 15;
    }

    protected virtual void RegisterStates()
    {
        StateManager.RegisterGoal(new AttackState(), BrakkaGoals.Attack);
        StateManager.RegisterGoal(new FleeState(), BrakkaGoals.Flee);
        StateManager.RegisterGoal(new IdleState(), BrakkaGoals.Idle);
        StateManager.RegisterAction(new DistanceState(), BrakkaActions.Distance);
        StateManager.RegisterAction(new DriveAimlesslyState(), BrakkaActions.DriveAimlessly);
        StateManager.RegisterAction(new SeekState(), BrakkaActions.Seek);
        StateManager.RegisterAction(new StandStillState(), BrakkaActions.StandStill);
    }

    /// <summary>What it is at, a line each.</summary>
    public virtual void AppendDebug(StringBuilder text)
    {
        text.Append($"Name: {PlayerState.Name}\nGoal: {NameOf(StateManager.Goal)}\nAction: {NameOf(StateManager.Action)}\n");
        if (!Car.Exists()) return;
        text.Append($"\nMotor input: {GetAccelerationAxis()}\nSteer input: {GetSteerAxis()}\nNitro: {GetNitroAxis()}\n");
        text.Append($"\nKM/H: {Car.SignedSpeedKmh}\nAngle to target: {TrackingInfo.AngleToTarget}\n");

        static string NameOf(AiState? state) => state?.GetType().Name ?? "N/A";
    }

    protected override void UpdateAi()
    {
        TrackingInfo.Update();
        UpdateStuck();
        StateManager.Update();
        MindEdge();
    }

    protected override void SetCar(BrakkaCar? car)
    {
        if (Car.Exists()) Car.OnDamaged -= OnDamaged;
        base.SetCar(car);
        if (car.Exists()) car.OnDamaged += OnDamaged;
        ThreatHandler.ClearThreats();
        StateManager.Goal?.OnCarChanged(car);
        StateManager.Action?.OnCarChanged(car);
    }

    void OnDamaged(DamageEvent damage)
    {
        ThreatHandler.OnDamaged(damage);
        StateManager.Goal?.OnDamaged(damage);
        StateManager.Action?.OnDamaged(damage);
    }

    /// <summary>Gets away from a spot by itself first, and by the help of the match if that doesn't do.</summary>
    void UpdateStuck()
    {
        var position = Car!.Transform.Position;
        if (!Controller.IsInputEnabled || Vector3.Distance(position, lastMovingPosition) > Spot) (lastMovingTime, lastMovingPosition) = (Clock.Time, position);
        if (Car.IsStuck || Clock.Time - lastMovingTime > Patience) BrakkaGameState.Instance!.RequestSpawn(PlayerState.ControllerId, isBot: true);
        if (Vector3.Distance(position, lastNotStuckPosition) > StuckMinMovement || IsDistancing || MathF.Abs(GetAccelerationAxis()) < 0.001f)
            (lastNotStuckTime, lastNotStuckPosition) = (Clock.Time, position);
        IsStuck = Clock.Time - lastNotStuckTime > StuckTime;
    }
}

/// <summary>Names of goals, and of what is done for them.</summary>
public static class BrakkaGoals
{
    public const string Attack = "ATTACK", Flee = "FLEE", Idle = "IDLE";
}

public static class BrakkaActions
{
    public const string Distance = "DISTANCE", DriveAimlessly = "DRIVE_AIMLESSLY", Seek = "SEEK", StandStill = "STAND_STILL";
}
