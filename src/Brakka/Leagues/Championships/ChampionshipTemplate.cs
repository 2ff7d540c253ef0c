using Brakka.Garage;
using Brakka.Rules;
using Halcyra.World;

namespace Brakka.Leagues;

public enum ChampionshipTypeId : byte { League, Tournament }

/// <summary>How players read of a kind of championship.</summary>
public sealed class ChampionshipType : DataAsset
{
    public ChampionshipTypeId TypeId;
    public new string Name = "";
    public string NamePlural = "";
}

/// <summary>What designers say about a championship. Seasons of it are made as often as the player likes.</summary>
public abstract class ChampionshipTemplate : DataAsset, IDatabaseRecord
{
    [Setting, PermanentId] int numId;

    public new string Name = "";

    /// <summary>0 to 1: how good the others are.</summary>
    public float Difficulty;

    /// <summary>The player's level from which on he may take part.</summary>
    public int LevelRequirement;

    /// <summary>For a match that is won, and for any other.</summary>
    public MatchPrize[] MatchPrizes = [];

    /// <summary>For the final places, the winner's first.</summary>
    public ChampionshipPrize[] Prizes = [];

    /// <summary>For all places behind those.</summary>
    public ChampionshipPrize ConsolationPrize = new();

    /// <summary>An even number.</summary>
    public int TotalTeams = 10;

    public int TotalMatchesBetweenTeams = 1;

    /// <summary>Only cars of it may take part; none lets in all.</summary>
    public StaticCarClass? CarClass;

    public BrakkaGameMode[] GameModes = [];

    /// <summary>None: all arenas that have a match of teams.</summary>
    public SceneInfo[] Levels = [];

    /// <summary>Seconds.</summary>
    public float MatchDuration = 180;

    public int NumId { get => numId; set => numId = value; }

    /// <summary>Of the final place, counted from 0.</summary>
    public ChampionshipPrize GetPrize(int index) => index >= 0 && index < Prizes.Length ? Prizes[index] : ConsolationPrize;
}

public sealed class TournamentTemplate : ChampionshipTemplate;

/// <summary>All championships that there are, in the order in which players see them.</summary>
public sealed class ChampionshipTemplateDatabase : DataAsset
{
    public LeagueTemplate[] LeagueTemplates = [];
    public TournamentTemplate[] TournamentTemplates = [];

    readonly Database<ChampionshipTemplate> templates = new();

    public void Load()
    {
        templates.Clear();
        templates.AddTemplateRange<ChampionshipTemplate>([.. LeagueTemplates, .. TournamentTemplates]);
    }

    public ChampionshipTemplate? GetTemplate(int numId) => templates.Get(numId);
}
