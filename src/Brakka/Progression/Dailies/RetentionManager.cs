using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Storage;
using Halcyra.World;

namespace Brakka.Progression;

/// <summary>Reasons to come back tomorrow: new dailies, a reward for each day in a row, and more xp after a visit to the garage.</summary>
[InitialisedAtStart]
public sealed partial class RetentionManager : Manager<RetentionManager>
{
    /// <summary>How often a day brings a hard daily as well.</summary>
    public float SpecialDailyChance = 0.25f;

    public float MaxFreshnessDurationHours = 24, FreshnessXpMultiplier = 1.2f;

    readonly List<Daily> dailies = [], activeDailies = [];
    bool areDailiesDirty;

    /// <summary>All that there are.</summary>
    public IReadOnlyList<Daily> Dailies => dailies;

    /// <summary>Those of this day.</summary>
    public IReadOnlyList<Daily> ActiveDailies => activeDailies;

    public bool AreDailiesCompleted => activeDailies.TrueForAll(daily => daily.HasBeenCompleted);

    public static event Action<Daily>? OnDailyActivated, OnDailyDeactivated, OnDailyCompleted;

    public Daily? GetDaily(string id) => dailies.Find(daily => daily.Id == id);

    protected override void AwakeManager()
    {
        LoadDailies();
        LoadConsecutivePlayRewards();
        ChallengeManager.OnChallengeCompleted += OnChallengeCompleted;
        foreach (var daily in dailies) daily.OnCompleted += OnDailyCompletedInternal;
    }

    protected override void StartManager() => PlayerProfileManager.BindProfileLoaded<BrakkaPlayerProfile>(OnProfileLoaded);

    protected override void OnSceneChanged() => areDailiesDirty |= SceneManager.Instance.ActiveSceneInfo.OrNull()?.SceneType == SceneType.MainMenu;

    protected override void Tick()
    {
        if (areDailiesDirty) InvalidateDailies();
    }

    void OnProfileLoaded(BrakkaPlayerProfile profile)
    {
        OnSceneChanged();
        InvalidateConsecutivePlay(profile);
    }

    void LoadDailies()
    {
        foreach (var daily in ResourcesManager.LoadAll<Daily>("Retention/Dailies"))
            if (GetDaily(daily.Id).OrNull() is { } other)
                LogWarning($"Tried to register daily \"{daily.Name}\" but another daily named \"{other.Name}\" with the same ID already exists.");
            else dailies.Add(daily);
    }

    /// <summary>Draws new dailies on the first visit of a day.</summary>
    void InvalidateDailies()
    {
        if (BrakkaPlayerProfile.Instance is not { RetentionModule: var module }) return;
        areDailiesDirty = false;
        var (last, now) = (module.LastDailyAssignment, DateTimeTools.Now);
        // A clock that is put back within the year brings nothing new.
        if (last.Year == now.Year && last.DayOfYear >= now.DayOfYear) return;
        ActivateDailies();
        module.LastDailyAssignment = now;
        PlayerProfileManager.IsSavePending = true;
    }

    /// <summary>One that isn't hard, and sometimes a hard one. Those of the day before come again only if there are no others.</summary>
    void ActivateDailies()
    {
        Debug("Activating new dailies...");
        var (drawn, previous) = (new List<Daily>(), activeDailies.ToArray());
        var ordinary = dailies.FindAll(daily => daily.Difficulty != DailyDifficulty.High);
        if (ordinary.Count > 1) ordinary.RemoveAll(previous.Contains);
        if (ordinary.Count > 0) drawn.Add(Chance.Pick(ordinary));
        var special = dailies.FindAll(daily => daily.Difficulty == DailyDifficulty.High && !previous.Contains(daily));
        if (Chance.Float() <= SpecialDailyChance && special.Count > 0) drawn.Add(Chance.Pick(special));
        SetActiveDailies(drawn);
        AnalyticsManager.TrackEvent("retention.daily.set.assigned");
    }

    /// <summary>They begin anew, and take the place of those before.</summary>
    public void SetActiveDailies(IReadOnlyList<Daily> next)
    {
        foreach (var former in activeDailies.ToArray())
        {
            activeDailies.Remove(former);
            OnDailyDeactivated.InvokeEach(former);
        }
        foreach (var daily in next)
        {
            Debug($"Activating daily \"{daily.Id}\" ({daily.Difficulty} difficulty).");
            daily.Reset();
            activeDailies.Add(daily);
            OnDailyActivated.InvokeEach(daily);
        }
    }

    /// <summary>Only what the player does himself.</summary>
    void OnChallengeCompleted(BrakkaPlayerState player, Challenge challenge)
    {
        if (!player.IsLocalPlayer || player.IsBot) return;
        foreach (var daily in activeDailies) daily.Count(challenge);
    }

    void OnDailyCompletedInternal(Daily daily)
    {
        Debug($"Completed daily \"{daily.Id}\".");
        if (AreDailiesCompleted) AnalyticsManager.TrackEvent("retention.daily.set.completed");
        RewardManager.AddDailyReward(daily);
        OnDailyCompleted.InvokeEach(daily);
    }

    public float GetFreshness(DateTime lastReset) =>
        1 - Math.Clamp((float)(DateTimeTools.Now - lastReset).TotalHours / MaxFreshnessDurationHours, 0, 1);

    static void Debug(string message)
    {
        if (EnableDebugging) Log(message);
    }
}
