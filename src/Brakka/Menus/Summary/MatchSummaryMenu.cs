using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a match has brought, card by card: each counts into the player's rank and money. Then it goes on.</summary>
public sealed class MatchSummaryMenu : BrakkaMenu
{
    /// <summary>Seconds to look around before the cards set out.</summary>
    const float StartDelay = 1;

    public XpProgressDisplay XpProgressDisplay = null!;
    public RewardDisplay RewardDisplay = null!;
    public EarningsDisplay EarningsDisplay = null!;
    public LevelUpNotification LevelUpNotification = null!;

    /// <summary>All of the screen, while the cards come: whoever presses it has seen enough of this one.</summary>
    public Button HurryButton = null!;

    PlayerProgression? match;

    /// <summary>For the animation of a new level, which must call this and then <see cref="EndLevelUp"/>: the cards wait for it.</summary>
    public void ContinueLevelUp() => XpProgressDisplay.ContinueLevelUp();

    public void EndLevelUp()
    {
        RewardDisplay.SetAnimationsEnabled(true);
        XpProgressDisplay.EndLevelUp();
    }

    public override void ShowSample()
    {
        match = new();
        foreach (var prototype in RewardManager.Instance.Rewards)
        {
            var reward = prototype.Copy();
            reward.ConfigureTestData();
            match.AddRoundXp(reward.Xp);
            RewardStorage.AddReward(reward);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UseBackToClose = false;
        XpProgressDisplay.OnWillLevelUp += _ => RewardDisplay.SetAnimationsEnabled(false);
        XpProgressDisplay.OnLeveledUp += LevelUpNotification.Show;
        RewardDisplay.OnXpCountStarted += (_, xp) => XpProgressDisplay.AddXp(xp);
        RewardDisplay.OnAnimationEnded += () => HurryButton.Object.IsActive = false;
        HurryButton.OnClick.Add(_ => RewardDisplay.HurryOn());
        EarningsDisplay.OnContinueClicked += Continue;
    }

    protected override void OnStart()
    {
        base.OnStart();
        match ??= BrakkaGameState.Instance.OrNull()?.StatsManager.LocalPlayerTracker?.Progression ?? new(BrakkaPlayerProfile.Instance);
        XpProgressDisplay.Configure(match);
        RewardDisplay.SetItems(RewardStorage.ConsumeRewards());
        EarningsDisplay.Follow(RewardDisplay);
        StartRoutine(PlayCards());
    }

    /// <summary>Back goes on, once that is possible.</summary>
    protected override void OnBackPressed() => EarningsDisplay.GoBack();

    IEnumerator<Wait> PlayCards()
    {
        yield return Wait.Seconds(StartDelay);
        RewardDisplay.StartCycleAnimation();
    }

    static void Continue()
    {
        if (MenuManager.ActivateMenu<GarageMenu>().OrNull() is { } garage) garage.IsPostMatchModeActive = true;
    }
}
