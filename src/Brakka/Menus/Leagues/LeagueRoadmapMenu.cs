/*
 * Lists the league templates and closes once a season has begun. The menu fills the display on
 * start; a panel whose league is begun calls Start on the display, which raises OnLeagueStarted,
 * and the menu then requests a save and closes.
 */
using Brakka.Leagues;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>All leagues, from the backyard to the top, and what opens each. Here a season begins.</summary>
public sealed class LeagueRoadmapMenu : BrakkaMenu
{
    public LeagueTemplateDisplay LeagueTemplateDisplay = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        LeagueTemplateDisplay.OnLeagueStarted += OnLeagueStarted;
    }

    protected override void OnStart()
    {
        base.OnStart();
        LeagueTemplateDisplay.SetItems(ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates);
    }

    void OnLeagueStarted(League league)
    {
        PlayerProfileManager.IsSavePending = true;
        Close();
    }
}

public sealed class LeagueTemplateDisplay : ObjectDisplay<LeagueTemplate, LeagueTemplatePanel, LeagueTemplateDisplay>
{
    public string RestartConfirmationText = "Are you sure you want to restart this league?";
    public string StartLeagueConfirmationText = "Are you sure you want to start this league? You will leave your current league.";

    public event Action<League>? OnLeagueStarted;

    internal LeagueTemplate? HighestUnlocked { get; private set; }

    public override void SetItems(IEnumerable<LeagueTemplate> items)
    {
        // Made a list because the items are gone through twice.
        var leagues = items.ToList();
        // Relies on the templates running from lowest to highest: with the first three open and
        // the fourth locked, this is the third. It is null if none is open, and is found before
        // the panels are filled, since they compare themselves with it.
        HighestUnlocked = leagues.FindLast(league => league.IsUnlocked());
        base.SetItems(leagues);
    }

    internal void Start(League league) => OnLeagueStarted.InvokeEach(league);
}
