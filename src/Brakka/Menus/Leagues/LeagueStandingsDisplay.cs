/*
 * Shows the standings of a league as rows. Setting League hands the records to the display in the
 * order the league gives them, and each panel writes the figures of one team and marks the
 * player's own.
 */
using Brakka.Leagues;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The table of a league.</summary>
public sealed class LeagueStandingsDisplay : ObjectDisplay<TeamChampionshipRecord, LeagueStandingsPanel, LeagueStandingsDisplay>
{
    public League League { set => SetItems(value.Record.Standings); }
}

/// <summary>One team in it.</summary>
public sealed class LeagueStandingsPanel : ObjectDisplayPanel<TeamChampionshipRecord, LeagueStandingsPanel, LeagueStandingsDisplay>
{
    public TeamDisplay Team = null!;
    public Label Place = null!, Played = null!, Won = null!, Drawn = null!, Lost = null!, Points = null!;
    public Label? Wrecks;

    /// <summary>Marks the player's own.</summary>
    public SceneObject Own = null!;

    protected override void UpdateUi()
    {
        if (Item is null) return;
        Team.Team = Item.Team;
        Own.IsActive = Item.Team == Career.Instance.Team;
        if (Own.IsActive) Place.Color = Points.Color = Team.NameText!.Color = Palette.Get("Accent");
        // The place is the number of panels at this moment, not a value of the record. It is right
        // only while rows are filled one by one as they are added, best team first: the third then
        // finds 3 panels and reads "#3".
        Place.Text = $"#{Display!.Panels.Count}";
        (Played.Text, Won.Text, Drawn.Text) = ($"{Item.PlayedMatches.Count}", $"{Item.TotalWins}", $"{Item.TotalDraws}");
        (Lost.Text, Points.Text) = ($"{Item.TotalLosses}", $"{Item.TotalScore}");
        if (Wrecks.Exists()) Wrecks.Text = $"{Item.TotalWrecks}";
    }
}
