/*
 * Shows the player's team, the calendar in short, the table and the next match, and opens the more
 * detailed screens. UpdateUi runs whenever the menu gains focus, and again when the league reports
 * another next match. Watch keeps the menu subscribed to one league at a time, and when no match
 * is left the menu closes itself.
 */
using Brakka.Leagues;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The running league at a glance, and the way to the next match.</summary>
public sealed class LeagueOverviewMenu : LeagueMenu
{
    public HcButton StandingsButton = null!, EditTeamButton = null!, RosterButton = null!, RoadmapButton = null!, PlayButton = null!;
    public TeamDisplay TeamDisplay = null!, NextMatchLeftTeamDisplay = null!, NextMatchRightTeamDisplay = null!;
    public Image NextMatchLevelImage = null!;
    public Label NextMatchLevelNameText = null!, HomePlaceText = null!, GuestPlaceText = null!;
    public CompactLeagueRosterDisplay RosterDisplay = null!;
    public LeagueStandingsDisplay StandingsDisplay = null!;

    /// <summary>
    /// The league whose event is subscribed to, or null. It is kept so that the same one can be
    /// unsubscribed later.
    /// </summary>
    League? watched;

    protected override void OnCreate()
    {
        base.OnCreate();
        StandingsButton.OnClick.Add(_ => MenuManager.ActivateMenu<LeagueStandingsMenu>());
        EditTeamButton.OnClick.Add(_ => MenuManager.ActivateMenu<TeamMenu>());
        RosterButton.OnClick.Add(_ => MenuManager.ActivateMenu<LeagueRosterMenu>());
        RoadmapButton.OnClick.Add(_ => MenuManager.ActivateMenu<LeagueRoadmapMenu>());
        PlayButton.OnClick.Add(_ => MenuManager.ActivateMenu<MatchPreparationMenu>());
    }

    protected override void UpdateUi(League league)
    {
        Watch(league);
        Title = $"Season {league.Template.OrNull()?.NumId}";
        TeamDisplay.Team = Career.Instance.Team;
        RosterDisplay.League = StandingsDisplay.League = league;
        // Without a next match the fields below keep what they showed last.
        if (league.Record.NextMatch is not { } next) return;
        (NextMatchLevelImage.Sprite, NextMatchLevelNameText.Text) = (next.Arena.OrNull()?.LoadingScreenImage, next.Arena.OrNull()?.DisplayName ?? "");
        (NextMatchLeftTeamDisplay.Team, NextMatchRightTeamDisplay.Team) = (next.Teams[0], next.Teams[1]);
        ShowPlace(HomePlaceText, league, next.Teams[0]);
        ShowPlace(GuestPlaceText, league, next.Teams[1]);
    }

    static void ShowPlace(Label label, League league, Team team)
    {
        label.Text = DescribePlace(league, team);
        label.Color = Palette.Get(team == Career.Instance.Team ? "Accent" : "Muted");
    }

    static string DescribePlace(League league, Team team)
    {
        if (team == Career.Instance.Team) return "Your team";
        // Before the first match has been recorded a place says nothing, so it stays blank. Later,
        // place 1 reads "Leader" and place 3 "#3".
        if (league.Record.MatchRecords.Count == 0 || !league.Record.TryGetRankingPosition(team, out int position)) return "";
        return position == 1 ? "Leader" : $"#{position}";
    }

    void Watch(League? league)
    {
        // UpdateUi comes here at each focus; without this check every visit would subscribe once
        // more, and one change would redraw the menu several times.
        if (watched == league) return;
        if (watched is not null) watched.OnNextMatchChanged -= OnNextMatchChanged;
        watched = league;
        if (watched is not null) watched.OnNextMatchChanged += OnNextMatchChanged;
    }

    /// <summary>At the end others have the word: the prize, and the way to the next league.</summary>
    void OnNextMatchChanged(Match? next)
    {
        // League is set by then, as LeagueMenu stores it before it calls UpdateUi, where the
        // subscription is made.
        if (next is null) Close();
        else UpdateUi(League!);
    }

    /// <summary>
    /// The league can outlive the menu and would otherwise go on calling it after its removal.
    /// </summary>
    protected override void OnRemoved() => Watch(null);
}
