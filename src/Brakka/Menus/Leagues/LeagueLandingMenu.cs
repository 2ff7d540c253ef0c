using Brakka.Leagues;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>
/// Every way into the championship begins here. It shows nothing itself: it opens what comes next for the player, and decides
/// again whenever that closes.
/// </summary>
public sealed class LeagueLandingMenu : BrakkaMenu
{
    static League? ActiveLeague => Career.Instance.GetActiveChampionship<League>();

    protected override void OnStart()
    {
        base.OnStart();
        EvaluateState(shouldClose: false);
    }

    /// <summary>First what was won in matches, then the prize of a league that is over, and then the league itself.</summary>
    void EvaluateState(bool shouldClose)
    {
        if (shouldClose) Close();
        else if (ActiveLeague is not { } league) ShowRoadmapMenu();
        else if (league.Record.PendingMatchRewards is [var reward, ..]) Open<MatchRewardMenu>(() => EvaluateState(false)).PendingMatchReward = reward;
        else if (league.Record.HasBeenCompleted) Open<ChampionshipRewardMenu>(() => CloseLeague(league)).Championship = league;
        else Open<LeagueOverviewMenu>(() => EvaluateState(shouldClose: ActiveLeague is { Record.HasBeenCompleted: false }));
    }

    void ShowRoadmapMenu() => Open<LeagueRoadmapMenu>(() => EvaluateState(shouldClose: ActiveLeague is null));

    void CloseLeague(League league)
    {
        league.Close();
        PlayerProfileManager.IsSavePending = true;
        ShowRoadmapMenu();
    }

    static T Open<T>(Action onClosed) where T : Menu
    {
        var menu = MenuManager.ActivateMenu<T>()!;
        menu.OnClosed += _ => onClosed();
        return menu;
    }
}
