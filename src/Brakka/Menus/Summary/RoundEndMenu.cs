/*
 * Shows what the local player's match brought and works out when all of it has been seen. OnStart
 * fills the page and hands the xp to the progress display; Tick then waits until that display is
 * done and no new level is being celebrated. After that the page is finished at once, or, if
 * dailies were completed, when their panel is closed. The animation of a new level has to call
 * EndLevelUp, or the wait goes on until ForceFinished is called.
 */
using System.Globalization;
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a match has brought, on one page: the way to the next ranks, challenges, dailies and money.</summary>
public class RoundEndMenu : Menu
{
    /// <summary>Seconds between the last xp and the dailies that were completed.</summary>
    const float DailiesDelay = 1;

    public XpProgressDisplay XpProgressDisplay = null!;
    public LevelUpNotification LevelUpNotification = null!;
    public ChallengeList Challenges = null!;
    public DailyList Dailies = null!;
    public Label NoChallengesText = null!, NoDailiesText = null!, MatchRewardText = null!, DailySoftRewardText = null!, DailyHardRewardText = null!;
    public CompletedDailiesPanel CompletedDailiesPanel = null!;

    bool isCelebrating, hasShownXp;

    /// <summary>The open one.</summary>
    public static RoundEndMenu? Instance { get; private set; }

    /// <summary>The local player's; none without a match.</summary>
    public PlayerProgression? Progression { get; private set; }

    /// <summary>All has been shown.</summary>
    public bool HasFinished { get; private set; }

    // For the animation of a new level.
    public void ContinueLevelUp() => XpProgressDisplay.ContinueLevelUp();

    public void EndLevelUp()
    {
        // Set when a level is about to come and cleared only here. It holds Tick back, so the
        // dailies don't appear over the celebration.
        isCelebrating = false;
        XpProgressDisplay.EndLevelUp();
    }

    /// <summary>Whoever waits for the end of this has waited long enough.</summary>
    public void ForceFinished()
    {
        if (!HasFinished) OnFinished();
    }

    /// <summary>
    /// Reached from Tick, from the closing panel and from ForceFinished. After a forced end one of
    /// the others can still follow, so an override must bear being called more than once.
    /// </summary>
    protected virtual void OnFinished() => HasFinished = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        CompletedDailiesPanel.Object.IsActive = false;
        CompletedDailiesPanel.OnClosed += OnFinished;
        XpProgressDisplay.OnWillLevelUp += _ => isCelebrating = true;
        XpProgressDisplay.OnLeveledUp += LevelUpNotification.Show;
    }

    protected override void OnStart()
    {
        base.OnStart();
        // A progression that ShowSample has set is kept. Otherwise the local player's is taken,
        // and without a match an empty one, so the rest of the page needs no case for null.
        var match = Progression ??= BrakkaGameState.Instance.OrNull()?.StatsManager.LocalPlayerTracker?.Progression ?? new();
        XpProgressDisplay.Configure(match);
        XpProgressDisplay.AddXp(match.TotalXp);
        Challenges.Counts = match.CompletedChallenges;
        Challenges.SetItems(match.CompletedChallenges.Keys);
        NoChallengesText.Object.IsActive = match.CompletedChallenges.Count == 0;
        var dailies = RetentionManager.Instance.ActiveDailies;
        Dailies.SetItems(dailies);
        NoDailiesText.Object.IsActive = !dailies.Any();
        Write(MatchRewardText, match.MatchCurrencyReward);
        Write(DailySoftRewardText, match.GetDailyCurrencyReward(CurrencyType.Soft));
        Write(DailyHardRewardText, match.GetDailyCurrencyReward(CurrencyType.Hard));
    }

    protected override void Tick()
    {
        base.Tick();
        // Tick comes again and again, but hasShownXp lets the part below run a single time.
        // Without it each further tick would finish the page again or start another routine for
        // the dailies.
        if (hasShownXp || isCelebrating || !XpProgressDisplay.IsDone) return;
        hasShownXp = true;
        if (Progression!.CompletedDailies.Count == 0) OnFinished();
        else StartRoutine(ShowCompletedDailies());
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // Cleared only if it still points here: a newer menu may have put itself in place before
        // this one was removed.
        if (Instance == this) Instance = null;
    }

    IEnumerator<Wait> ShowCompletedDailies()
    {
        yield return Wait.Seconds(DailiesDelay);
        CompletedDailiesPanel.Show(Progression!);
    }

    /// <summary>Two levels, some challenges and a finished daily.</summary>
    public override void ShowSample()
    {
        // Has to come before OnStart, which reads Progression to fill the page. With no active
        // daily none is completed, and the sample then finishes without the dailies panel.
        Progression = new();
        foreach (var challenge in ChallengeManager.Instance.Challenges.Take(5)) Progression.AddCompletedChallenge(challenge);
        Progression.AddRoundXp(1200);
        if (RetentionManager.Instance.ActiveDailies.FirstOrDefault().OrNull() is { } daily) Progression.AddCompletedDaily(daily);
        Progression.FinalizeXp();
    }

    static void Write(Label label, int amount) => label.Text = amount.ToString("N0", CultureInfo.InvariantCulture);
}
