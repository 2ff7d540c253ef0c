using Brakka.Storage;
using Halcyra.Economy;

namespace Brakka.Progression;

/// <summary>The numbers are the order of the sets.</summary>
public enum DailyDifficulty { Low, Medium, High }

/// <summary>Some challenges for one day, each to be done once, in any number of matches. The last one pays.</summary>
public sealed class Daily : DataAsset
{
    /// <summary>Saved games know it by this one.</summary>
    [PermanentId] public new string Id = "";

    public DailyDifficulty Difficulty;
    public Challenge[] Challenges = [];
    public int XpReward;
    public CurrencyAmount[] CurrencyRewards = [];

    readonly Dictionary<string, int> completions = [];

    public event Action<Daily>? OnCompleted;

    public bool HasBeenCompleted { get; private set; }

    public int GetChallengeCompletionCount(Challenge challenge) => completions.GetValueOrDefault(challenge.Id);
    public bool HasCompletedChallenge(Challenge challenge) => GetChallengeCompletionCount(challenge) > 0;
    public int GetCurrencyReward(CurrencyType type) => Array.Find(CurrencyRewards, reward => reward.CurrencyType == type).Amount;

    /// <summary>A new day, or another profile.</summary>
    internal void Reset()
    {
        HasBeenCompleted = false;
        completions.Clear();
    }

    public void Restore(bool hasBeenCompleted, IEnumerable<KeyValuePair<string, int>> saved)
    {
        Reset();
        HasBeenCompleted = hasBeenCompleted;
        foreach (var (id, count) in saved) completions[id] = Math.Max(count, 0);
    }

    /// <summary>The player has done a challenge, perhaps one of these.</summary>
    public void Count(Challenge done)
    {
        if (HasBeenCompleted || Array.Find(Challenges, challenge => challenge.Id == done.Id).OrNull() is not { } challenge) return;
        completions[challenge.Id] = GetChallengeCompletionCount(challenge) + 1;
        CompleteIfDone();
    }

    internal void CompleteIfDone()
    {
        if (HasBeenCompleted || Challenges.Length == 0 || !Array.TrueForAll(Challenges, HasCompletedChallenge)) return;
        HasBeenCompleted = true;
        AnalyticsManager.TrackEvent("retention.daily.completed");
        PayReward();
        OnCompleted.InvokeEach(this);
    }

    void PayReward()
    {
        if (BrakkaPlayerProfile.Instance is not { } profile) return;
        foreach (var reward in CurrencyRewards) profile.AdjustCurrencyAmount(reward);
        profile.AddXp(XpReward);
    }
}
