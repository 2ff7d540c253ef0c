namespace Halcyra.Toolkit;

/// <summary>Runs one state at a time for an owner, and remembers the last one so that a state can hand back control.</summary>
public sealed class StateMachine<TOwner, TState>(TOwner owner) where TState : State<TOwner, TState>
{
    public StateMachine(TOwner owner, TState initialState) : this(owner) => ChangeState(initialState);

    public TState? PreviousState { get; private set; }
    public TState? CurrentState { get; private set; }
    public TOwner Owner { get; set; } = owner;

    /// <summary>Also changes to the running state: that one is left and entered again.</summary>
    public void ChangeState(TState newState)
    {
        if (CurrentState is not null)
        {
            CurrentState.Exit();
            PreviousState = CurrentState;
        }
        CurrentState = newState;
        newState.Owner = Owner;
        newState.StateMachine = this;
        newState.Enter();
    }

    /// <summary>Without a previous state it stops, and the current one is not told.</summary>
    public void ChangeToPreviousState()
    {
        if (PreviousState is not { } state)
        {
            CurrentState = null;
            return;
        }
        ChangeState(state);
        state.OnReEnter();
    }

    public void Update() => CurrentState?.Update();
}
