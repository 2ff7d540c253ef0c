/*
 * Decides whether the car counts as stuck, and raises an event when that changes. UpdateStuck runs
 * with the physics steps, but checks only where the car is controlled and at most four times a
 * second. EvaluateStuck judges the moment, and stuckSince turns that into a state.
 */
using Brakka.Rules;

namespace Brakka.World;

// Whoever lies on his roof may ask for another start.
public partial class BrakkaCar
{
    const double UnstuckCheckInterval = 0.25, UnstuckTime = 2, RepositioningTime = 1;
    const float UnstuckVelocityThreshold = 8;

    double stuckSince = -1, lastStuckCheck = double.MinValue, repositionedAt = double.MinValue;

    public event Action<BrakkaCar>? OnStuck, OnUnstuck;

    public bool IsStuck { get; private set; }

    /// <summary>Every wheel touches the ground.</summary>
    public bool IsFullyGrounded => Array.TrueForAll(Wheels, static wheel => wheel.Collider.Contact.IsGrounded);

    /// <summary>Slow enough to be put elsewhere: nobody escapes a ram that way.</summary>
    public bool IsStanding => Rigidbody!.Velocity.Length() * 3.6f <= UnstuckVelocityThreshold;

    public void SetIsStuck(bool isStuck)
    {
        if (IsStuck == isStuck) return;
        IsStuck = isStuck;
        (isStuck ? OnStuck : OnUnstuck).InvokeEach(this);
    }

    public void ForceUpdateStuck()
    {
        lastStuckCheck = double.MinValue;
        UpdateStuck();
    }

    void UpdateStuck()
    {
        if (!IsLocallyControlled || Clock.Time - lastStuckCheck < UnstuckCheckInterval) return;
        lastStuckCheck = Clock.Time;
        if (!EvaluateStuck()) stuckSince = -1;
        else if (stuckSince < 0) stuckSince = Clock.Time;
        // It takes more than 2 seconds to begin and one failed check to end: first seen at 10.0,
        // it is set at the first check later than 12.0.
        SetIsStuck(stuckSince >= 0 && (IsStuck || Clock.Time - stuckSince > UnstuckTime));
    }

    protected virtual bool EvaluateStuck() =>
        IsAlive && Clock.Time - repositionedAt >= RepositioningTime && AbsSpeedKmh <= UnstuckVelocityThreshold && !IsFullyGrounded
        && BrakkaGameState.Instance.OrNull() is { RoundManager.IsRoundInProgress: true };

    void NoteRepositioning()
    {
        // Set before the forced check, so that EvaluateStuck fails at once and a moved car is no
        // longer stuck.
        repositionedAt = Clock.Time;
        ForceUpdateStuck();
    }
}
