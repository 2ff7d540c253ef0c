/*
 * Holds the profile's teams, saves them and makes new ones for the computer. Load rebuilds the
 * teams without drivers, ResolveReferences attaches the drivers, and OnLoadedInternal fills the
 * line-ups of all but the player's team. The last step needs the second done, or it would invent
 * drivers for teams that have their own.
 */
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>All teams that the player has met, and his own.</summary>
public sealed class TeamDatabase(BrakkaPlayerProfile profile) : ProfileModule(profile, "TEAMS")
{
    readonly Database<Team> teams = new();

    public static TeamDatabase Instance => ChampionshipSystemModule.Instance.Offline.TeamDatabase;

    public IReadOnlyList<Team> Teams => teams.Records;

    public bool AddTeam(Team team) => teams.Add(team);
    public bool RemoveTeam(Team team) => teams.Remove(team);
    public bool ContainsTeam(Team team) => teams.Contains(team);
    public Team? GetTeam(int teamNumId) => teams.Get(teamNumId);

    /// <summary>A team of the computer, without drivers yet. No two are called the same while there are names left.</summary>
    public Team GenerateTeam(string customName)
    {
        var assets = ChampionshipManager.Instance.TeamAssetDatabase;
        // A name is free if no team here has it as its predefined name; custom names aren't
        // compared.
        var free = assets.NameDatabase!.Names.Where(name => !Teams.Any(other => other.Name.PredefinedName == name)).ToList();
        var team = new Team(new(free.Count > 0 ? Chance.Pick(free) : assets.NameDatabase.GetRandomName(), customName), assets.LogoDatabase!.GetRandomLogo());
        AddTeam(team);
        return team;
    }

    public void VerifyTeams()
    {
        foreach (var team in Teams)
            if (team != Career.Instance.Team) VerifyTeam(team);
    }

    /// <summary>Fills the line-up: from the reserve, and then with new drivers.</summary>
    public void VerifyTeam(Team team)
    {
        // Each pass has to gain an active driver, or the loop won't end, so MaxActiveDrivers must
        // not exceed the team size. With 4 places, 2 active and 1 in reserve, the reserve driver
        // moves up and one new driver is made.
        while (team.ActiveDrivers.Count < Team.MaxActiveDrivers)
        {
            var driver = team.InactiveDrivers.FirstOrDefault() ?? AddNewDriver(team);
            team.SetDriverActive(driver, true);
        }
    }

    Driver AddNewDriver(Team team)
    {
        var driver = ChampionshipManager.Instance.GenerateDriver(profile.Level, Chance.Float(0.1f, 1));
        // Registered before he joins, because Team.AddDriver refuses drivers who aren't.
        DriverDatabase.Instance.AddDriver(driver);
        team.AddDriver(driver);
        return driver;
    }

    protected override void Save(Node moduleNode)
    {
        foreach (var team in Teams) team.Save(moduleNode.CreateNode(team.NumId.ToString()));
    }

    protected override void Load(Node moduleNode)
    {
        teams.Clear();
        foreach (var node in moduleNode.ChildNodes) AddTeam(Team.Load(node));
    }

    protected override void ResolveReferences()
    {
        foreach (var team in Teams) team.ResolveReferences(DriverDatabase.Instance);
    }

    protected override void OnLoadedInternal() => VerifyTeams();
}
