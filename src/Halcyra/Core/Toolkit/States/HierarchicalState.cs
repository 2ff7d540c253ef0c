namespace Halcyra.Core;

/// <summary>What super-states and sub-states of a <see cref="StateDiagram{TOwner}"/> have in common.</summary>
public abstract class HierarchicalState<TOwner>(string id) : State<TOwner>
{
    public string Id => id;

    internal HierarchicalFiniteStateMachine<TOwner>? Machine { get; set; }

    /// <summary>Leaves through one of its own exit points; false when that leads nowhere.</summary>
    protected bool Transition(StatePoint<TOwner> exitPoint) => exitPoint.State == this && Machine?.Leave(exitPoint) == true;
}

/// <summary>A named way into a state or out of it.</summary>
public sealed class StatePoint<TOwner>(string name, HierarchicalState<TOwner> state)
{
    public string Name => name;
    public HierarchicalState<TOwner> State => state;
}

/// <summary>A state within a <see cref="SuperState{TOwner}"/>. More points are fields of the class that derives from it.</summary>
public abstract class SubState<TOwner> : HierarchicalState<TOwner>
{
    protected SubState(string id) : base(id)
    {
        DefaultEntryPoint = new("Default entry", this);
        DefaultExitPoint = new("Default exit", this);
    }

    public StatePoint<TOwner> DefaultEntryPoint { get; }
    public StatePoint<TOwner> DefaultExitPoint { get; }
    public SuperState<TOwner>? SuperState { get; internal set; }
}

/// <summary>Where every super-state begins: it passes on at its first update.</summary>
public sealed class EntrySubState<TOwner>() : SubState<TOwner>("entry")
{
    public override void Update() => Transition(DefaultExitPoint);
}

/// <summary>A group of sub-states, one of which runs beside it. Its own exit points are open whichever that is.</summary>
public abstract class SuperState<TOwner> : HierarchicalState<TOwner>
{
    readonly Dictionary<string, SubState<TOwner>> subStatesById = [];

    protected SuperState(string id) : base(id) => AddSubState(EntryState);

    public EntrySubState<TOwner> EntryState { get; } = new();

    /// <summary>False when the sub-state belongs somewhere already or its id is taken.</summary>
    public bool AddSubState(SubState<TOwner> subState)
    {
        if (subState.SuperState is not null || !subStatesById.TryAdd(subState.Id, subState)) return false;
        subState.SuperState = this;
        return true;
    }

    public SubState<TOwner>? GetSubState(string subStateId) => subStatesById.GetValueOrDefault(subStateId);
}
