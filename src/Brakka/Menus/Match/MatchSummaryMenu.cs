/*
 * Plays the rewards of a match and then leads to the garage. The continue button stays hidden
 * until the animation has ended, and its visibility also decides whether back does anything.
 */
using Brakka.Progression;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>What a match has brought, card by card. Then it goes on.</summary>
public sealed class MatchSummaryMenu : Menu
{
    public RewardDisplay RewardDisplay = null!;
    public HcButton ContinueButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        UseBackToClose = false;
        ContinueButton.Object.IsActive = false;
        ContinueButton.OnClick.Add(_ => Continue());
        // Attached before OnStart starts the animation, so its end can't be missed.
        RewardDisplay.OnAnimationEnded += () => ContinueButton.Object.IsActive = true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        RewardDisplay.SetItems(RewardStorage.ConsumeRewards());
        RewardDisplay.StartCycleAnimation();
    }

    /// <summary>Back goes on, once that is possible.</summary>
    protected override void OnBackPressed()
    {
        if (ContinueButton.Object.IsActive) Continue();
    }

    static void Continue()
    {
        // The garage is told that a match has just ended, provided that its menu could be
        // activated.
        if (MenuManager.ActivateMenu<GarageMenu>().OrNull() is { } garage) garage.IsPostMatchModeActive = true;
    }
}
