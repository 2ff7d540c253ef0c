namespace Halcyra.Core;

/// <summary>Runs a diagram for an owner: one super-state at a time, and one of its sub-states.</summary>
public sealed class HierarchicalFiniteStateMachine<TOwner>
{
    public HierarchicalFiniteStateMachine(TOwner owner, StateDiagram<TOwner> diagram)
    {
        (Owner, StateDiagram) = (owner, diagram);
        if (diagram.StateMachine is not null)
        {
            Log.Error("Can't set state diagram for HFSM because it's already associated with another HFSM.");
            return;
        }
        diagram.StateMachine = this;
        if (diagram.EntryState is { } entry) Enter(entry.EntryState);
        else Log.Error($"State diagram \"{diagram}\" has no valid entry super-state.");
    }

    public TOwner Owner { get; }
    public StateDiagram<TOwner> StateDiagram { get; }
    public SuperState<TOwner>? CurrentSuperState { get; private set; }
    public SubState<TOwner>? CurrentSubState { get; private set; }

    public void Update()
    {
        CurrentSuperState?.Update();
        CurrentSubState?.Update();
    }

    /// <summary>Follows the way from an exit point of one of the current states.</summary>
    internal bool Leave(StatePoint<TOwner> exitPoint)
    {
        if (exitPoint.State != CurrentSubState && exitPoint.State != CurrentSuperState) return false;
        return StateDiagram.GetTarget(exitPoint)?.State is SubState<TOwner> target && Enter(target);
    }

    /// <summary>The super-state changes first, when the target lies in another.</summary>
    bool Enter(SubState<TOwner> target)
    {
        if (target.SuperState is not { } superState || target == CurrentSubState) return false;
        if (superState != CurrentSuperState)
        {
            CurrentSuperState?.Exit();
            CurrentSuperState = superState;
            Begin(superState);
        }
        CurrentSubState?.Exit();
        CurrentSubState = target;
        Begin(target);
        return true;
    }

    void Begin(HierarchicalState<TOwner> state)
    {
        state.Owner = Owner;
        state.Machine = this;
        state.Enter();
    }

    /// <summary>Handles a console command: shows the sub-state, or goes to one of this super-state or of a named one.</summary>
    public void CommandState(string[] arguments, ConCommandBase command)
    {
        if (arguments.Length > 2) command.PrintSyntaxError();
        else if (arguments.Length == 0) Log.Info(CurrentSubState?.Id ?? "");
        else if (arguments.Length == 1 && CurrentSuperState is null) Log.Warning("No super-state is currently active.");
        else if ((arguments.Length == 1 ? CurrentSuperState : StateDiagram.GetSuperState(arguments[0])) is not { } superState)
            Log.Warning($"Could not find super-state \"{arguments[0]}\".");
        else if (superState.GetSubState(arguments[^1]) is not { } subState) Log.Warning($"Could not find sub-state \"{arguments[^1]}\".");
        else if (Enter(subState)) Log.Info($"Activated state \"{arguments[^1]}\".");
    }
}
