namespace Halcyra.Core;

/// <summary>A state of a <see cref="StateMachine{TOwner, TState}"/>, which fills in the two properties on entry.</summary>
public abstract class State<T, TState> where TState : State<T, TState>
{
    public T Owner { get; internal set; } = default!;
    public StateMachine<T, TState> StateMachine { get; internal set; } = null!;

    public virtual void Enter() { }
    public virtual void Update() { }
    public virtual void Exit() { }

    /// <summary>After <see cref="Enter"/>, when the state that followed this one handed back.</summary>
    public virtual void OnReEnter() { }

    public override string ToString() => GetType().Name;
}
