/*
 * Holds the super-states of one machine and the numbered transitions between their sub-states. The
 * AddTransition overloads that return a bool fill in default points where a state is given instead
 * of a point, and all end in the one that takes a StateTransition. That one enters the transition
 * with its left sub-state, its right sub-state and transitionsById, and RemoveTransition clears
 * the same three places, so they must stay in step. Ways out of a SuperStatePoint are handed to
 * that super-state instead and get no number here.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

/// <summary>Super-states and the ways between their sub-states. It is built first and then given to one machine.</summary>
public class StateDiagram(string name)
{
    readonly List<ISuperState> superStates = [];
    readonly Dictionary<int, StateTransition> transitionsById = [];
    int lastTransitionId = -1;

    public string Name => name;

    /// <summary>The super-state in which a machine begins.</summary>
    public ISuperState? EntryState { get; set; }

    /// <summary>
    /// The list itself, not a copy: later changes show through it, and a change made while someone
    /// loops over it with foreach breaks that loop.
    /// </summary>
    public IReadOnlyList<ISuperState> SuperStates => superStates;

    /// <summary>Once set it can be changed, but not taken away.</summary>
    public IHierarchicalFiniteStateMachine? StateMachine
    {
        get;
        set
        {
            if (value is null) return;
            field = value;
            // Runs after the field is set, so an override can read StateMachine, and again on each
            // non-null assignment, even of the same machine.
            OnStateMachineSet();
        }
    }

    protected virtual void OnStateMachineSet() { }

    public bool HasSuperState(ISuperState superState) => superStates.Contains(superState);

    public bool TryGetSuperState(string id, [NotNullWhen(true)] out ISuperState? superState)
    {
        superState = superStates.Find(candidate => candidate.Id == id);
        return superState is not null;
    }

    internal void AddSuperState(ISuperState superState)
    {
        // The Id decides, not the object: a second super-state with a known Id is dropped
        // silently, so TryGetSuperState has one candidate.
        if (!TryGetSuperState(superState.Id, out _)) superStates.Add(superState);
    }

    internal void RemoveSuperState(ISuperState superState) => superStates.Remove(superState);

    public StateTransition? GetTransition(int id) => transitionsById.GetValueOrDefault(id);

    /// <summary>False when it is here already, or its exit point leads elsewhere.</summary>
    public bool AddTransition(StateTransition transition)
    {
        // A new transition carries -1, which is never a key because numbering starts at 0, so it
        // gets through.
        if (transitionsById.ContainsKey(transition.Id)) return false;
        // Without a left state the call yields null, which isn't true either, so such a transition
        // is refused too.
        if (transition.LeftState?.Transitions.AddTransition(transition) != true) return Refuse("left", transition.LeftState);
        if (transition.RightState?.Transitions.AddTransition(transition) != true)
        {
            // Takes back the entry just made on the left; otherwise a refused transition would go
            // on occupying that exit point.
            transition.LeftState.Transitions.RemoveTransition(transition);
            return Refuse("right", transition.RightState);
        }
        // Numbers aren't reused: after adding 0 and 1 and removing 1, the next one gets 2, even if
        // it is the removed transition coming back.
        transitionsById[transition.Id = ++lastTransitionId] = transition;
        return true;
    }

    public bool AddTransition(StatePoint leftPoint, StatePoint rightPoint) => AddTransition(leftPoint, rightPoint, out _);

    /// <summary>
    /// The transition is handed out even when it was refused; its Id is then still -1.
    /// </summary>
    public bool AddTransition(StatePoint leftPoint, StatePoint rightPoint, out StateTransition transition) =>
        AddTransition(transition = new(leftPoint, rightPoint));

    /// <summary>Into a super-state, which begins as always.</summary>
    public bool AddTransition(StatePoint leftPoint, ISuperState rightSuperState) => AddTransition(leftPoint, rightSuperState, out _);

    public bool AddTransition(StatePoint leftPoint, ISuperState rightSuperState, out StateTransition transition) =>
        AddTransition(leftPoint, rightSuperState.GetEntryState().DefaultEntryPoint, out transition);

    /// <summary>Makes a sub-state the first one that its super-state runs.</summary>
    public bool AddTransition(ISuperState leftSuperState, ISubState rightSubState) => AddTransition(leftSuperState, rightSubState, out _);

    /// <summary>
    /// Uses the default exit point of the entry state, so a second first sub-state is refused until
    /// the earlier transition is removed.
    /// </summary>
    public bool AddTransition(ISuperState leftSuperState, ISubState rightSubState, out StateTransition transition) =>
        AddTransition(leftSuperState.GetEntryState().DefaultExitPoint, rightSubState.DefaultEntryPoint, out transition);

    /// <summary>Out of a super-state, whichever of its sub-states runs.</summary>
    public void AddTransition(SuperStatePoint leftSuperPoint, StatePoint rightPoint) =>
        leftSuperPoint.SuperState.AddTransition(new(leftSuperPoint, rightPoint));

    public void AddTransition(SuperStatePoint leftSuperPoint, ISubState rightSubState) =>
        AddTransition(leftSuperPoint, rightSubState.DefaultEntryPoint);

    public void AddTransition(SuperStatePoint leftSuperPoint, ISuperState rightSuperState) =>
        AddTransition(leftSuperPoint, rightSuperState.GetEntryState());

    public void RemoveTransition(StateTransition transition)
    {
        transition.LeftState?.Transitions.RemoveTransition(transition);
        transition.RightState?.Transitions.RemoveTransition(transition);
        transitionsById.Remove(transition.Id);
    }

    /// <summary>Cuts a sub-state off from all others.</summary>
    public void RemoveTransitions(ISubState subState)
    {
        // Runs backwards because each removal shortens the collection: going forwards, removing
        // index 0 would move the next one to 0 and the loop would skip it.
        for (int i = subState.Transitions.Count - 1; i >= 0; i--) RemoveTransition(subState.Transitions[i]);
    }

    public override string ToString() => Name;

    static bool Refuse(string side, ISubState? state)
    {
        Log.Error($"Failed to add state transition to {side}-hand state \"{state?.GetType().Name}\".");
        return false;
    }
}
