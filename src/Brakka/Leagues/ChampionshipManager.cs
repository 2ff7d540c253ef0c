/*
 * Ties the asset databases, the loaded profile and the match host together. Until a profile is
 * loaded, drivers is null and a tick does nothing; afterwards each tick renews the market when its
 * time is up and completes the transfers that are due. Results from the profile's championships
 * are passed on through one event, so that a listener needn't follow each championship. Making
 * drivers and teams and starting matches read the asset databases, so ChampionshipAssetDatabase
 * must be set before this manager awakes.
 */
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Sessions;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>Makes drivers and teams, renews the market, brings hired drivers to their team, and starts the matches of leagues.</summary>
[InitialisedAtStart]
public sealed partial class ChampionshipManager : Manager<ChampionshipManager>
{
    public static readonly LogCategory LogCategory = new("championship", "Championship");

    public ChampionshipAssetDatabase? ChampionshipAssetDatabase;

    public DriverAssetDatabase DriverAssetDatabase => ChampionshipAssetDatabase!.DriverAssetDatabase!;
    public TeamAssetDatabase TeamAssetDatabase => ChampionshipAssetDatabase!.TeamAssetDatabase!;
    public TrophyDatabase TrophyDatabase => ChampionshipAssetDatabase!.TrophyDatabase!;
    public QualityDatabase QualityDatabase => ChampionshipAssetDatabase!.QualityDatabase!;

    /// <summary>Of all championships.</summary>
    public event Action<MatchRecord>? OnMatchCompleted;

    protected override void AwakeManager()
    {
        // Assets come first, because OnProfileLoaded reads MarketSettings through
        // InvalidateNextMarketRefreshTime.
        ChampionshipAssetDatabase!.Load();
        PlayerProfileManager.BindProfileLoaded<BrakkaPlayerProfile>(OnProfileLoaded);
    }

    protected override void Tick()
    {
        if (drivers is null) return;
        // The due time isn't moved here but by OnLastMarketRefreshChanged. Without that event the
        // market would be made anew at every tick.
        if (MarketRefreshTimeLeft <= TimeSpan.Zero) GenerateMarketDrivers();
        ProcessTransfers();
    }

    /// <summary>A second profile takes the place of the first.</summary>
    void OnProfileLoaded(BrakkaPlayerProfile profile)
    {
        // A late change in the old database would otherwise still set off a new due time.
        if (drivers is not null) drivers.OnLastMarketRefreshChanged -= InvalidateNextMarketRefreshTime;
        var offline = profile.ChampionshipModule.Offline;
        drivers = offline.DriverDatabase;
        drivers.OnLastMarketRefreshChanged += InvalidateNextMarketRefreshTime;
        offline.ChampionshipDatabase.OnChampionshipAdded += Relay;
        // Championships that are already in the database raise no OnChampionshipAdded any more, so
        // they are relayed here; later ones come through the event.
        foreach (var championship in offline.ChampionshipDatabase.Championships) Relay(championship);
        InvalidateNextMarketRefreshTime();
        ProcessTransfers();
    }

    void Relay(Championship championship) => championship.OnMatchCompleted += record => OnMatchCompleted.InvokeEach(record);

    /// <summary>On this device, with bots for all others.</summary>
    public void StartNextMatch(League league)
    {
        if (league.Record.NextMatch is not { } next)
        {
            LogWarning($"Tried to start the next match for league {league.Name} but the league has no next match available at this time.");
            return;
        }
        // Two full line-ups. The player takes one place and bots the rest: with 3 active drivers
        // in a team that makes 6 places and 5 bots.
        int players = 2 * TeamAssetDatabase.MaxActiveDrivers;
        var settings = ServerSettings.GetDefault();
        (settings.Name, settings.Scene, settings.GameMode) = ("League Match", next.Arena!.FileName, next.GameMode);
        settings.GameRules = new BrakkaGameRules { BotQuota = players - 1, TimeLimit = next.Duration, Match = next };
        settings.MaxPlayers = players;
        BrakkaGameState.Instance.OrNull()?.DestroyRetainedSpawnedObjects(); // The cars of the match before.
        NetplayManager.Instance.StartHost(settings);
    }

    // Drivers and teams

    /// <summary>Nobody keeps him yet.</summary>
    public Driver GenerateDriver(int level, float expertise) => GenerateDriver(DriverAssetDatabase.GetRandomDriverGender(), level, expertise);

    public Driver GenerateDriver(Gender gender, int level, float expertise)
    {
        var driver = new Driver(DriverAssetDatabase.DriverNameDatabase!.GetRandomName(gender), gender, DriverAssetDatabase.DriverPortraitDatabase!.GetRandomPortrait(gender));
        driver.Stats.Configure(level, expertise);
        return driver;
    }

    /// <summary>Those of a new league. Each has a whole line-up.</summary>
    public Team[] GetRandomTeams(int amount, bool mustIncludePlayerTeam, bool createTeamsIfRequired)
    {
        var database = TeamDatabase.Instance;
        // A copy, so that shuffling and cutting leave the database's own list as it is.
        var teams = database.Teams.ToList();
        teams.Shuffle();
        while (createTeamsIfRequired && teams.Count < amount)
        {
            var team = database.GenerateTeam("");
            database.VerifyTeam(team);
            teams.Add(team);
        }
        if (teams.Count > amount) teams.RemoveRange(amount, teams.Count - amount);
        var own = Career.Instance.Team;
        // Asked after the cut, which may have dropped the player's team. It then replaces the last
        // one, so the number stays: of 8 teams cut to 4, the fourth gives way. Without
        // createTeamsIfRequired the result can be shorter than amount.
        if (!mustIncludePlayerTeam || teams.Contains(own)) return [.. teams];
        if (teams.Count > 0) teams[^1] = own;
        else teams.Add(own);
        return [.. teams];
    }
}
