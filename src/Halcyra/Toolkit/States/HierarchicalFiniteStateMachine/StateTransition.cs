namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

/// <summary>A named way into a sub-state or out of it.</summary>
public class StatePoint(int id, string name, ISubState? state)
{
    public int Id => id;
    public string Name => name;
    public ISubState? State => state;
}

/// <summary>A way out of a super-state, open whichever of its sub-states runs.</summary>
public sealed class SuperStatePoint(int id, string name, ISuperState superState) : StatePoint(id, name, null)
{
    public ISuperState SuperState => superState;
}

/// <summary>Leads from an exit point of one sub-state to an entry point of another.</summary>
public sealed class StateTransition(StatePoint? leftPoint, StatePoint rightPoint)
{
    /// <summary>-1 until a diagram knows it.</summary>
    public int Id { get; internal set; } = -1;

    public StatePoint? LeftPoint { get; internal set; } = leftPoint;
    public StatePoint RightPoint => rightPoint;
    public ISubState? LeftState => LeftPoint?.State;
    public ISubState? RightState => RightPoint.State;
}

/// <summary>Leads out of a super-state. Where it begins is known only when it is used.</summary>
public sealed class DynamicStateTransition(SuperStatePoint leftSuperPoint, StatePoint rightPoint)
{
    public SuperStatePoint LeftSuperPoint => leftSuperPoint;
    public StatePoint RightPoint => rightPoint;
    public StateTransition Transition { get; } = new(null, rightPoint);
}
