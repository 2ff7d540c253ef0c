namespace Halcyra.Core;

/// <summary>What every kind of state machine does with its states.</summary>
public abstract class State<TOwner>
{
    /// <summary>Set on entry.</summary>
    public TOwner Owner { get; internal set; } = default!;

    public virtual void Enter() { }
    public virtual void Update() { }
    public virtual void Exit() { }

    public override string ToString() => GetType().Name;
}

/// <summary>A state of a <see cref="StateMachine{TOwner, TState}"/>.</summary>
public abstract class State<TOwner, TState> : State<TOwner> where TState : State<TOwner, TState>
{
    /// <summary>Set on entry.</summary>
    public StateMachine<TOwner, TState> StateMachine { get; internal set; } = null!;

    /// <summary>After <see cref="State{TOwner}.Enter"/>, when the state that followed this one handed back.</summary>
    public virtual void OnReEnter() { }
}
