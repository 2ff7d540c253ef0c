/*
 * Keeps two state machines in step, one for super-states and one for sub-states, on behalf of an
 * owner. Setting a diagram links it to this machine and enters its entry super-state, then that
 * one's entry sub-state. From there states leave through exit points: they call OnStateExit by way
 * of their diagram, which looks up the matching transition and hands it to Transition.
 */
namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

/// <summary>Runs a diagram for an owner: one super-state at a time, and one of its sub-states.</summary>
public class HierarchicalFiniteStateMachine<TOwner> : IHierarchicalFiniteStateMachine where TOwner : class
{
    StateDiagram? stateDiagram;

    public HierarchicalFiniteStateMachine(TOwner owner, StateDiagram diagram)
    {
        Owner = owner;
        (SuperStateMachine, SubStateMachine) = (new(this), new(this));
        SetStateDiagram(diagram);
    }

    public TOwner Owner { get; }
    public SuperStateMachine<TOwner, SuperState<TOwner>> SuperStateMachine { get; }
    public SubStateMachine<TOwner, SubState<TOwner>> SubStateMachine { get; }
    public StateDiagram? StateDiagram { get => stateDiagram; set => SetStateDiagram(value); }

    public void Update()
    {
        // A transition that the super-state makes in its update is complete before the sub-state
        // machine runs.
        SuperStateMachine.Update();
        SubStateMachine.Update();
    }

    /// <summary>The super-state changes first, when the target lies in another. False unless the way begins at the current sub-state.</summary>
    public bool Transition(StateTransition transition)
    {
        if (transition.LeftState != SubStateMachine.CurrentState) return false;
        // Fails for a target without a super-state or with one for another owner type. Both checks
        // precede any change, so a refusal here leaves the two machines as they were.
        if (transition.RightState?.GetSuperState() is not SuperState<TOwner> target) return false;
        SuperStateMachine.ChangeState(target);
        return SubStateMachine.ChangeState(transition);
    }

    public virtual bool OnStateExit(StatePoint statePoint) =>
        statePoint.State?.Transitions.GetExitTransition(statePoint) is { } transition && Transition(transition);

    public bool OnStateExit(SuperStatePoint superStatePoint)
    {
        var superState = superStatePoint.SuperState;
        if (superState != SuperStateMachine.CurrentState || !superState.TryGetTransition(superStatePoint, out var way)) return false;
        // A super-state can be left from whichever sub-state is running, so the start is filled in
        // at each use. Otherwise Transition would refuse a way whose left state isn't the current
        // one.
        way.Transition.LeftPoint = SubStateMachine.CurrentState?.DefaultExitPoint;
        return Transition(way.Transition);
    }

    /// <summary>Handles a console command: shows the sub-state, or goes to one of this super-state or of a named one.</summary>
    public static void CommandState(string[] arguments, HierarchicalFiniteStateMachine<TOwner> machine, ConCommandBase command)
    {
        // One argument names a sub-state of the current super-state. With two, such as "combat
        // reload", the first replaces this value by a lookup in the diagram and the last is sought
        // there.
        ISuperState? superState = machine.SuperStateMachine.CurrentState;
        if (arguments.Length > 2) command.PrintSyntaxError();
        else if (arguments.Length == 0) Log.Info(machine.SubStateMachine.CurrentState?.Id ?? "");
        else if (arguments.Length == 2 && machine.stateDiagram?.TryGetSuperState(arguments[0], out superState) != true)
            Log.Warning($"Could not find super-state \"{arguments[0]}\".");
        else if (superState is null) Log.Warning("No super-state is currently active.");
        else if (!superState.TryGetSubState(arguments[^1], out var subState)) Log.Warning($"Could not find sub-state \"{arguments[^1]}\".");
        else if (machine.Transition(new(machine.SubStateMachine.CurrentState?.DefaultExitPoint, subState.DefaultEntryPoint)))
            Log.Info($"Activated state \"{arguments[^1]}\".");
    }

    void SetStateDiagram(StateDiagram? diagram)
    {
        // States reach their machine through the diagram, so it can serve just one. A refused
        // diagram leaves the present one in place.
        if (diagram?.StateMachine is not null && diagram.StateMachine != this)
        {
            Log.Error("Can't set state diagram for HFSM because it's already associated with another HFSM.");
            return;
        }
        stateDiagram = diagram;
        // Clearing the diagram doesn't exit the current states.
        if (diagram is null) return;
        // Must come before the states are entered, since one that transitions on entry looks for
        // its machine here.
        diagram.StateMachine = this;
        if (diagram.EntryState is SuperState<TOwner> entry)
        {
            SuperStateMachine.ChangeState(entry);
            SubStateMachine.ChangeState(entry.EntryState);
        }
        else Log.Error($"State diagram \"{diagram.Name}\" has no valid entry super-state.");
    }
}
