/*
 * Completes a career after loading, so that the player has a driver, a team and team mates. The
 * order matters: a team can be set only once there is a driver to join it, and the mates are added
 * to that team. A career that already has a team gets no new mates. Name and level are copied from
 * the profile at the end, and again whenever the profile reports a change.
 */
namespace Brakka.Leagues;

public sealed partial class Career
{
    /// <summary>Whoever has no driver or no team yet gets one.</summary>
    protected override void OnLoadedInternal()
    {
        if (playerDriver is null) DriverDatabase.Instance.AddDriver(playerDriver = CreatePlayerDriver());
        // Remembered now, because after SetTeam the team is no longer null and the mates would
        // never be made.
        bool isTeamNew = playerDriver.Team is null;
        if (isTeamNew)
        {
            var team = CreatePlayerTeam();
            TeamDatabase.Instance.AddTeam(team);
            SetTeam(team);
        }
        // Also holds for a loaded team; for a new one it gives the player his place before the
        // mates take theirs.
        if (!Team.HasActiveDriver(playerDriver)) Team.SetDriverActive(playerDriver, true);
        if (isTeamNew) GenerateTeamStartingDrivers();
        UpdatePlayerDriver();
    }

    void UpdatePlayerDriver()
    {
        // The profile's events can come before there is a driver.
        if (playerDriver is null) return;
        if (playerDriver.Name.CustomName != profile.PlayerName) playerDriver.Name.SetCustomName(profile.PlayerName);
        playerDriver.Stats.SetLevel(profile.Level);
    }

    /// <summary>As good as can be: what he makes of it is his own affair.</summary>
    Driver CreatePlayerDriver()
    {
        var name = new DriverFullName(new DriverName(profile.PlayerName, DriverNameType.FirstName, Gender.Male), new DriverName("", DriverNameType.LastName, Gender.None));
        var portrait = ChampionshipManager.Instance.DriverAssetDatabase.DriverPortraitDatabase!.GetRandomPortrait(Gender.Male);
        var driver = new Driver(name, Gender.Male, portrait);
        driver.Stats.SetExpertise(1);
        return driver;
    }

    static Team CreatePlayerTeam() => new(new("Player's team"), ChampionshipManager.Instance.TeamAssetDatabase.LogoDatabase!.DefaultPlayerTeamLogo);

    /// <summary>One who can do something, and the others.</summary>
    void GenerateTeamStartingDrivers()
    {
        var manager = ChampionshipManager.Instance;
        // One place is the player's: of four, three are left to fill.
        int amount = Team.MaxActiveDrivers - 1;
        for (int i = 0; i < amount; i++)
        {
            // Stays near the player's level but within the valid ones: level 1 with an offset of
            // -2 makes -1, which becomes 1.
            int level = Math.Clamp(profile.Level + Chance.Int(-2, 3), 1, manager.DriverAssetDatabase.MaxDriverLevel);
            var quality = manager.QualityDatabase.GetQuality(i == 0 ? QualityLevel.Uncommon : QualityLevel.Common)!;
            var driver = manager.GenerateDriver(level, quality.GetRandomExpertise());
            DriverDatabase.Instance.AddDriver(driver);
            Team.AddDriver(driver);
            Team.SetDriverActive(driver, true);
        }
        HcDebug.Log(ChampionshipManager.LogCategory, Verbosity.Detailed, $"Generated {amount} active drivers for the player's team.");
    }
}
