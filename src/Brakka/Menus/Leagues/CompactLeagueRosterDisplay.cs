/*
 * Shows the player's season as a row of cells, one for each week of the roster. Setting League
 * counts the matches played and hands the weeks to the panels, which look back at the display's
 * League to find the next match.
 */
using Brakka.Leagues;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The player's season in a line: a cell for each week, with how it went.</summary>
public sealed class CompactLeagueRosterDisplay : ObjectDisplay<MatchBlock, CompactLeagueMatchPanel, CompactLeagueRosterDisplay>
{
    public Label? PlayedText;

    public League? League
    {
        get;
        set
        {
            // Set before the items, since the panels read it while they fill themselves.
            field = value!;
            if (PlayedText.Exists()) PlayedText.Text = $"{value!.Roster.Count(week => week.GetPlayerMatch()?.HasBeenPlayed == true)}/{value.Roster.Count}";
            SetItems(value!.Roster);
        }
    }
}

/// <summary>One week in it. What lies ahead is grey.</summary>
public sealed class CompactLeagueMatchPanel : ObjectDisplayPanel<MatchBlock, CompactLeagueMatchPanel, CompactLeagueRosterDisplay>
{
    public Label Result = null!;

    /// <summary>Frames the next match.</summary>
    public SceneObject Next = null!;

    protected override void UpdateUi()
    {
        if (Item?.GetPlayerMatch() is not { } match) return;
        Next.IsActive = match == Display!.League!.Record.NextMatch;
        // A draw is tested before the winner, because the last case takes whatever the player's
        // team did not win as a loss. Unplayed weeks show their number, so index 4 reads "5".
        var (text, hue) = match.GetRecord() switch
        {
            null => ($"{Item.Index + 1}", Next.IsActive ? "Accent" : ""),
            { IsDraw: true } => ("D", "Info"),
            var played => played.WinningTeam == Career.Instance.Team ? ("W", "Good") : ("L", "Bad"),
        };
        Result.Text = text;
        // Unplayed weeks other than the next keep the colours they have.
        if (hue == "") return;
        Get<Dye>()!.Hue = Palette.Get(hue);
        Result.Color = Palette.Get("Ink");
    }
}
