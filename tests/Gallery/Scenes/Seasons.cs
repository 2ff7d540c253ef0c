/*
 * Shows ten championship screens in three states of a career, thirty pictures in all. Build
 * generates the first league; Turn moves the career on at pictures 10 and 20, and picks the screen
 * by the remainder. The state lives in the shared career and carries over from picture to picture,
 * so they must be taken in order.
 */
using Brakka.Leagues;
using Brakka.Menus;
using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>All screens of the championship: those of a new league, then in mid-season, and after the cup.</summary>
sealed class Seasons : MenuScene
{
    static readonly Func<Menu?>[] screens =
    [
        () => MenuManager.ActivateMenu<LeagueOverviewMenu>(), () => MenuManager.ActivateMenu<LeagueRoadmapMenu>(), () => MenuManager.ActivateMenu<MatchPreparationMenu>(),
        () => MenuManager.ActivateMenu<LeagueRosterMenu>(), () => MenuManager.ActivateMenu<LeagueStandingsMenu>(), ShowMatchReward, ShowChampionshipReward,
        () => MenuManager.ActivateMenu<TeamMenu>(), () => MenuManager.ActivateMenu<TransferMarketMenu>(), ShowComparison,
    ];

    static readonly LeagueTemplate[] leagues = ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates;

    public override float Seconds => 1.2f;
    public override int Pictures => screens.Length * 3;
    public override int Sample => screens.Length;

    /// <summary>
    /// Looked up anew at each use, because PlayToMidSeason closes one league and generates another.
    /// </summary>
    static League League => Career.Instance.GetActiveChampionship<League>()!;

    public override void Build()
    {
        new Chase().Build();
        League.Generate(leagues[0]);
    }

    public override void Turn(int picture)
    {
        MenuManager.DeactivateMenus();
        // Both steps run before the screen opens, so that it already shows the new state. Picture
        // 13 is screen 3, the roster, in mid-season.
        if (picture == screens.Length) PlayToMidSeason();
        if (picture == screens.Length * 2) League.Complete();
        screens[picture % screens.Length]();
    }

    /// <summary>The cup was won, and the next league is half over. Somebody was hired.</summary>
    static void PlayToMidSeason()
    {
        League.Complete();
        // The finished league is closed before the next is generated.
        League.Close();
        League.Generate(leagues[4]);
        for (int week = 0; week < 4; week++) League.SimulateMatchCompletion();
        DriverDatabase.Instance.MarketDrivers[3].StartTransfer(Career.Instance.Team, DateTimeTools.Now.AddMinutes(47));
    }

    static Menu ShowMatchReward()
    {
        var menu = MenuManager.ActivateMenu<MatchRewardMenu>()!;
        // Takes the first reward that is waiting; with none, the menu shows its sample, so the
        // picture is never left without one.
        if (League.Record.PendingMatchRewards is [var reward, ..]) menu.PendingMatchReward = reward;
        else menu.ShowSample();
        return menu;
    }

    static Menu ShowChampionshipReward()
    {
        var menu = MenuManager.ActivateMenu<ChampionshipRewardMenu>()!;
        // Before the league is completed there is no real reward to show, so the sample stands in.
        if (League.Record.HasBeenCompleted) menu.Championship = League;
        else menu.ShowSample();
        return menu;
    }

    static Menu? ShowComparison()
    {
        // The comparison is opened on top of the transfer market, which therefore comes first.
        MenuManager.ActivateMenu<TransferMarketMenu>();
        return MenuManager.ActivateMenu<CompareDriversMenu>();
    }
}
