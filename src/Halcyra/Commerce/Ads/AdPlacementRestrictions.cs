namespace Halcyra.Commerce;

/// <summary>What a request for an ad obeys.</summary>
[Flags]
public enum AdRestrictionMask : byte
{
    None = 0,

    /// <summary>Who paid for no ads gets none.</summary>
    AdBlocker = 1,

    Interval = 2,
    Cap = 4,
    All = 255,
}

/// <summary>How often ads may come: in all, at a placement, or from one provider there. What was shown is forgotten with the run.</summary>
public sealed class AdPlacementRestrictions
{
    public AdIntervalSettings IntervalSettings = new();
    public AdCapSettings CapSettings = new();
    public AdBalanceSettings BalanceSettings = new();

    double lastShowTime = double.NegativeInfinity;

    public int ShowCount { get; set; }

    /// <summary>Cap before interval.</summary>
    /// <param name="nonAlloc">Leaves the error without its text.</param>
    public bool Passes(AdRestrictionMask mask, bool nonAlloc, out AdError error)
    {
        error = AdError.Empty;
        if ((mask & AdRestrictionMask.Cap) != 0 && HasReachedCap())
            error = new(AdErrorType.CapReached, nonAlloc ? "" : $"The cap of {CapSettings.Cap} shows has been reached");
        else if ((mask & AdRestrictionMask.Interval) != 0 && IsWaitingForInterval())
            error = new(AdErrorType.WaitingForInterval, nonAlloc ? "" : FormattableString.Invariant(
                $"Waiting for the ad interval ({GetTimeTillAvailable():0.0} out of {IntervalSettings.Interval:0.0} second(s) left)."));
        return error.Type == AdErrorType.None;
    }

    public bool HasReachedCap() => CapSettings.HasCap && ShowCount >= CapSettings.Cap;

    public bool IsWaitingForInterval() => IntervalSettings.HasInterval && GetTimeSinceLastShow() < IntervalSettings.Interval;

    /// <summary>No pause stops it; endless before the first show.</summary>
    public float GetTimeSinceLastShow() => (float)(Clock.UnscaledTime - lastShowTime);

    public float GetTimeTillAvailable() =>
        IntervalSettings.HasInterval ? Math.Clamp(IntervalSettings.Interval - GetTimeSinceLastShow(), 0, Math.Max(0, IntervalSettings.Interval)) : 0;

    /// <summary>-1 without an interval.</summary>
    public float GetIntervalEndTime() => IntervalSettings.HasInterval ? (float)(lastShowTime + IntervalSettings.Interval) : -1;

    /// <summary>The provider's share of the placement, 0 to 1.</summary>
    public float GetBalanceNormalized() => BalanceSettings.HasBalance ? Math.Clamp(BalanceSettings.Balance / 100f, 0, 1) : 0;

    public void SetLastShowTime() => lastShowTime = Clock.UnscaledTime;

    public void ProcessAdShown()
    {
        ShowCount++;
        SetLastShowTime();
    }

    public void ResetState() => (ShowCount, lastShowTime) = (0, double.NegativeInfinity);
}

public sealed class AdIntervalSettings
{
    public bool HasInterval;
    public float Interval;
}

public sealed class AdCapSettings
{
    public bool HasCap;
    public int Cap;
}

public sealed class AdBalanceSettings
{
    public bool HasBalance;
    public int Balance;
}
