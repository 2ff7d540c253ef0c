namespace Halcyra.Storage;

/// <summary>
/// For screens on which the player changes the profile many times in a row: gathers their requests and saves once
/// things have calmed down, but not much later than the first one. Times are seconds that also pass in a paused game.
/// </summary>
/// <param name="minSaveInterval">At least this long after the last write.</param>
/// <param name="saveDelay">At least this long after the latest request.</param>
/// <param name="maxSaveDelay">In any case this long after the first request.</param>
public sealed class ProfileAutoSaver(float minSaveInterval, float saveDelay, float maxSaveDelay)
{
    double lastSave = double.NegativeInfinity;
    double? firstRequest;
    double latestRequest;

    public static ProfileAutoSaver Instance => PlayerProfileManager.Instance.AutoSaver;

    public bool IsSaveTriggered => firstRequest is not null;

    public void TriggerSave()
    {
        latestRequest = Clock.UnscaledTime;
        firstRequest ??= latestRequest;
    }

    public void ClearSaveTrigger() => firstRequest = null;

    /// <summary>Turns the request into one to the profile manager, when it is due.</summary>
    internal void ProcessSaveTrigger()
    {
        if (firstRequest is not { } first) return;
        double now = Clock.UnscaledTime;
        bool isCalm = now - lastSave >= minSaveInterval && now - latestRequest >= saveDelay;
        if (isCalm || now - first >= maxSaveDelay) Save();
    }

    public void Save()
    {
        PlayerProfileManager.IsSavePending = true;
        ClearSaveTrigger();
    }

    /// <summary>Every write counts, whoever asked for it.</summary>
    internal void OnProfileSaved() => lastSave = Clock.UnscaledTime;
}
