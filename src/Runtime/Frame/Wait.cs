namespace Runtime;

/// <summary>What a routine waits for before its next step. The default is the next frame.</summary>
public readonly struct Wait
{
    enum Kind { Frames, PhysicsStep, Scaled, Unscaled, Real, Condition, Task, Steps }

    readonly Kind kind;
    readonly double amount;
    readonly object? subject;

    Wait(Kind kind, double amount = 0, object? subject = null) => (this.kind, this.amount, this.subject) = (kind, amount, subject);

    public static Wait Frame => default;
    public static Wait PhysicsStep => new(Kind.PhysicsStep);
    public static Wait Frames(int count) => new(Kind.Frames, count);

    /// <summary>Scaled time: it stands still while the game is paused.</summary>
    public static Wait Seconds(double seconds) => new(Kind.Scaled, seconds);
    public static Wait UnscaledSeconds(double seconds) => new(Kind.Unscaled, seconds);
    public static Wait RealSeconds(double seconds) => new(Kind.Real, seconds);

    /// <summary>Asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, 0, condition);

    /// <summary>Goes on after it has ended, however it ended: ask the task itself whether it failed.</summary>
    public static Wait For(Task task) => new(Kind.Task, 0, task);

    /// <summary>Steps of the same routine in a method of their own: they end with it.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(Kind.Steps, 0, steps);

    internal IEnumerator<Wait>? Steps => kind == Kind.Steps ? (IEnumerator<Wait>)subject! : null;
    internal bool IsForPhysics => kind == Kind.PhysicsStep;

    /// <summary>The moment it ends, on its own clock, if it begins now.</summary>
    internal double End => amount + kind switch
    {
        Kind.Frames => Clock.Frame + (amount < 1 ? 1 : 0),
        Kind.PhysicsStep => Clock.PhysicsSteps + 1,
        Kind.Scaled => Clock.Time,
        Kind.Unscaled => Clock.UnscaledTime,
        Kind.Real => Clock.RealTime,
        _ => 0,
    };

    internal bool IsOver(double end) => kind switch
    {
        Kind.Frames => Clock.Frame >= end,
        Kind.PhysicsStep => Clock.PhysicsSteps >= end,
        Kind.Scaled => Clock.Time >= end,
        Kind.Unscaled => Clock.UnscaledTime >= end,
        Kind.Real => Clock.RealTime >= end,
        Kind.Condition => ((Func<bool>)subject!)(),
        Kind.Task => ((Task)subject!).IsCompleted,
        _ => true,
    };
}
