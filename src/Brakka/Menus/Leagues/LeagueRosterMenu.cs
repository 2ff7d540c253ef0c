/*
 * Shows the matches of one week and lets the player leaf through the season. UpdateUi starts at
 * the league's current week, and SetWeek is the one way to change it, for the buttons too. It sets
 * the header at once and starts RefreshDisplay, which fades the old rows out, exchanges the items
 * and fades the new rows in. Each row runs its own fade and begins invisible.
 */
using Brakka.Leagues;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The calendar: who plays whom, week by week, and how it ended.</summary>
public sealed class LeagueRosterMenu : LeagueMenu
{
    public LeagueMatchDisplay MatchDisplay = null!;
    public HcButton PreviousWeekButton = null!, NextWeekButton = null!;
    public Label WeekHeaderText = null!;
    public CompactLeagueRosterDisplay LeagueRosterDisplay = null!;

    /// <summary>Seconds from one row to the next, and for each row.</summary>
    public float RowFadeInterval = 0.03f, RowFadeDuration = 0.1f;

    /// <summary>
    /// Handed by reference to StartRoutine at each change of week, so that all refreshes go through
    /// one handle.
    /// </summary>
    Routine? weekRefreshRoutine;

    /// <summary>The week that is shown, counted from 0.</summary>
    public int WeekIndex { get; private set; } = -1;

    protected override void OnCreate()
    {
        base.OnCreate();
        PreviousWeekButton.OnClick.Add(_ => SetWeek(WeekIndex - 1));
        NextWeekButton.OnClick.Add(_ => SetWeek(WeekIndex + 1));
    }

    protected override void UpdateUi(League league)
    {
        Title = $"Season {league.Template.OrNull()?.NumId} - Calendar";
        LeagueRosterDisplay.League = league;
        // Runs at each focus, so a week the player had leafed to gives way to the current one.
        SetWeek(league.Record.WeekIndex);
    }

    public void SetWeek(int index)
    {
        // Of 14 weeks the index stays within 0 and 13, so an index past the end shows the last
        // week. The roster must not be empty, as Clamp throws when its upper bound is below the
        // lower.
        index = Math.Clamp(index, 0, League!.Roster.Count - 1);
        // WeekIndex starts at -1, which no clamped index equals, so the first call goes through.
        if (index == WeekIndex) return;
        WeekIndex = index;
        WeekHeaderText.Text = $"Week {index + 1}";
        PreviousWeekButton.Interactable = index > 0;
        NextWeekButton.Interactable = index < League.Roster.Count - 1;
        RoutineTools.StartRoutine(RefreshDisplay(), this, ref weekRefreshRoutine);
    }

    /// <summary>The old rows go from the last to the first, the new ones come from the first to the last.</summary>
    IEnumerator<Wait> RefreshDisplay()
    {
        // After the last fade to start, that of the first row, it waits the full duration, so that
        // the row is gone before the items change. Four rows take 3 * 0.03 + 0.1 = 0.19 s; with no
        // rows the new ones come at once.
        for (int i = MatchDisplay.Panels.Count - 1; i >= 0; i--)
        {
            MatchDisplay.Panels[i].Fade(0, RowFadeDuration, delay: 0);
            yield return Wait.Seconds(i > 0 ? RowFadeInterval : RowFadeDuration);
        }
        MatchDisplay.SetItems(League!.Roster[WeekIndex].Matches);
        // The delay grows by row: the first starts at once, the fourth after 0.09 s.
        for (int i = 0; i < MatchDisplay.Panels.Count; i++) MatchDisplay.Panels[i].Fade(1, RowFadeDuration, RowFadeInterval * i);
    }
}

public sealed class LeagueMatchDisplay : ObjectDisplay<Match, LeagueMatchPanel, LeagueMatchDisplay>;

/// <summary>One match of a week.</summary>
public sealed class LeagueMatchPanel : ObjectDisplayPanel<Match, LeagueMatchPanel, LeagueMatchDisplay>
{
    public TeamDisplay LeftTeamDisplay = null!, RightTeamDisplay = null!;
    public Label ScoreText = null!, ArenaText = null!;

    /// <summary>Marks the player's own.</summary>
    public SceneObject Own = null!;

    /// <summary>
    /// The fade of this row alone, so that rows can overlap in their fading.
    /// </summary>
    Routine? fade;

    CanvasGroup Visibility => Object.GetOrAdd<CanvasGroup>();

    protected override void UpdateUi()
    {
        if (Item is null) return;
        (LeftTeamDisplay.Team, RightTeamDisplay.Team) = (Item.Teams[0], Item.Teams[1]);
        foreach (var side in (TeamDisplay[])[LeftTeamDisplay, RightTeamDisplay])
            if (side.Team == Career.Instance.Team) side.NameText!.Color = Palette.Get("Accent");
        Own.IsActive = Item.InvolvesPlayerTeam();
        // A match without a record shows "-" in place of a score.
        ScoreText.Text = Item.GetRecord()?.FormatScoreText("{0} - {1}", "-") ?? "-";
        ArenaText.Text = Item.Arena.OrNull()?.DisplayName ?? "";
        // The row stays invisible until somebody calls Fade, as RefreshDisplay does right after
        // setting the items.
        Visibility.Alpha = 0;
    }

    public void Fade(float target, float duration, float delay) => RoutineTools.StartRoutine(FadeTo(target, duration, delay), this, ref fade);

    IEnumerator<Wait> FadeTo(float target, float duration, float delay)
    {
        yield return Wait.Seconds(delay);
        // The alpha is read after the delay, so the fade starts from whatever it is by then.
        yield return Wait.For(RoutineTools.MoveValue(Visibility.Alpha, target, duration, TimeSpace.Scaled, alpha => Visibility.Alpha = alpha));
    }
}
