using System.Diagnostics;
using Brakka.Leagues;
using Brakka.Menus;
using Halcyra.Menus;

namespace Benchmarks;

/// <summary>Leagues: made, played without the arena, and looked at.</summary>
static class Seasons
{
    static LeagueTemplate Heap => ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates[^1];

    public static void Run()
    {
        foreach (string shared in (string[])["Managers/CarManager", "Managers/GameTypeManager"]) Assets.Find<SceneObject>(shared); // Others need cars and modes anyway.
        ResourcesManager.LoadAll<Halcyra.World.SceneInfo>("Scenes");
        long start = Stopwatch.GetTimestamp();
        Assets.Find<ChampionshipAssetDatabase>("Leagues/Championships")!.Load();
        Measure.Print("All about leagues read at the start", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms", "under 10");
        HalcyraCore.KickStart();
        FrameLoop.Step(0.02);
        Measure.Milliseconds("A season of ten teams with their drivers made, and its 45 results", 7, () => Begin().Complete(), warmUp: 100);
        Measure.Milliseconds("The same up to the player's first match", 5, () => Begin(), warmUp: 100);
        LookAt<LeagueOverviewMenu>();
        LookAt<MatchPreparationMenu>();
        LookAt<LeagueRosterMenu>();
        LookAt<TeamMenu>();
        LookAt<LeagueRoadmapMenu>();
    }

    /// <summary>With teams that nobody has met.</summary>
    static League Begin()
    {
        foreach (var team in TeamDatabase.Instance.Teams.ToArray())
        {
            if (team == Career.Instance.Team) continue;
            foreach (var driver in team.Drivers.ToArray()) DriverDatabase.Instance.RemoveDriver(driver);
            TeamDatabase.Instance.RemoveTeam(team);
        }
        foreach (var former in Career.Instance.ActiveChampionships.ToArray()) Career.Instance.SetChampionshipActive(former, false);
        return League.Generate(Heap);
    }

    static void LookAt<T>() where T : Menu
    {
        MenuManager.ActivateMenu<T>();
        Measure.Milliseconds($"A frame of {typeof(T).Name} in which nothing moves", 1, () => FrameLoop.Step(0.02), mostGarbage: 1);
        MenuManager.DeactivateMenus();
    }
}
