namespace Halcyra.Toolkit;

/// <summary>A state of a <see cref="StateMachine{TOwner, TState}"/>.</summary>
public abstract class State<TOwner, TState> where TState : State<TOwner, TState>
{
    /// <summary>Set on entry.</summary>
    public TOwner Owner { get; internal set; } = default!;

    /// <summary>Set on entry.</summary>
    public StateMachine<TOwner, TState> StateMachine { get; internal set; } = null!;

    public virtual void Enter() { }
    public virtual void Update() { }
    public virtual void Exit() { }

    /// <summary>After <see cref="Enter"/>, when the state that followed this one handed back.</summary>
    public virtual void OnReEnter() { }

    public override string ToString() => GetType().Name;
}
