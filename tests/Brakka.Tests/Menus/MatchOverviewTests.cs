/*
 * Plays one deathmatch to its end and walks through the menus that follow. The overview has to
 * finish counting XP, its arrows have to lead to the scoreboard and back, and the lobby button has
 * to bring up a new match state.
 */
using Brakka.Menus;
using Brakka.Rules;
using Halcyra.Menus;

namespace Tests.Menus;

public class MatchOverviewTests : MatchTest
{
    [Fact]
    public void After_a_match_it_leads_to_the_scores_and_back_and_into_the_next_arena()
    {
        Start("Deathmatch", 3, rules: BrakkaGameTypeManager.Instance.OrNull()?.GetGameRules());
        PassUntilGo();
        Wreck(Bots[0].Car!, Me.Car);
        Round.EndRound();
        Pass(12); // By now the podium stands.
        MenuManager.DeactivateMenus();
        var menu = MenuManager.ActivateMenu<MatchOverviewMenu>()!;
        Pass(8);
        Assert.True(menu.HasFinished);
        Assert.True(menu.Progression!.TotalXp > 0);
        Assert.Equal((true, false), (menu.ArrowLeft.Object.IsActive, menu.ArrowRight.Object.IsActive));

        menu.ArrowLeft.Press();
        Pass(0.5);
        Assert.IsType<ScoreboardMenu>(MenuManager.TopMenu);
        // The arrows are still read from the overview although the scoreboard is on top, so both
        // menus must share them.
        Assert.Equal((false, true), (menu.ArrowLeft.Object.IsActive, menu.ArrowRight.Object.IsActive));
        menu.ArrowRight.Press();
        Pass(0.5);
        Assert.Same(menu, MenuManager.TopMenu);

        // Kept so that NotSame can tell a new match from the old state being reset.
        var former = State;
        menu.LobbyButton.Press();
        Pass(3);
        Assert.NotSame(former, State);
        Assert.False(Round.HasRoundEnded);
        Assert.Empty(Complaints);
    }
}
