using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

/// <summary>What super-states and sub-states have in common.</summary>
public abstract class State<TOwner>(string id, StateDiagram? diagram) : IState where TOwner : class
{
    public virtual string Id => id;
    public virtual StateDiagram? StateDiagram => diagram;

    /// <summary>Set on entry.</summary>
    public TOwner Owner { get; internal set; } = null!;

    public virtual void Enter(StateTransition? transition) { }
    public virtual void Update() { }
    public virtual void Exit(StateTransition? transition) { }

    public override string ToString() => GetType().Name;
}

/// <summary>A state within a <see cref="SuperState{TOwner}"/>. It leaves through one of its exit points.</summary>
public abstract class SubState<TOwner> : State<TOwner>, ISubState where TOwner : class
{
    readonly List<StatePoint> entryPoints = [], exitPoints = [];

    protected SubState(string id, StateDiagram? diagram) : base(id, diagram)
    {
        Transitions = new(this);
        DefaultEntryPoint = AddEntryPoint(1, "Default entry");
        CreateEntryPoints();
        DefaultExitPoint = AddExitPoint(1, "Default exit");
        CreateExitPoints();
    }

    public StateTransitionCollection Transitions { get; }
    public StatePoint DefaultEntryPoint { get; }
    public StatePoint DefaultExitPoint { get; }
    public IReadOnlyList<StatePoint> EntryPoints => entryPoints;
    public IReadOnlyList<StatePoint> ExitPoints => exitPoints;
    internal ISuperState? SuperState { get; set; }

    public ISuperState? GetSuperState() => SuperState;

    /// <summary>Called while it is made, for the points that it has besides the default one.</summary>
    protected virtual void CreateEntryPoints() { }

    /// <inheritdoc cref="CreateEntryPoints"/>
    protected abstract void CreateExitPoints();

    protected StatePoint AddEntryPoint(int id, string name) => AddEntryPoint(new(id, name, this))!;

    /// <summary>Returns the point, or none when it belongs to another state.</summary>
    protected StatePoint? AddEntryPoint(StatePoint point) => AddStatePoint(entryPoints, point);

    protected void RemoveEntryPoint(StatePoint point) => entryPoints.Remove(point);

    protected StatePoint AddExitPoint(int id, string name) => AddExitPoint(new(id, name, this))!;

    /// <inheritdoc cref="AddEntryPoint(StatePoint)"/>
    protected StatePoint? AddExitPoint(StatePoint point) => AddStatePoint(exitPoints, point);

    protected void RemoveExitPoint(StatePoint point) => exitPoints.Remove(point);

    /// <summary>False when the point isn't its own or leads nowhere.</summary>
    protected bool Transition(StatePoint exitPoint) => exitPoints.Contains(exitPoint) && StateDiagram?.StateMachine?.OnStateExit(exitPoint) == true;

    StatePoint? AddStatePoint(List<StatePoint> points, StatePoint point)
    {
        if (point.State != this) return null;
        if (!points.Contains(point)) points.Add(point);
        return point;
    }
}

/// <summary>Where every super-state begins: it passes on at its first update.</summary>
public sealed class EntrySubState<TOwner>(string id, StateDiagram? diagram) : SubState<TOwner>(id, diagram), IEntrySubState where TOwner : class
{
    public override void Update() => Transition(DefaultExitPoint);

    protected override void CreateExitPoints() { }
}

/// <summary>A group of sub-states, one of which runs beside it.</summary>
public abstract class SuperState<TOwner> : State<TOwner>, ISuperState where TOwner : class
{
    readonly List<SubState<TOwner>> subStates = [];
    readonly Dictionary<SuperStatePoint, DynamicStateTransition> transitions = [];

    protected SuperState(string id, StateDiagram? diagram) : base(id, diagram)
    {
        diagram?.AddSuperState(this);
        AddSubState(EntryState = new("entry", diagram));
    }

    public EntrySubState<TOwner> EntryState { get; }
    public IReadOnlyList<SubState<TOwner>> SubStates => subStates;

    public ISubState GetEntryState() => EntryState;

    /// <summary>False when the sub-state belongs somewhere already or its id is taken.</summary>
    public bool AddSubState(SubState<TOwner> subState)
    {
        if (subState.SuperState is not null || TryGetSubState(subState.Id, out _)) return false;
        subState.SuperState = this;
        subStates.Add(subState);
        return true;
    }

    public bool TryGetSubState(string id, [NotNullWhen(true)] out ISubState? subState)
    {
        subState = subStates.Find(candidate => candidate.Id == id);
        return subState is not null;
    }

    public void AddTransition(DynamicStateTransition dynamicTransition)
    {
        if (!transitions.TryAdd(dynamicTransition.LeftSuperPoint, dynamicTransition))
            Log.Error("Could not add dynamic state transition because another transition with the same super state exit point already exists.");
    }

    public bool TryGetTransition(SuperStatePoint superStatePoint, [NotNullWhen(true)] out DynamicStateTransition? dynamicTransition) =>
        transitions.TryGetValue(superStatePoint, out dynamicTransition);

    public sealed override void Enter(StateTransition? transition) => Enter();

    public override void Exit(StateTransition? transition) => Exit();

    protected virtual void Enter() { }
    protected virtual void Exit() { }

    /// <summary>False when the point leads nowhere.</summary>
    protected bool Transition(SuperStatePoint superStatePoint) => StateDiagram?.StateMachine?.OnStateExit(superStatePoint) == true;
}
