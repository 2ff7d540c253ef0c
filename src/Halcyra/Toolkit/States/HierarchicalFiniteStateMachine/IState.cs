using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

// What diagrams and transitions know of states and machines, whoever owns these.

public interface IState
{
    string Id { get; }
    StateDiagram? StateDiagram { get; }

    /// <param name="transition">The way that led here; none for a super-state and for the first state of a run.</param>
    void Enter(StateTransition? transition);
    void Update();
    void Exit(StateTransition? transition);
}

public interface ISubState : IState
{
    StateTransitionCollection Transitions { get; }
    StatePoint DefaultEntryPoint { get; }
    StatePoint DefaultExitPoint { get; }
    IReadOnlyList<StatePoint> EntryPoints { get; }
    IReadOnlyList<StatePoint> ExitPoints { get; }

    ISuperState? GetSuperState();
}

/// <summary>The one in which its super-state begins.</summary>
public interface IEntrySubState : ISubState;

public interface ISuperState : IState
{
    ISubState GetEntryState();
    void AddTransition(DynamicStateTransition dynamicTransition);
    bool TryGetTransition(SuperStatePoint superStatePoint, [NotNullWhen(true)] out DynamicStateTransition? dynamicTransition);
    bool TryGetSubState(string id, [NotNullWhen(true)] out ISubState? subState);
}

public interface IHierarchicalFiniteStateMachine
{
    /// <summary>Follows the way out of a super-state; false when there is none.</summary>
    bool OnStateExit(SuperStatePoint superStatePoint);

    /// <summary>Follows the way out of a sub-state; false when there is none.</summary>
    bool OnStateExit(StatePoint statePoint);
}
