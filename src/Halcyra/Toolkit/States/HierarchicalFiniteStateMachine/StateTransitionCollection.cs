namespace Halcyra.Toolkit.HierarchicalFiniteStateMachine;

/// <summary>The transitions into a sub-state, and those out of it.</summary>
public sealed class StateTransitionCollection(ISubState state)
{
    readonly List<StateTransition> entryTransitions = [], exitTransitions = [];

    public int Count => entryTransitions.Count + exitTransitions.Count;

    /// <summary>Those that lead in come first.</summary>
    public StateTransition this[int index] =>
        index < entryTransitions.Count ? entryTransitions[index] : exitTransitions[index - entryTransitions.Count];

    public IReadOnlyList<StateTransition> GetEntryTransitions() => entryTransitions;

    public IReadOnlyList<StateTransition> GetExitTransitions() => exitTransitions;

    public StateTransition? GetExitTransition(StatePoint point) => exitTransitions.Find(transition => transition.LeftPoint == point);

    /// <summary>False when it has nothing to do with this state, is here already, or leaves by a point that leads elsewhere.</summary>
    public bool AddTransition(StateTransition transition)
    {
        if (transition.RightState == state)
        {
            if (entryTransitions.Contains(transition)) return false;
            entryTransitions.Add(transition);
            return true;
        }
        if (transition.LeftState != state || GetExitTransition(transition.LeftPoint!) is not null) return false;
        exitTransitions.Add(transition);
        return true;
    }

    public void RemoveTransition(StateTransition transition) =>
        (transition.RightState == state ? entryTransitions : exitTransitions).Remove(transition);

    public void RemoveTransitions()
    {
        entryTransitions.Clear();
        exitTransitions.Clear();
    }
}
