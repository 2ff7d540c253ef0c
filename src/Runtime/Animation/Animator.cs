namespace Runtime.Animation;

/// <summary>
/// Keeps its object in a state of a machine. The game sets parameters, and the machine says what follows from them.
/// Switched off it stands still, and goes on from there.
/// </summary>
public sealed class Animator : Component
{
    public StateMachine? Machine;

    /// <summary>Goes on in a pause and in slow motion.</summary>
    public bool Unscaled;

    public float Speed = 1;

    readonly Dictionary<string, float> values = [];
    readonly Dictionary<State, Motion> motions = [];
    readonly HashSet<string> missing = [];
    State? state;
    Motion? motion;

    /// <summary>The one it is in or on its way to.</summary>
    public string StateName => state?.Name ?? "";

    /// <summary>The change to its state isn't complete.</summary>
    public bool IsBlending => motion is { IsBlending: true };

    /// <summary>The state's clip has come to its end, and doesn't begin anew.</summary>
    public bool HasEnded => motion is null || motion.IsAtEnd && state!.Clip.OrNull() is not { Loops: true };

    /// <summary>Of the state's clip, in seconds.</summary>
    public float Length => state?.Clip.OrNull()?.Length ?? 0;

    public void SetBool(string parameter, bool value) => SetNumber(parameter, value ? 1 : 0);
    public void SetTrigger(string parameter) => SetNumber(parameter, 1);

    public void SetNumber(string parameter, float value)
    {
        if (Machine.Exists() && !Machine.Parameters.ContainsKey(parameter))
        {
            if (missing.Add(parameter)) Log.Warning($"{Machine.Name} has no parameter \"{parameter}\".", this);
            return;
        }
        values[parameter] = value;
    }

    public float GetNumber(string parameter) => values.GetValueOrDefault(parameter);

    /// <summary>Goes to a state at once or gradually, whatever the parameters say.</summary>
    public void Play(string stateName, float blend = 0)
    {
        if (Machine.OrNull()?.Find(stateName) is { } found) Enter(found, blend);
        else Log.Warning($"{Machine.OrNull()?.Name ?? "The animator"} has no state \"{stateName}\".", this);
    }

    /// <summary>Something new is never seen before it is in its first state.</summary>
    protected internal override void OnStart()
    {
        if (state is null && Machine.Exists() && Machine.States.Count > 0) Enter(Machine.States[0], 0);
        motion?.Pose();
    }

    internal override void Animate()
    {
        if (!Machine.Exists() || state is null) return;
        if (Next() is { } transition) Follow(transition);
        motion?.Advance(Unscaled ? Clock.UnscaledDelta : Clock.Delta, Speed * state.Speed);
    }

    void Enter(State next, float blend)
    {
        state = next;
        motion = null;
        if (!next.Clip.Exists()) return;
        if (!motions.TryGetValue(next, out motion)) motions[next] = motion = new(next.Clip, Object);
        motion.Begin(blend);
    }

    Transition? Next()
    {
        foreach (var transition in Machine!.Transitions)
            if ((transition.From == "" || transition.From == state!.Name) && IsDue(transition)) return transition;
        return null;
    }

    /// <summary>Only a trigger starts the state anew that it is in already.</summary>
    bool IsDue(Transition transition)
    {
        bool leads = transition.To != state!.Name;
        foreach (var condition in transition.When)
        {
            if (!(condition.IsEnd ? motion is null or { IsAtEnd: true } : condition.Holds(GetNumber(condition.Parameter)))) return false;
            leads |= IsTrigger(condition.Parameter);
        }
        return leads;
    }

    void Follow(Transition transition)
    {
        foreach (var condition in transition.When)
            if (IsTrigger(condition.Parameter)) values[condition.Parameter] = 0;
        Play(transition.To, transition.Blend);
    }

    bool IsTrigger(string parameter) => Machine!.Parameters.GetValueOrDefault(parameter) == ParameterKind.Trigger;
}
