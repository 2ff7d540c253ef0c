/*
 * Runs one current state and swaps it for another, either directly or along a StateTransition.
 * Both ways end in Replace, which leaves the old state and enters the new one. The two sealed
 * classes differ in how they read a point, as its super-state or as its sub-state, and in what a
 * direct change passes to Enter.
 */
namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

/// <summary>One of the two machines inside a <see cref="HierarchicalFiniteStateMachine{TOwner}"/>.</summary>
public abstract class StateMachine<TOwner, TState>(HierarchicalFiniteStateMachine<TOwner> machine)
    where TOwner : class where TState : State<TOwner>
{
    public HierarchicalFiniteStateMachine<TOwner> HierarchicalStateMachine => machine;
    public TOwner Owner => machine.Owner;
    public TState? CurrentState { get; private set; }

    public void Update() => CurrentState?.Update();

    /// <summary>Goes there from wherever it is; false when it is there already.</summary>
    public bool ChangeState(TState newState)
    {
        if (newState == CurrentState) return false;
        ChangeStateInternal(newState);
        return true;
    }

    /// <summary>False when the transition doesn't begin at the current state, or leads nowhere else.</summary>
    public bool ChangeState(StateTransition transition)
    {
        // Between two sub-states of one super-state, both points give the super-state machine its
        // current state, so it returns false, while the sub-state machine can follow the same
        // transition. A missing left point matches only while no state runs.
        if (GetState(transition.LeftPoint) != CurrentState || GetState(transition.RightPoint) is not { } newState || newState == CurrentState) return false;
        Replace(newState, transition);
        return true;
    }

    protected abstract void ChangeStateInternal(TState newState);

    /// <summary>The state of this machine that a point belongs to.</summary>
    protected abstract TState? GetState(StatePoint? point);

    protected virtual void OnPreActivation(TState newState) => newState.Owner = Owner;

    protected void Replace(TState newState, StateTransition? transition)
    {
        // The order matters: the old state leaves while it is still current, and the new one has
        // its owner and is current before Enter. Enter comes last, so a further change made inside
        // it isn't overwritten here.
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

    protected override void ChangeStateInternal(TState newState) => Replace(newState, null);
}

public sealed class SubStateMachine<TOwner, TState>(HierarchicalFiniteStateMachine<TOwner> machine) : StateMachine<TOwner, TState>(machine)
    where TOwner : class where TState : SubState<TOwner>
{
    protected override TState? GetState(StatePoint? point) => point?.State as TState;

    /// <summary>
    /// Makes a transition with no left side, so that Enter still learns the entry point. It belongs
    /// to no diagram and keeps the Id -1.
    /// </summary>
    protected override void ChangeStateInternal(TState newState) => Replace(newState, new(null, newState.DefaultEntryPoint));
}
