/*
 * Keeps the player's driver, his championships and which of them are still running, as a module of
 * his profile. A championship gets a record first and can then be made active, so the active ones
 * are always among the records. Loading takes two steps: Load reads bare numbers, and
 * ResolveReferences looks up the driver and the championships that they stand for.
 * OnLoadedInternal relies on the outcome, as it makes a driver only where none was found.
 */
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>The player's side of the championship: himself as a driver, his team, and what he has taken part in.</summary>
public sealed partial class Career : ProfileModule
{
    readonly BrakkaPlayerProfile profile;
    readonly List<CareerChampionshipRecord> championshipRecords = [];
    /// <summary>
    /// Not saved itself: ResolveReferences fills it again from the records without a result.
    /// </summary>
    readonly List<Championship> activeChampionships = [];

    Driver? playerDriver;

    public Career(BrakkaPlayerProfile profile) : base(profile, "CAREER")
    {
        this.profile = profile;
        profile.OnPlayerNameChanged += _ => UpdatePlayerDriver();
        profile.OnLevelChanged += _ => UpdatePlayerDriver();
    }

    public static Career Instance => ChampionshipSystemModule.Instance.Offline.Career;

    /// <summary>He is called like the player, and is of the player's level.</summary>
    public Driver PlayerDriver => playerDriver!;

    /// <summary>There is always one once the profile is loaded.</summary>
    public Team Team => playerDriver!.Team!;

    /// <summary>Also those that are over.</summary>
    public IReadOnlyList<CareerChampionshipRecord> ChampionshipRecords => championshipRecords;
    public IReadOnlyList<Championship> ActiveChampionships => activeChampionships;

    public event Action<Championship, bool>? OnChampionshipActivityChanged;

    /// <summary>The new one and the one before.</summary>
    public event Action<Team, Team?>? OnTeamChanged;

    public void SetTeam(Team newTeam)
    {
        // Must be read before AddDriver, which moves the driver to the new team.
        var previous = PlayerDriver.Team;
        // Listeners hear nothing if the team doesn't take him.
        if (newTeam.AddDriver(PlayerDriver)) OnTeamChanged.InvokeEach(newTeam, previous);
    }

    // Championships

    CareerChampionshipRecord? GetRecord(Championship championship) => championshipRecords.Find(record => record.Championship == championship);

    public void AddChampionship(Championship championship)
    {
        // One record for each championship, however often this is called. It doesn't make the
        // championship active; that takes SetChampionshipActive.
        if (!HasChampionship(championship)) championshipRecords.Add(new(championship));
    }

    public bool HasChampionship(Championship championship) => GetRecord(championship) is not null;
    public bool IsChampionshipActive(Championship championship) => activeChampionships.Contains(championship);

    public void SetChampionshipActive(Championship championship, bool shouldBeActive)
    {
        // Without a record nothing happens, and a state that is already so raises no event.
        if (!HasChampionship(championship) || IsChampionshipActive(championship) == shouldBeActive) return;
        if (shouldBeActive) activeChampionships.Add(championship);
        else activeChampionships.Remove(championship);
        OnChampionshipActivityChanged.InvokeEach(championship, shouldBeActive);
    }

    /// <summary>It is over, and counts for what it opens.</summary>
    public void FinalizeChampionship(Championship championship)
    {
        if (!IsChampionshipActive(championship)) return;
        // The result comes first, so that listeners of the change below find it. It also ends the
        // record's own activity; without it the next load would take the championship up again.
        GetRecord(championship)!.Result = championship.Record.GenerateCareerResult();
        SetChampionshipActive(championship, false);
    }

    /// <summary>
    /// With several of the kind, the one made active first is returned; with none, null.
    /// </summary>
    public T? GetActiveChampionship<T>() where T : Championship
    {
        foreach (var championship in activeChampionships)
            if (championship is T match) return match;
        return null;
    }

    /// <summary>The best place of all seasons of a league. False before the first one is over.</summary>
    public bool TryGetBestRankingPosition(LeagueTemplate template, out int rankingPosition)
    {
        // Two marks tell the failures apart on the way: -1 means no record of this league,
        // int.MaxValue one or more without a result. Both give false, and the number is then of no
        // use. Places 4 and 2 give 2.
        rankingPosition = -1;
        foreach (var record in championshipRecords)
        {
            if (record.Template != template) continue;
            if (rankingPosition < 0) rankingPosition = int.MaxValue;
            if (record.Result is { } result) rankingPosition = Math.Min(rankingPosition, result.RankingPosition);
        }
        return rankingPosition is >= 0 and < int.MaxValue;
    }

    // Saving

    const int PlayerDriverKey = 0;
    const string RecordsName = "CR";

    int playerDriverId;

    protected override void Save(Node moduleNode)
    {
        moduleNode.GetIntAttributes().SetPackedUInt32(PlayerDriverKey, (uint)PlayerDriver.NumId);
        // Each record gets a numbered node, CR/0, CR/1 and so on, and Load looks for them under
        // the same name.
        for (int i = 0; i < championshipRecords.Count; i++) championshipRecords[i].Save(moduleNode.CreateNode($"{RecordsName}/{i}"));
    }

    protected override void Load(Node moduleNode)
    {
        // Only the number is known here; ResolveReferences finds the driver.
        playerDriverId = (int)moduleNode.GetIntAttributes().GetPackedUInt32(PlayerDriverKey, 0);
        activeChampionships.Clear();
        championshipRecords.Clear();
        championshipRecords.AddRange(moduleNode.FindNodes(RecordsName).Select(CareerChampionshipRecord.LoadFromNode));
    }

    protected override void ResolveReferences()
    {
        // If the number leads to no driver, this is null and OnLoadedInternal makes a new one.
        playerDriver = DriverDatabase.Instance.GetDriver(playerDriverId);
        foreach (var record in championshipRecords)
        {
            // Has to run before the check below, which needs the championship that it finds. A
            // record whose championship is gone stays in the list but isn't active.
            record.ResolveReferences();
            if (record is { IsActive: true, Championship: { } championship }) activeChampionships.Add(championship);
        }
    }
}
