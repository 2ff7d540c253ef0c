/*
 * Keeps championships in one shared list for lookup by id, and again in one list for each kind,
 * which does the saving and loading. Both new and loaded championships enter through
 * AddChampionship, which keeps the lists in step and tells the listeners. Loading takes three
 * passes: the kinds first read their nodes, then resolve references to teams, then let each
 * championship finish once the whole profile is there.
 */
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>All championships of this run, whatever their kind. Saved are those that the player takes part in.</summary>
public sealed class ChampionshipDatabase : ProfileModule
{
    readonly Database<Championship> championships = new();

    public ChampionshipDatabase(BrakkaPlayerProfile profile) : base(profile, "CHAMPIONSHIPS")
    {
        AddModule(Leagues = new(profile, "LEAGUES", this, template => new League(template as LeagueTemplate)));
        AddModule(Tournaments = new(profile, "TOURNAMENTS", this, template => new Tournament(template as TournamentTemplate)));
    }

    public static ChampionshipDatabase Instance => ChampionshipSystemModule.Instance.Offline.ChampionshipDatabase;

    public ChampionshipTypeDatabase Leagues { get; }
    public ChampionshipTypeDatabase Tournaments { get; }

    public IReadOnlyList<Championship> Championships => championships.Records;

    public event Action<Championship>? OnChampionshipAdded;

    public Championship? GetChampionship(int numId) => championships.Get(numId);

    /// <summary>
    /// Listeners are told last, when both lists hold the championship. Whatever isn't a league goes
    /// to the tournaments.
    /// </summary>
    public void AddChampionship(Championship championship)
    {
        championships.Add(championship);
        (championship.TypeId == ChampionshipTypeId.League ? Leagues : Tournaments).Add(championship);
        OnChampionshipAdded.InvokeEach(championship);
    }

    protected override void Save(Node moduleNode) { }
    /// <summary>
    /// Has to run before the two kinds load: they fill this list through AddChampionship, and a
    /// later clearing would empty it again.
    /// </summary>
    protected override void Load(Node moduleNode) => championships.Clear();
}

/// <summary>The championships of one kind, as they are saved.</summary>
public sealed class ChampionshipTypeDatabase(PlayerProfile profile, string nodeName, ChampionshipDatabase database, Func<ChampionshipTemplate?, Championship> create)
    : ProfileModule(profile, nodeName)
{
    const string InstancesName = "INSTANCES";

    readonly List<Championship> championships = [];

    public IReadOnlyList<Championship> Championships => championships;

    internal void Add(Championship championship) => championships.Add(championship);

    protected override void Save(Node moduleNode)
    {
        // Nodes are named by place in the list, so skipped championships leave gaps: if the second
        // of three is inactive, "0" and "2" are written. Load goes through the nodes it finds and
        // needs no unbroken count.
        var instances = moduleNode.CreateNode(InstancesName);
        for (int i = 0; i < championships.Count; i++)
            if (ChampionshipManager.RetainsInactiveChampionships || Career.Instance.IsChampionshipActive(championships[i]))
                championships[i].Save(instances.CreateNode(i.ToString()));
    }

    protected override void Load(Node moduleNode)
    {
        championships.Clear();
        foreach (var node in moduleNode.FindNodes(InstancesName))
        {
            // Made without a template, which Load then looks up by its saved id. It is added after
            // loading, so that it enters the lists with its saved NumId.
            var championship = create(null);
            championship.Load(node);
            database.AddChampionship(championship);
        }
    }

    protected override void ResolveReferences()
    {
        foreach (var championship in championships) championship.ResolveReferences();
    }

    protected override void OnLoadedInternal()
    {
        foreach (var championship in championships) championship.OnLoaded();
    }
}
