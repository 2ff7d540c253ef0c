/*
 * Steps of the guide for the menus at the end of a round: some only talk over the victory stage,
 * others point at a button there or in the match summary. TalkingStep and PointingStep do the
 * showing and the going on; the classes here supply the id, the menu and the button.
 */
using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Praises the winner. Who didn't win hears nothing about it.</summary>
sealed class RoundEndMenuStep1() : TalkingStep("REM_1", typeof(VictoryStageMenu))
{
    protected override void OnEnteredContext()
    {
        // A rank of 2 or more skips the step before a box is shown. Without a match, or with a
        // local player of another kind, the pattern fails and the praise appears.
        if (BrakkaGameState.Instance.OrNull() is { LocalPlayerState: BrakkaPlayerState player } state && state.GetRankingPosition(player) > 1) GoToNextStep();
        else base.OnEnteredContext();
    }
}

sealed class RoundEndMenuStep4() : TalkingStep("REM_4", typeof(VictoryStageMenu));

sealed class RoundEndMenuStep5() : PointingStep<VictoryStageMenu>("REM_5")
{
    protected override Button FindTarget(VictoryStageMenu menu) => menu.LeftArrowButton;
}

sealed class RoundEndMenuStep6() : TalkingStep("REM_6", typeof(VictoryStageMenu));

sealed class RoundEndMenuStep7() : PointingStep<VictoryStageMenu>("REM_7")
{
    protected override Button FindTarget(VictoryStageMenu menu) => menu.ContinueButton;

    protected override void OnPressed(VictoryStageMenu menu, Button target)
    {
        base.OnPressed(menu, target);
        CloseMessageBox();
    }
}

/// <summary>Waits until all cards have been shown.</summary>
sealed class RoundEndMenuStep8() : PointingStep<MatchSummaryMenu>("REM_8")
{
    /// <summary>
    /// With no menu the comparison is null == true, which is false. Out of its context the step
    /// does not count its patience.
    /// </summary>
    protected internal override bool EvaluateContext() => base.EvaluateContext() && GetMenu<MatchSummaryMenu>().OrNull()?.EarningsDisplay.IsDone == true;
    protected override Button FindTarget(MatchSummaryMenu menu) => menu.EarningsDisplay.ContinueButton;
}

// These stand in no tour of today.

sealed class RoundEndMenuStep2() : TalkingStep("REM_2", typeof(VictoryStageMenu));

sealed class RoundEndMenuStep3() : PointingStep<VictoryStageMenu>("REM_3")
{
    protected override Button FindTarget(VictoryStageMenu menu) => menu.LeftArrowButton;
}
