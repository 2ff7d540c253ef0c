/*
 * Shows the player's rank, xp and match statistics. The texts are written by UpdateDetails when
 * the menu gains focus, and so stay as they were until it does so again. Only the xp bar follows
 * the profile continuously, in Tick. Without a profile the texts aren't touched and the bar stays
 * empty.
 */
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who plays, how far he has come, and what he has done in all his matches.</summary>
public sealed class PlayerProfileMenu : Menu
{
    /// <summary>How much of the way to its value the bar goes in a second.</summary>
    const float XpBarSpeed = 5;

    public Label PlayerNameText = null!, RankText = null!, NextRankText = null!, XpText = null!;
    public Label KillsText = null!, DeathsText = null!, KillDeathRatioText = null!, PlayTimeText = null!, ScorePerMinuteText = null!;
    public Label MatchesPlayedText = null!, MatchesWonText = null!, MatchCompletionRatio = null!;
    public Image XpBarFill = null!;
    public RankBadgeDisplay RankBadgeDisplay = null!;
    public HcButton ChangeNameButton = null!, CodeButton = null!, ChallengesButton = null!;

    static BrakkaPlayerProfile? Profile => BrakkaPlayerProfile.Instance;

    protected override void OnCreate()
    {
        base.OnCreate();
        ChangeNameButton.OnClick.Add(_ => MenuManager.ActivateMenu<ChangeNameMenu>());
        // Decided once, on creation: a code that becomes known later doesn't bring the button out
        // in this instance.
        CodeButton.Object.IsActive = AccountClient.KnownCode is not null;
        CodeButton.OnClick.Add(_ => MenuManager.ActivateMenu<NewAccountMenu>());
        ChallengesButton.OnClick.Add(_ => MenuManager.ActivateMenu<ChallengesMenu>());
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        // Starting from empty makes the bar fill up anew at each visit.
        XpBarFill.FillAmount = 0;
        if (Profile is not null) UpdateDetails(Profile);
    }

    protected override void Tick()
    {
        base.Tick();
        if (Profile is null) return;
        float missing = Profile.LevelProgress - XpBarFill.FillAmount;
        // Each frame closes a share of the gap, at most all of it, and the bar rests once it is
        // within a hundredth of its value.
        if (Math.Abs(missing) > 0.01f) XpBarFill.FillAmount += missing * Math.Min(1, Clock.UnscaledDelta * XpBarSpeed);
    }

    void UpdateDetails(BrakkaPlayerProfile profile)
    {
        PlayerNameText.Text = TextTools.NameToRichText(profile.PlayerName);
        RankBadgeDisplay.Rank = profile.Rank;
        RankText.Text = profile.Rank.OrNull()?.Name ?? "";
        // At the highest level there is no next rank to name and no xp goal to count towards, so
        // both texts are replaced.
        NextRankText.Text = profile.HasReachedMaxLevel ? "Max rank reached" : $"Next rank: {profile.NextRank.OrNull()?.Name}";
        XpText.Text = profile.HasReachedMaxLevel ? "N/A" : $"{profile.Xp:N0}/{profile.Rank.OrNull()?.MaxXp:N0}";
        KillsText.Text = $"{profile.Kills}";
        DeathsText.Text = $"{profile.Deaths}";
        KillDeathRatioText.Text = $"{profile.KillDeathRatio:0.00}";
        MatchesPlayedText.Text = $"{profile.MatchesPlayed}";
        MatchesWonText.Text = $"{profile.MatchesWon}";
        // Without any matches the ratio counts as 1, which also avoids dividing by zero. The cast
        // keeps the fraction: 3 of 4 matches completed gives 0.75, where whole numbers would give
        // 0.
        MatchCompletionRatio.Text = $"{(profile.MatchesPlayed == 0 ? 1 : (float)profile.MatchesCompleted / profile.MatchesPlayed):0.00}";
        // Whole minutes, with the rest dropped: 7384 seconds are 123 minutes, shown as "2h 3m".
        // The score per minute divides by the same number, so it reads 0 until a full minute has
        // been played.
        uint minutes = profile.PlayTime / 60;
        PlayTimeText.Text = $"{minutes / 60}h {minutes % 60}m";
        ScorePerMinuteText.Text = $"{(minutes == 0 ? 0 : (float)profile.Score / minutes):0}";
    }
}
