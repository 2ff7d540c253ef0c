using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>Leads a new player once through the whole game: to a first fight, onto the podium, into the garage and to the dailies.</summary>
sealed class MainTutorial : Tutorial
{
    /// <summary>Early games kept here whether it was finished.</summary>
    const string LegacyKey = "HasFinishedTutorial";

    /// <summary>Seconds that a player may stand elsewhere before the guide comes after him.</summary>
    const double Patience = 3;

    static readonly TutorialStep[] MainSteps =
    [
        new MainMenuStepF1S1(), new MainMenuStepF1S2(), new MainMenuStepF1S3(), new MainMenuStepF1S4(),
        new InGameStepF1S2(), new InGameStepF1S3(), new InGameStepF1S4(), new InGameStepF1S10(), new InGameStepF2S1(), new InGameStepF2S2(), new InGameStepF2S3(),
        new RoundEndMenuStep1(), new RoundEndMenuStep4(), new RoundEndMenuStep5(), new RoundEndMenuStep6(), new RoundEndMenuStep7(), new RoundEndMenuStep8(),
        new MainMenuStepF2S1(),
        new CustomizationMenuStepP1S1(), new CustomizationMenuStepP1S2(), new CustomizationMenuStepP1S3(),
        new CustomizationMenuStepP2S1(), new CustomizationMenuStepP2S2(), new CustomizationMenuStepP2S3(), new CustomizationMenuStepP2S4(),
        new CustomizationMenuStepP3S1(), new CustomizationMenuStepP3S2(), new CustomizationMenuStepP3S3(), new CustomizationMenuStepP3S4(),
        new MainMenuStepF3S1(), new MainMenuStepF3S2(),
    ];

    double lostSince;

    public MainTutorial() : base("MAIN", "MainMessages", MainSteps) => PlayerProfileManager.BindProfileLoaded<PlayerProfile>(UpdateBackwardsCompatibility);

    protected internal override void OnEnded(bool isCompleted)
    {
        base.OnEnded(isCompleted);
        AnalyticsManager.TrackEvent(isCompleted ? "tutorial.main.completed" : "tutorial.main.cancelled");
    }

    void UpdateBackwardsCompatibility(PlayerProfile profile)
    {
        if (!Preferences.Has(LegacyKey)) return;
        bool wasFinished = Preferences.GetInt(LegacyKey) == 1;
        Preferences.Delete(LegacyKey);
        Preferences.Flush();
        if (wasFinished) SetCompleted(true, profile, saveProfile: true);
    }

    /// <summary>
    /// A match can end before all has been said, a connection can break. Then the guide goes on where the player is: with the
    /// next step that belongs there.
    /// </summary>
    protected internal override void Update()
    {
        if (!IsLost) lostSince = Clock.UnscaledTime;
        else if (IsMatchStep(TutorialManager.Step!) || Clock.UnscaledTime > lostSince + Patience) GoAfterPlayer();
    }

    /// <summary>From the fight on things move by themselves, and no menu comes up by the way.</summary>
    static bool IsMatchStep(TutorialStep step) => step is InGameStep || step.MenuType == typeof(VictoryStageMenu) || step.MenuType == typeof(MatchSummaryMenu);

    void GoAfterPlayer()
    {
        int now = MainSteps.IndexOf(TutorialManager.Step!);
        var next = MainSteps.Skip(now + 1).FirstOrDefault(IsHere);
        if (next is null && Clock.UnscaledTime > lostSince + Patience) next = MainSteps.Take(now).FirstOrDefault(IsHere);
        if (next is not null) TutorialManager.SetStep(next, forceContext: false);

        static bool IsHere(TutorialStep step) => step.MenuType is not null && step.EvaluateContext();
    }

    /// <summary>In a menu that isn't the step's, and nothing is being loaded.</summary>
    static bool IsLost => TutorialManager.Step is { IsInCorrectContext: false } && MenuManager.TopMenu.OrNull() is Menu and not MessageBox
        && (BrakkaGameState.Instance.Exists() || !NetplayManager.IsConnected);
}
