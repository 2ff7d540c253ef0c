using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>
/// A season in which every team meets every other. The player's own matches wait for him; all that stand before the next
/// one of them are simulated.
/// </summary>
public sealed partial class League(LeagueTemplate? template) : Championship(template)
{
    const string RosterName = "ROSTER";

    bool isProgressing, isCompleting;

    public override ChampionshipTypeId TypeId => ChampionshipTypeId.League;
    public new LeagueTemplate? Template => (LeagueTemplate?)base.Template;
    public new LeagueRecord Record => (LeagueRecord)base.Record;

    /// <summary>The calendar, a block a week.</summary>
    public IReadOnlyList<MatchBlock> Roster { get; private set; } = [];

    /// <summary>The player's next match is another one, or the first one. There is none at the end.</summary>
    public event Action<Match?>? OnNextMatchChanged;

    protected override ChampionshipRecord CreateRecord() => new LeagueRecord(this);

    public override void ResetProgress()
    {
        base.ResetProgress();
        UpdateProgress();
    }

    public override void OnMatchCompletedInternal(MatchRecord matchRecord)
    {
        Book(matchRecord);
        UpdateProgress();
    }

    void Book(MatchRecord matchRecord)
    {
        base.OnMatchCompletedInternal(matchRecord);
        HcDebug.Log(ChampionshipManager.LogCategory, Verbosity.Detailed, $"Completed match {matchRecord.NumId} (week {Record.WeekIndex + 1})");
    }

    /// <summary>The player's matches too.</summary>
    public override void Complete()
    {
        isCompleting = true;
        UpdateProgress();
        isCompleting = false;
    }

    /// <summary>Simulates the next match, also one of the player.</summary>
    public void SimulateMatchCompletion()
    {
        if (!Record.HasBeenCompleted && Record.NextMatch is { } next) OnMatchCompletedInternal(GenerateMatchRecord(next));
    }

    /// <summary>
    /// On to the player's next match, or to the end. Each result leads back here, and whoever listens shall see the whole
    /// step instead of all that it is made of.
    /// </summary>
    void UpdateProgress()
    {
        if (isProgressing) return;
        isProgressing = true;
        while (Record.SelectNextMatch() is { } next && (isCompleting || !next.InvolvesPlayerTeam())) Book(GenerateMatchRecord(next));
        isProgressing = false;
        Record.UpdateStandings();
        if (Record.NextMatch is null)
        {
            HcDebug.Log(ChampionshipManager.LogCategory, Verbosity.Detailed, $"League \"{Name}\" has been completed.");
            OnCompletedInternal();
        }
        OnNextMatchChanged.InvokeEach(Record.NextMatch);
    }

    // Saving

    public override void Save(Node node)
    {
        base.Save(node);
        for (int i = 0; i < Roster.Count; i++) Roster[i].Save(node.CreateNode($"{RosterName}/{i}"));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        Roster = [.. node.FindNodes(RosterName).Select(MatchBlock.Load).OrderBy(block => block.Index)];
    }

    public override void ResolveReferences()
    {
        base.ResolveReferences();
        foreach (var block in Roster) block.ResolveReferences(this);
    }

    public override void OnLoaded()
    {
        Record.UpdateStandings(); // The prizes go by them.
        base.OnLoaded();
        if (!Record.HasBeenCompleted) UpdateProgress();
    }
}
