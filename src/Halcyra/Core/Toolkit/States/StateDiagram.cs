namespace Halcyra.Core;

/// <summary>Super-states and the ways between all their points. It is built first and then given to one machine.</summary>
public sealed class StateDiagram<TOwner>(string name)
{
    readonly Dictionary<string, SuperState<TOwner>> superStatesById = [];
    readonly Dictionary<StatePoint<TOwner>, StatePoint<TOwner>> transitions = [];

    public string Name => name;

    /// <summary>The super-state in which a machine begins.</summary>
    public SuperState<TOwner>? EntryState { get; set; }

    public HierarchicalFiniteStateMachine<TOwner>? StateMachine { get; internal set; }

    public bool AddSuperState(SuperState<TOwner> superState) => superStatesById.TryAdd(superState.Id, superState);

    public SuperState<TOwner>? GetSuperState(string id) => superStatesById.GetValueOrDefault(id);

    /// <summary>An exit point leads to one place only: a second way out of it is refused.</summary>
    public bool AddTransition(StatePoint<TOwner> from, StatePoint<TOwner> to) => transitions.TryAdd(from, to);

    public bool AddTransition(StatePoint<TOwner> from, SuperState<TOwner> to) => AddTransition(from, to.EntryState.DefaultEntryPoint);

    /// <summary>Makes a sub-state the first one that its super-state runs.</summary>
    public bool AddTransition(SuperState<TOwner> from, SubState<TOwner> to) =>
        AddTransition(from.EntryState.DefaultExitPoint, to.DefaultEntryPoint);

    public bool RemoveTransition(StatePoint<TOwner> from) => transitions.Remove(from);

    public StatePoint<TOwner>? GetTarget(StatePoint<TOwner> from) => transitions.GetValueOrDefault(from);

    public override string ToString() => Name;
}
