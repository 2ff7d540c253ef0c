using Brakka.World;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>Something that a driver is at, until he changes his mind.</summary>
public abstract class AiState : State<BrakkaAiPlayer, AiState>
{
    protected BrakkaCar Car => Owner.Car!;

    /// <summary>Whoever drives an old one has none now and gets another.</summary>
    public virtual void OnCarChanged(BrakkaCar? newCar) { }
    public virtual void OnTargetChanged(Transform? newTarget) { }
    public virtual void OnDamaged(DamageEvent damage) { }
}

/// <summary>What the driver wants. It chooses his actions.</summary>
public abstract class GoalState : AiState;

/// <summary>How he goes about it. It moves wheel and pedals.</summary>
public abstract class ActionState : AiState;
