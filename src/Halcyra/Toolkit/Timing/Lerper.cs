namespace Halcyra.Toolkit;

/// <summary>Moves a value towards a target, one step whenever its owner says so.</summary>
public abstract class Lerper<T>(LerpSettings settings, float compareDeadzone)
{
    public const float DefaultCompareDeadzone = 0.001f;

    public event Action? OnStarted, OnFinished;
    public event Action<T>? OnValueChanged;

    public LerpSettings Settings { get; set; } = settings;

    /// <summary>How near counts as arrived.</summary>
    public float CompareDeadzone { get; set; } = compareDeadzone;

    /// <summary>Setting it raises no event.</summary>
    public T Value { get; set; } = default!;

    /// <summary>From the step that starts a move to the one that arrives.</summary>
    public bool IsLerping { get; private set; }

    /// <summary>Takes a step from a value of the caller's; false when it is there already.</summary>
    public bool Update(T current, T target)
    {
        if (CompareValues(current, target, exact: true)) return false;
        if (!IsLerping)
        {
            IsLerping = true;
            OnStartedInternal();
        }
        var next = LerpValues(current, target);
        bool hasArrived = CompareValues(next, target, exact: false);
        Value = hasArrived ? target : next;
        OnValueChangedInternal();
        if (!hasArrived) return true;
        IsLerping = false;
        OnFinishedInternal();
        return true;
    }

    public bool Update(T target) => Update(Value, target);

    public bool Update(T target, out T newValue) => Update(Value, target, out newValue);

    /// <summary>Also hands out where it stands then.</summary>
    public bool Update(T current, T target, out T newValue)
    {
        bool hasStepped = Update(current, target);
        newValue = Value;
        return hasStepped;
    }

    /// <summary>The frame's time on the clock of the settings.</summary>
    protected float GetDeltaTime() => TimeTools.GetDeltaTime(Settings.TimeSpace);

    protected abstract bool CompareValues(T current, T target, bool exact);
    protected abstract T LerpValues(T from, T to);

    protected virtual void OnStartedInternal() => OnStarted.SafeInvoke();
    protected virtual void OnFinishedInternal() => OnFinished.SafeInvoke();
    protected virtual void OnValueChangedInternal() => OnValueChanged.SafeInvoke(Value);
}

public sealed class FloatLerper(LerpSettings settings) : Lerper<float>(settings, DefaultCompareDeadzone)
{
    protected override bool CompareValues(float current, float target, bool exact)
    {
        float difference = MathF.Abs(target - current);
        float smallest = Math.Max(1e-6f * Math.Max(MathF.Abs(current), MathF.Abs(target)), 8 * float.Epsilon);
        return difference < (exact ? smallest : Math.Max(smallest, CompareDeadzone)); // Large values can't come nearer than that.
    }

    protected override float LerpValues(float from, float to) => Settings switch
    {
        { Method: LerpMethod.Instant } or { Speed: float.PositiveInfinity } => to,
        { Method: LerpMethod.Linear } => Maths.MoveTowards(from, to, GetDeltaTime() * Settings.Speed),
        _ => Maths.Lerp(from, to, GetDeltaTime() * Settings.Speed),
    };
}

/// <summary>For values without a smoother of their own: what counts as arrived and how to step are given as callbacks.</summary>
public sealed class DynamicLerper<T>(LerpSettings settings, Func<T, T, bool> hasArrived, Func<T, T, T> step)
    : Lerper<T>(settings, DefaultCompareDeadzone)
{
    protected override bool CompareValues(T current, T target, bool exact) => hasArrived(current, target);
    protected override T LerpValues(T from, T to) => step(from, to);
}
