namespace Halcyra.Core.HierarchicalFiniteStateMachine;

/// <summary>One of the two machines inside a <see cref="HierarchicalFiniteStateMachine{TOwner}"/>.</summary>
public abstract class StateMachine<TOwner, TState>(HierarchicalFiniteStateMachine<TOwner> machine)
    where TOwner : class where TState : State<TOwner>
{
    public HierarchicalFiniteStateMachine<TOwner> HierarchicalStateMachine => machine;
    public TOwner Owner => machine.Owner;
    public TState? CurrentState { get; private set; }

    public void Update() => CurrentState?.Update();

    /// <summary>False when that is the state already, or can't follow this one.</summary>
    public bool ChangeState(TState newState) => newState != CurrentState && ChangeStateInternal(newState);

    /// <summary>False when the transition doesn't begin at the current state, or leads nowhere else.</summary>
    public bool ChangeState(StateTransition transition)
    {
        if (GetState(transition.LeftPoint) != CurrentState || GetState(transition.RightPoint) is not { } newState || newState == CurrentState) return false;
        Replace(newState, transition);
        return true;
    }

    protected abstract bool ChangeStateInternal(TState newState);

    /// <summary>The state of this machine that a point belongs to.</summary>
    protected abstract TState? GetState(StatePoint? point);

    protected virtual void OnPreActivation(TState newState) => newState.Owner = Owner;

    protected void Replace(TState newState, StateTransition? transition)
    {
        CurrentState?.Exit(transition);
        OnPreActivation(newState);
        CurrentState = newState;
        newState.Enter(transition);
    }
}

public sealed class SuperStateMachine<TOwner, TState>(HierarchicalFiniteStateMachine<TOwner> machine) : StateMachine<TOwner, TState>(machine)
    where TOwner : class where TState : SuperState<TOwner>
{
    protected override TState? GetState(StatePoint? point) => point?.State?.GetSuperState() as TState;

    protected override bool ChangeStateInternal(TState newState)
    {
        Replace(newState, null);
        return true;
    }
}

public sealed class SubStateMachine<TOwner, TState>(HierarchicalFiniteStateMachine<TOwner> machine) : StateMachine<TOwner, TState>(machine)
    where TOwner : class where TState : SubState<TOwner>
{
    protected override TState? GetState(StatePoint? point) => point?.State as TState;

    /// <summary>Only the first state comes without a transition from the one before.</summary>
    protected override bool ChangeStateInternal(TState newState) => ChangeState(new StateTransition(null, newState.DefaultEntryPoint));
}
