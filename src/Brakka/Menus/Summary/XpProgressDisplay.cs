using System.Globalization;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Devices;
using Halcyra.Menus;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// The xp of a match by where it came from, and a bar that fills with it from the player's old rank to his new one. Whoever
/// counts xp in waits at each new level until it is celebrated.
/// </summary>
[FindsParts]
public sealed class XpProgressDisplay : Component
{
    const string NotAvailable = "N/A";

    /// <summary>Seconds between two ticks of the count.</summary>
    const double CountInterval = 0.07;

    public ComparisonBar XpBar = null!;

    /// <summary>Within the level, and counted in so far.</summary>
    public Label LevelXpText = null!, CumulativeXpText = null!;

    public Label TotalXpText = null!, RoundXpText = null!, ChallengeXpText = null!, DailyXpText = null!, FreshnessXpText = null!;
    public RankBadgeDisplay CurrentRankDisplay = null!, NextRankDisplay = null!;
    public string LevelXpTextFormat = "{0:N0}/{1:N0}", CumulativeXpTextFormat = "+{0:N0} XP", PartTextFormat = "+{0:N0}";

    public SoundClip? CountSound;

    Rank? rank;
    double lastCount;

    /// <summary>Within the level: what the bar began with, and where it is going.</summary>
    int startXp, xp;

    /// <summary>What went into the levels before this one, and what waits for the next.</summary>
    int cumulativeXp, pendingXp;
    int shownXp = -1;
    bool isLevelingUp;

    /// <summary>With the new level: the bar fills up, and it is full.</summary>
    public event Action<int>? OnWillLevelUp, OnLeveledUp;

    /// <summary>All that was added is counted in.</summary>
    public bool IsDone => !isLevelingUp && pendingXp == 0 && XpBar.DifferenceFill >= XpBar.TargetDifferenceFill;

    bool IsAtMaxRank => !rank.Exists() || rank.Level >= BrakkaPlayerProfileManager.Instance.MaxLevel;

    /// <summary>Begins where the player stood before the match.</summary>
    public void Configure(PlayerProgression match)
    {
        Write(TotalXpText, match.TotalXp);
        Write(RoundXpText, match.RoundXp);
        Write(ChallengeXpText, match.ChallengeXp);
        Write(DailyXpText, match.DailyXp);
        Write(FreshnessXpText, match.BonusXp);
        BeginLevel(Math.Max(match.StartingLevel, BrakkaPlayerProfileManager.Instance.StartingLevel), match.StartingXp);
    }

    public void AddXp(int amount)
    {
        if (amount <= 0 || IsAtMaxRank) return;
        int fitting = Math.Min(amount, rank!.MaxXp - xp);
        (xp, pendingXp) = (xp + fitting, pendingXp + amount - fitting);
        XpBar.SetTargetDifferenceValue(xp - startXp);
        if (xp < rank.MaxXp || isLevelingUp) return;
        isLevelingUp = true;
        OnWillLevelUp.InvokeEach(rank.Level + 1);
    }

    /// <summary>The next level, with an empty bar.</summary>
    public void ContinueLevelUp()
    {
        cumulativeXp += xp - startXp;
        BeginLevel(rank!.Level + 1, 0);
    }

    /// <summary>The rest follows, which may be enough for one more.</summary>
    public void EndLevelUp()
    {
        int rest = pendingXp;
        pendingXp = 0;
        AddXp(rest);
    }

    protected override void Tick()
    {
        UpdateTexts();
        if (!isLevelingUp || XpBar.DifferenceFill < XpBar.TargetDifferenceFill) return;
        isLevelingUp = false;
        OnLeveledUp.InvokeEach(rank!.Level + 1);
    }

    void BeginLevel(int level, int newXp)
    {
        var manager = BrakkaPlayerProfileManager.Instance;
        (rank, startXp, xp, shownXp) = (manager.GetRank(level), newXp, newXp, -1);
        (CurrentRankDisplay.Rank, NextRankDisplay.Rank) = (rank, manager.GetRank(level + 1));
        NextRankDisplay.Object.IsActive = NextRankDisplay.Rank.Exists();
        XpBar.MaxValue = rank.OrNull()?.MaxXp ?? 1;
        XpBar.SetTargetValue(newXp, snap: true);
        XpBar.SetTargetDifferenceValue(0, snap: true);
        UpdateTexts();
    }

    void UpdateTexts()
    {
        int added = (int)MathF.Round(XpBar.DifferenceValue);
        if (added == shownXp) return;
        if (added > 0) Count();
        shownXp = added;
        CumulativeXpText.Object.IsActive = !IsAtMaxRank;
        CumulativeXpText.Text = string.Format(CultureInfo.InvariantCulture, CumulativeXpTextFormat, cumulativeXp + added);
        LevelXpText.Text = IsAtMaxRank ? NotAvailable : string.Format(CultureInfo.InvariantCulture, LevelXpTextFormat, startXp + added, rank!.MaxXp);
    }

    void Count()
    {
        if (Clock.UnscaledTime - lastCount < CountInterval) return;
        lastCount = Clock.UnscaledTime;
        AudioManager.PlayClip2D(CountSound);
    }

    void Write(Label part, int amount) => part.Text = string.Format(CultureInfo.InvariantCulture, PartTextFormat, amount);
}
