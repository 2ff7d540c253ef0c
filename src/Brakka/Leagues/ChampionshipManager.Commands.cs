/*
 * Defines the console variables and commands for looking into championships and changing them
 * while the game runs. Each command is a static field that ties a name to a handler, which finds
 * the objects behind the given numbers, acts on them and prints the outcome. Handlers of a
 * DynamicConCommand have typed parameters or none, while those that take an array of strings check
 * and parse it themselves. The league commands share ForLeague, which finds the player's running
 * league. FindDriver and FindTeam report a missing number themselves, so their callers just stop.
 */
using System.Globalization;
using Brakka.Rules;
using Halcyra.Sessions;

namespace Brakka.Leagues;

// So that developers needn't play a season to see its end.
public sealed partial class ChampionshipManager
{
    /// <summary>
    /// All three switches are off at first, and other classes read them through the properties
    /// below.
    /// </summary>
    static readonly BoolConVar retainInactive = new("ch_career_retain_inactive_championships", false, "Toggles retaining of inactive championships in the player's profile.");
    static readonly BoolConVar saveMatchDriverRecords = new("ch_save_matchdriverrecords", false, "Toggles the saving of match driver records.");
    static readonly BoolConVar saveTransientDrivers = new("ch_save_transientdrivers", false, "Toggles saving drivers of teams other than the player's team.");

    static readonly DynamicConCommand driverCreate = new("ch_driver_create", CreateDriver, "Creates a new driver.", ConFlags.Development);
    static readonly DynamicConCommand driverList = new("ch_driver_list", () => Log($"Drivers:\n{List(DriverDatabase.Instance.Drivers)}"), "Lists all drivers.");
    static readonly DynamicConCommand driverTransfer = new("ch_driver_transfer", TransferDriver, "Transfers a driver from one team to another", ConFlags.Development);
    /// <summary>
    /// Takes raw strings because the second argument may be left out: one shows the level, two set
    /// it.
    /// </summary>
    static readonly ConCommand driverLevel = new("ch_driver_level", ShowDriverLevel, "<driver ID> [opt]<new level>", "Views / edits the level of a driver", ConFlags.Development);
    static readonly DynamicConCommand driverStats = new("ch_driver_stats", ShowDriverStats, "Displays the stats of the provided driver.");
    static readonly DynamicConCommand marketRefresh = new("ch_driver_market_refresh", () => Instance.GenerateMarketDrivers(), "Refreshes the driver market.", ConFlags.Development);

    /// <summary>
    /// The name may be left out.
    /// </summary>
    static readonly ConCommand teamCreate = new("ch_team_create", arguments => Log($"Team: {TeamDatabase.Instance.GenerateTeam(arguments.FirstOrDefault() ?? "")}"), "Creates a new team.", ConFlags.Development);
    static readonly DynamicConCommand teamList = new("ch_team_list", ListTeams, "Lists all teams.");
    static readonly ConCommand teamName = new("ch_team_name", ShowTeamName, "<team id> [opt]<new name>", "View / renames a team.");
    static readonly ConCommand careerTeam = new("ch_career_team", ShowCareerTeam, "[opt]<team id>", "View / assign the player's team.", ConFlags.Development);

    // These two do nothing until somebody joins them.
    static readonly ConCommand careerStart = new("ch_career_start", "", "Starts a new career.", ConFlags.Development);
    static readonly ConCommand tournamentCreate = new("ch_tournament_create", "", "Creates a new tournament.", ConFlags.Development);

    static readonly DynamicConCommand matchCreate = new("ch_match_create", CreateMatch, "Creates a test match.", ConFlags.Development);
    static readonly DynamicConCommand test = new("ch_test", DivideUnevenly, "", ConFlags.Development);

    static readonly DynamicConCommand leagueCreate = new("ch_league_create", CreateLeague, "Creates a new league.", ConFlags.Development);
    static readonly DynamicConCommand leagueList = new("ch_league_list", () => ListChampionships(ChampionshipDatabase.Instance.Leagues), "Lists all leagues.");
    static readonly DynamicConCommand tournamentList = new("ch_tournament_list", () => ListChampionships(ChampionshipDatabase.Instance.Tournaments), "Lists all tournaments.");
    static readonly ConCommand leagueReset = ForLeague("ch_league_reset", "Resets the current league.", league =>
    {
        league.ResetProgress();
        Log($"Progress of league {league.Name} has been reset.");
    });
    /// <summary>
    /// The team is asked for when the command runs, so a change of team in between is respected.
    /// </summary>
    static readonly ConCommand leagueMaxScore = ForLeague("ch_league_maxscore", "Maxes out the player team's score.", league => league.Record.MaxOutScore(Career.Instance.Team));
    static readonly ConCommand leagueUpdateNextMatch = ForLeague("ch_league_updatenextmatch", "", league => league.UpdateNextMatchDrivers(ignoreCooldown: true));
    /// <summary>
    /// Ends one match only; the next command ends the whole league.
    /// </summary>
    static readonly ConCommand leagueCompleteMatch = ForLeague("ch_league_completematch", "Completes the next match.", league => league.SimulateMatchCompletion());
    static readonly ConCommand leagueComplete = ForLeague("ch_league_complete", "Completes the current league.", league => league.Complete());

    /// <summary>
    /// Reads the variable each time, so a change in the console counts from the next read on.
    /// </summary>
    public static bool RetainsInactiveChampionships => retainInactive;
    public static bool SavesMatchDriverRecords => saveMatchDriverRecords;
    public static bool SavesTransientDrivers => saveTransientDrivers;

    /// <summary>
    /// The league is looked up when the command is run, not when it is defined, so one command
    /// serves whichever league is active then. Without one it only logs, and the action isn't
    /// called.
    /// </summary>
    static ConCommand ForLeague(string name, string help, Action<League> act) => new(name, () =>
    {
        // With several active leagues this is the one made active first.
        if (Career.Instance.GetActiveChampionship<League>() is { } league) act(league);
        else Log("No active league could be found.");
    }, help, ConFlags.Development);

    /// <summary>
    /// Shows each item by its own ToString, so what a listing tells is decided in the item's class.
    /// </summary>
    static string List<T>(IEnumerable<T> items) => string.Join('\n', items.Select(item => $"- {item}"));

    // Drivers

    static void CreateDriver()
    {
        // Level and expertise are drawn by chance. The new driver must still be added to the
        // database below, where the other commands look him up by number.
        var driver = Instance.GenerateDriver(Chance.Int(1, Instance.DriverAssetDatabase.MaxDriverLevel), Chance.Float());
        DriverDatabase.Instance.AddDriver(driver);
        Log($"Driver: {driver}");
    }

    static void TransferDriver(int driverId, int teamId)
    {
        // The team is looked up only if the driver was found, so two wrong numbers give one error,
        // for the driver.
        if (FindDriver(driverId) is { } driver && FindTeam(teamId) is { } team) team.AddDriver(driver);
    }

    /// <summary>
    /// Logs the failure itself; callers only test for null and needn't report it again.
    /// </summary>
    static Driver? FindDriver(int id)
    {
        if (DriverDatabase.Instance.GetDriver(id) is { } driver) return driver;
        LogError($"Could not find a driver with ID {id}.");
        return null;
    }

    static Team? FindTeam(int id)
    {
        if (TeamDatabase.Instance.GetTeam(id) is { } team) return team;
        LogError($"Could not find a team with ID {id}.");
        return null;
    }

    static void ShowDriverLevel(string[] arguments)
    {
        // Needs a value here, as the second TryParse, which would set it, is skipped when there is
        // one argument.
        int level = 0;
        // The && binds before the ||, so the second argument is parsed only if there is one. "12"
        // shows the level of driver 12, "12 5" sets it to 5, and "12 x" is a syntax error.
        // Anything after the second argument is ignored.
        if (arguments.Length == 0 || !int.TryParse(arguments[0], out int id) || arguments.Length > 1 && !int.TryParse(arguments[1], out level)) driverLevel.PrintSyntaxError();
        else if (FindDriver(id) is not { } driver) return;
        else if (arguments.Length == 1) Log($"{driver.Stats.Level}");
        else driver.Stats.SetLevel(level);
    }

    static void ShowDriverStats(int driverId)
    {
        // Takes the driver and his stats in one test; FindDriver has already logged if there is
        // none.
        if (FindDriver(driverId) is not { Stats: var stats } driver) return;
        var quality = stats.Quality!;
        // The invariant culture writes decimals with a point, whatever the language of the system.
        // LevelT is a fraction, so 0.256 shows as 26%.
        Log(string.Create(CultureInfo.InvariantCulture, $"""
            Driver "{driver.Name}"
            Expertise: {stats.Expertise} (<color={quality.Color.ToHex()}>{quality.Level}</color> @ {quality.ScoringThreshold})
            Level: {stats.Level} ({MathF.Round(stats.LevelT * 100)}%)
            ----------
            {string.Join('\n', stats.StatLevels.Select(Describe))}
            """));

        // Both ends of the range depend on the proficiency, so two drivers can have different
        // ranges in the same stat.
        static string Describe(DriverStatLevel entry) => $"{entry.Stat.Name}\t- Level {entry.Level} (ranges {entry.Stat.GetStartingLevel(entry.Proficiency)} to "
            + $"{entry.Stat.GetEndingLevel(entry.Proficiency)})\tProficiency: {MathF.Round(entry.Proficiency * 100)}%";
    }

    // Teams

    static void ListTeams() => Log("Teams:\n" + string.Join('\n', TeamDatabase.Instance.Teams.Select(team =>
        $"- <color=orange><b>{team}</b></color>\n{string.Join('\n', team.Drivers.Select(driver => $"  * {driver.Name} ({driver.NumId})"))}")));

    /// <summary>
    /// The second argument is read in two ways: a whole number picks a predefined name by its ID,
    /// anything else becomes a custom name. "7 3" gives team 7 the predefined name 3, and "7
    /// Comets" calls it Comets. An unknown name ID leaves the team's name as it was.
    /// </summary>
    static void ShowTeamName(string[] arguments)
    {
        if (arguments.Length is 0 or > 2) teamName.PrintSyntaxError();
        else if (!int.TryParse(arguments[0], out int id)) LogError($"Invalid team ID \"{arguments[0]}\".");
        else if (FindTeam(id) is not { } team) return;
        else if (arguments.Length == 1) Console.Print($"{team.Name}");
        else if (!int.TryParse(arguments[1], out int nameId)) team.Name.SetCustomName(arguments[1]);
        else if (Instance.TeamAssetDatabase.NameDatabase!.GetName(nameId) is { } name) team.Name.SetPredefinedName(name);
        else LogError($"No team name with ID {nameId} could be found.");
    }

    static void ShowCareerTeam(string[] arguments)
    {
        // No argument shows the team, one assigns it, and more are a syntax error.
        if (arguments.Length > 1) careerTeam.PrintSyntaxError();
        else if (arguments.Length == 0) Console.Print($"{Career.Instance.Team.Name}");
        else if (!int.TryParse(arguments[0], out int id)) LogError($"Invalid team ID \"{arguments[0]}\".");
        else if (FindTeam(id) is { } team)
        {
            // Moves the player's driver and tells the listeners of OnTeamChanged. The message
            // below reads the team anew, so it names the old one if the move was refused.
            Career.Instance.SetTeam(team);
            Log($"Player's new team is {Career.Instance.Team.Name}.");
        }
    }

    // Championships

    static void CreateLeague(int templateId)
    {
        // One test covers both a number without a template and a template that isn't for a league;
        // either gives the warning.
        if (Instance.ChampionshipAssetDatabase!.TemplateDatabase!.GetTemplate(templateId) is not LeagueTemplate template)
        {
            LogWarning($"Failed to find league definition with ID {templateId}.");
            return;
        }
        // Makes one row for each week: its index and then the names of all teams, with those of
        // the same match next to each other.
        var weeks = League.Generate(template).Roster.Select(week => $"{week.Index}\t\t{string.Join('\t', week.Matches.SelectMany(match => match.Teams).Select(team => team.Name))}");
        Log($"<color=orange>Week\tMatches</color>\n{string.Join('\n', weeks)}");
    }

    /// <summary>Outside of the calendar.</summary>
    static void CreateMatch(int championshipId)
    {
        // Looked up before the checks below, as Chance.Pick must not be reached with an empty
        // list. Without a fitting league or level nothing is added.
        var levels = GameTypeManager.GetLevels<TeamDeathmatchGameMode>();
        if (ChampionshipDatabase.Instance.GetChampionship(championshipId) is not League league) LogWarning($"Could not find a league with ID {championshipId}");
        else if (levels.Length == 0) LogWarning("Could not find a suitable level for the match.");
        else league.AddMatch(new(league, [], Chance.Pick(levels), null) { Duration = Chance.Float(60, 180) });
    }

    /// <summary>
    /// Prints each part on its own line and then their sum, to be compared with the amount that was
    /// asked for.
    /// </summary>
    static void DivideUnevenly(float amount, int divisions, float maxDeviation, float lowerLimit, float upperLimit)
    {
        var parts = RandomTools.DivideUnevenly(amount, divisions, maxDeviation, lowerLimit, upperLimit);
        Log(string.Create(CultureInfo.InvariantCulture, $"{string.Join('\n', parts.Select(part => part.ToString(CultureInfo.InvariantCulture)))}\n\nTotal: {parts.Sum()}"));
    }

    /// <summary>
    /// Serves leagues and tournaments alike, as both databases are of the same type. The number in
    /// front is the one that ch_match_create expects for a league.
    /// </summary>
    static void ListChampionships(ChampionshipTypeDatabase database) => Log(string.Join('\n', database.Championships.Select(championship =>
        $"- <color=orange>{championship.NumId}: {championship.TypeId}</color>\n{string.Join('\n', championship.Matches.Select(match => $"  * {match}"))}")));
}
