/*
 * Lists what one bowling turn scored and reveals it step by step. SetTurn writes the texts and
 * adds the rows first, then starts ShowRows, which triggers the animator of each row, then of the
 * two totals, and lastly shows the ad box if money was earned. When the ad box reports a reward,
 * the earnings text is written again with the new sum.
 */
using System.Globalization;
using Brakka.Rules;
using Runtime.Animation;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Counts a turn up, row by row. At the end an ad can double what it earned.</summary>
public sealed class BowlingArcadeScoreboardMenu : BowlingScoreboardMenu
{
    const float RowDelay = 0.25f, TotalDelay = 0.4f;
    const string ShowParameter = "Show";

    public Label RoundText = null!, TotalScoreText = null!, TotalEarningsText = null!;
    public RewardedAdBox RewardedAdBox = null!;
    public Rect ScoreRowRoot = null!;
    public ScoreRow ScoreRowTemplate = null!;
    public string RoundTextFormat = "Round {0}", PointsTextFormat = "{0} pts", ClearStreakTextFormat = "Clear pins streak x{0}", ClearStreakMultiplierTextFormat = "BONUS x{0}";
    public string TotalScoreTextFormat = "{0} score!", TotalEarningsTextFormat = "{0} earned!";

    /// <summary>For sounds.</summary>
    public Listeners OnScoreRowAppeared = new(), OnTotalScoreAppeared = new(), OnRewardedAdBoxAppeared = new();

    readonly List<ScoreRow> scoreRows = [];

    public BowlingTurn? Turn { get; private set; }

    /// <summary>
    /// Meant for one call per menu, because AddRow appends to the rows that are there. The round
    /// must belong to a BowlingArcadeScoreboard, or the cast throws.
    /// </summary>
    public void SetTurn(BowlingTurn turn)
    {
        Turn = turn;
        var scoreboard = (BowlingArcadeScoreboard)turn.Round.Scoreboard;
        AddRow(scoreboard.TurnResultTextFormats.FormatPins(turn.TotalFallenPins), Format(PointsTextFormat, turn.TotalFallenPins * scoreboard.ScoreSettings.ScorePerPin));
        if (turn.SpecialResult != BowlingSpecialResult.None) AddRow($"{turn.SpecialResult}", Format(PointsTextFormat, scoreboard.GetSpecialScore(turn.SpecialResult)));
        if (scoreboard.PinClearStreak > 0) AddRow(Format(ClearStreakTextFormat, scoreboard.PinClearStreak), Format(ClearStreakMultiplierTextFormat, scoreboard.GetClearStreakMultiplier()));
        RoundText.Text = Format(RoundTextFormat, turn.Round.Number);
        TotalScoreText.Text = Format(TotalScoreTextFormat, turn.Round.TotalScore);
        ShowEarnings(scoreboard.LastSoftCurrencyEarnings);
        RewardedAdBox.SetEarnings(scoreboard.LastSoftCurrencyEarnings);
        // Started after the last AddRow: the routine walks scoreRows over several frames, and a
        // row added meanwhile would make the loop throw.
        StartRoutine(ShowRows(scoreboard.LastSoftCurrencyEarnings));
    }

    /// <summary>A strike, the third cleared round in a row.</summary>
    public override void ShowSample()
    {
        // The sample values open each optional part: the strike adds a second row, the streak of 3
        // a third, and earnings of 78 are above zero, so the ad box comes too. With its default
        // multiplier of 2 it offers 156.
        var scoreboard = Assets.Find<BowlingArcadeScoreboard>("Bowling/Scoreboard")!.Copy();
        (scoreboard.PinClearStreak, scoreboard.LastSoftCurrencyEarnings) = (3, 78);
        scoreboard.AddScore(156);
        var turn = scoreboard.CurrentRound.CurrentTurn;
        (turn.TotalFallenPins, turn.SpecialResult) = (10, BowlingSpecialResult.Strike);
        SetTurn(turn);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The template only serves to be copied. AddRow makes each copy active again, since the
        // copy of a hidden row starts hidden.
        ScoreRowTemplate.Object.IsActive = false;
        RewardedAdBox.OnRewardReceived += ShowEarnings;
    }

    /// <summary>
    /// The waits add up: three rows and two totals take 3 x 0.25 + 2 x 0.4 = 1.55 seconds before
    /// the ad box appears. OnTotalScoreAppeared is raised for both totals, so its listeners hear it
    /// twice.
    /// </summary>
    IEnumerator<Wait> ShowRows(int earnings)
    {
        foreach (var row in scoreRows)
        {
            row.Show();
            OnScoreRowAppeared.Raise();
            yield return Wait.Seconds(RowDelay);
        }
        foreach (var total in new[] { TotalScoreText, TotalEarningsText })
        {
            total.Get<Animator>()!.SetTrigger(ShowParameter);
            OnTotalScoreAppeared.Raise();
            yield return Wait.Seconds(TotalDelay);
        }
        // With nothing earned there is nothing to multiply, so the box stays hidden and its
        // listeners aren't told.
        if (earnings <= 0) yield break;
        RewardedAdBox.Show();
        OnRewardedAdBoxAppeared.Raise();
    }

    void AddRow(string left, string right)
    {
        var row = SceneObject.Instantiate(ScoreRowTemplate, ScoreRowRoot.Transform);
        row.Object.IsActive = true;
        row.SetTexts(left, right);
        scoreRows.Add(row);
    }

    void ShowEarnings(int earnings) => TotalEarningsText.Text = Format(TotalEarningsTextFormat, earnings);

    static string Format(string format, object number) => string.Format(CultureInfo.InvariantCulture, format, number);
}

/// <summary>What for, and how much.</summary>
[FindsParts]
public sealed class ScoreRow : Component
{
    public Label LeftText = null!, RightText = null!;
    public string ShowTriggerName = "Show";

    public void SetTexts(string left, string right) => (LeftText.Text, RightText.Text) = (left, right);
    public void Show() => Get<Animator>()!.SetTrigger(ShowTriggerName);
}
