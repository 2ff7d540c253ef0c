using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>One season of a league, or one tournament: its teams, its matches, and how it stands.</summary>
public abstract class Championship : IDatabaseRecord
{
    readonly List<Team> teams = [];
    readonly Database<Match> matches = new();

    protected Championship(ChampionshipTemplate? template)
    {
        Template = template;
        Record = CreateRecord();
    }

    public int NumId { get; set; }
    public abstract ChampionshipTypeId TypeId { get; }

    /// <summary>None for an old season of a championship that there is no more.</summary>
    public ChampionshipTemplate? Template { get; private set; }

    /// <summary>That of the template, unless it has one of its own.</summary>
    public string Name
    {
        get => CustomName != "" ? CustomName : Template.OrNull()?.Name ?? "";
        set => CustomName = value;
    }

    string CustomName { get; set; } = "";

    public IReadOnlyList<Team> Teams => teams;
    public IReadOnlyList<Match> Matches => matches.Records;

    /// <summary>How it stands. A new start replaces it.</summary>
    public ChampionshipRecord Record { get; private set; }

    public event Action<MatchRecord>? OnMatchCompleted;
    public event Action<Championship>? OnCompleted, OnClosed;
    public event Action? OnRecordReset;

    public void AddTeam(Team team)
    {
        if (!teams.Contains(team)) teams.Add(team);
    }

    public Match? GetMatch(int matchId) => matches.Get(matchId);

    public void AddMatch(Match match)
    {
        if (match.NumId <= 0 || !matches.Contains(match)) matches.Add(match);
    }

    protected void ClearMatches() => matches.Clear();

    protected virtual ChampionshipRecord CreateRecord() => new(this);

    /// <summary>Everybody begins again without a point.</summary>
    public virtual void ResetProgress()
    {
        Record.Discard();
        Record = CreateRecord();
        Record.AddTeamRecords();
        OnRecordReset.InvokeEach();
    }

    /// <summary>A match was played, or simulated.</summary>
    public virtual void OnMatchCompletedInternal(MatchRecord matchRecord)
    {
        if (!Record.AddMatchRecord(matchRecord)) return;
        if (matchRecord.Match.InvolvesPlayerTeam()) Record.AddPendingMatchReward(matchRecord.Match);
        OnMatchCompleted.InvokeEach(matchRecord);
    }

    /// <summary>Plays what is left without the player.</summary>
    public virtual void Complete() { }

    /// <summary>All is played. This is told once.</summary>
    protected void OnCompletedInternal()
    {
        if (Record.HasBeenCompleted) return;
        Record.OnCompletedInternal();
        OnCompleted.InvokeEach(this);
    }

    /// <summary>The player has seen the end, and the career keeps his place.</summary>
    public void Close()
    {
        Career.Instance.FinalizeChampionship(this);
        OnClosed.InvokeEach(this);
    }

    // Saving

    const int NumIdKey = 0, CustomNameKey = 1, TemplateKey = 2, TeamCountKey = 100;
    const string MatchesName = "M", RecordName = "R";

    int[] teamIds = [];

    public virtual void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetUInt16(NumIdKey, (ushort)NumId);
        if (CustomName != "") attributes.SetString(CustomNameKey, CustomName);
        if (Template.Exists()) attributes.SetPackedUInt32(TemplateKey, (uint)Template.NumId);
        attributes.SetPackedUInt32s(TeamCountKey, teams.Select(team => team.NumId));
        for (int i = 0; i < Matches.Count; i++) Matches[i].Save(node.CreateNode($"{MatchesName}/{i}"));
        Record.Save(node.CreateNode(RecordName));
    }

    public virtual void Load(Node node)
    {
        var attributes = node.GetIntAttributes();
        NumId = attributes.GetUInt16(NumIdKey, 0);
        CustomName = attributes.GetString(CustomNameKey, "");
        Template = ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.GetTemplate((int)attributes.GetPackedUInt32(TemplateKey, 0));
        if (!Template.Exists()) Log.Warning($"Could not load championship definition for championship {Name}.");
        teamIds = attributes.GetPackedUInt32s(TeamCountKey);
        foreach (var matchNode in node.FindNodes(MatchesName)) AddMatch(Match.Load(this, matchNode));
        if (node.FindNode(RecordName) is { } recordNode) Record.Load(recordNode);
    }

    /// <summary>All teams are there now.</summary>
    public virtual void ResolveReferences()
    {
        foreach (int id in teamIds)
            if (TeamDatabase.Instance.GetTeam(id) is { } team) AddTeam(team);
        foreach (var match in Matches) match.ResolveReferences(TeamDatabase.Instance);
        Record.ResolveReferences();
    }

    /// <summary>The whole profile is there now.</summary>
    public virtual void OnLoaded() => Record.OnLoaded();
}
