using Brakka.Garage;
using Brakka.Rules;
using Brakka.World;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>
/// Drives a car of the computer, through the same input as a human. It sits below the controller of its player, on the host
/// only, and goes from car to car with him. Derive from it to say what it does.
/// </summary>
public abstract partial class AiPlayer : Component
{
    /// <summary>Physics steps between two thoughts at the usual rate.</summary>
    const int Shifts = 4;

    /// <summary>Comes on top of what its car can do.</summary>
    public StatLevels AdditionalStats;

    /// <summary>The parts of its car's health that it has, and of the damage that it deals.</summary>
    public float HealthRatio = 1, AttackRatio = 1;

    static int created;

    /// <summary>So that they don't all think in the same step.</summary>
    float updateTime = created++ % Shifts * Clock.PhysicsStep;

    /// <summary>The new car, then the one before.</summary>
    public event Action<BrakkaCar?, BrakkaCar?>? OnPawnChanged;

    public BrakkaPlayerController Controller { get; private set; } = null!;
    public BrakkaPlayerState PlayerState { get; private set; } = null!;
    public BrakkaCar? Car { get; private set; }
    public Transform? Target { get; private set; }
    public TrackingInfo TrackingInfo { get; } = new(usePrediction: false);
    public TrackingInfo TrackingInfoPredicted { get; } = new(usePrediction: true);

    /// <summary>Once and for all.</summary>
    public void SetController(BrakkaPlayerController controller)
    {
        if (Controller.Exists()) return;
        (Controller, PlayerState) = (controller, (BrakkaPlayerState)controller.Player!);
        controller.AiPlayer = this;
        controller.OnPossessionChanged += OnPawnChangedInternal;
        if (controller.Pawn.Exists()) OnPawnChangedInternal(controller.Pawn, null);
    }

    public virtual void SetTarget(Transform? target)
    {
        Target = target;
        TrackingInfo.SetTarget(target);
        TrackingInfoPredicted.SetTarget(target);
    }

    /// <summary>Makes a car as strong as this driver is meant to be; asked of the template too.</summary>
    public void Fit(BrakkaCar car)
    {
        if (!car.Tuner.Exists()) return;
        car.Tuner.AdditionalStats = AdditionalStats;
        car.Tuner.OnTuned += () =>
        {
            car.MaxHealth = (int)MathF.Round(car.MaxHealth * HealthRatio);
            car.AttackDamageMultiplier *= AttackRatio;
            car.ResetHealth();
        };
    }

    /// <summary>What it makes of the situation, some times a second.</summary>
    protected abstract void UpdateAi();

    protected virtual void SetCar(BrakkaCar? car)
    {
        Car = car;
        TrackingInfo.SetOwner(car);
        TrackingInfoPredicted.SetOwner(car);
        if (car.Exists()) car.Object.Name += " (BOT)";
    }

    protected override void PhysicsTick()
    {
        if (!AiManager.AiEnabled || Car.OrNull() is not { IsAlive: true }) return;
        updateTime += Clock.Delta;
        if (updateTime < 1 / AiManager.AiTickRate) return;
        updateTime = 0;
        UpdateAi();
        if (!Controller.IsInputEnabled) Controller.ResetInput();
    }

    protected override void OnRemoved()
    {
        if (Controller.Exists()) Controller.OnPossessionChanged -= OnPawnChangedInternal;
    }

    void OnPawnChangedInternal(Pawn? newPawn, Pawn? oldPawn)
    {
        SetCar(newPawn as BrakkaCar);
        OnPawnChanged.InvokeEach(Car, oldPawn as BrakkaCar);
    }
}
