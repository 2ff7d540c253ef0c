namespace Brakka.Bots;

/// <summary>What a driver can want and do, and what he is at: one goal and one action at a time.</summary>
public sealed class StateManager(BrakkaAiPlayer owner)
{
    readonly Dictionary<string, GoalState> goalStatesById = [];
    readonly Dictionary<string, ActionState> actionStatesById = [];

    public StateMachine<BrakkaAiPlayer, AiState> GoalStateMachine { get; } = new(owner);
    public StateMachine<BrakkaAiPlayer, AiState> ActionStateMachine { get; } = new(owner);

    public AiState? Goal => GoalStateMachine.CurrentState;
    public AiState? Action => ActionStateMachine.CurrentState;

    /// <summary>A later one of the same name takes the place of the earlier.</summary>
    public void RegisterGoal(GoalState state, string id) => goalStatesById[id] = state;
    public void RegisterAction(ActionState state, string id) => actionStatesById[id] = state;

    public GoalState? GetGoal(string id) => goalStatesById.GetValueOrDefault(id);
    public ActionState? GetAction(string id) => actionStatesById.GetValueOrDefault(id);

    /// <summary>Does nothing for an unknown name.</summary>
    public void ChangeGoal(string id)
    {
        if (GetGoal(id) is { } state) GoalStateMachine.ChangeState(state);
    }

    public void ChangeAction(string id)
    {
        if (GetAction(id) is { } state) ActionStateMachine.ChangeState(state);
    }

    public void Update()
    {
        GoalStateMachine.Update();
        ActionStateMachine.Update();
    }
}
