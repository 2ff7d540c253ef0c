/*
 * Shows the round clock while a round is in progress and opens the scoreboard from its button or a
 * console command, both by way of OnOverlayButtonClicked. ScoreboardHudPart extends the frame
 * update: after the base has set the visibility, it picks two teams and hands them to its panels.
 * The panels are refreshed by polling, not by events, so TeamScorePanel compares before it writes
 * names, colours and marks.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Seen while a round runs: its clock, which opens the scoreboard.</summary>
[InitialisedAtStart]
public abstract class ObjectiveHudPart : HudPart
{
    public Button OverlayButton = null!;
    public RoundTimeDisplay RoundTimeDisplay = null!;

    public const string ScoreboardCommand = "scoreboard";

    static readonly ConCommand scoreboard = new(ScoreboardCommand, ToggleScoreboard, "Shows the scores of a running round, or hides them again.");

    CanvasGroup group = null!;

    public static void OnOverlayButtonClicked()
    {
        if (!MenuManager.IsMenuActive<ScoreboardMenu>())
            BrakkaGameState.ShowMenu<ScoreboardMenu>().OrNull()?.SetVisibleButtons(ScoreboardMenu.ScoreboardButtons.InGame);
    }

    /// <summary>For a key: what is open otherwise, like a pause, stays as it is.</summary>
    static void ToggleScoreboard()
    {
        // Only a scoreboard opened for looking is closed here; with another menu on top neither
        // branch runs.
        if (MenuManager.TopMenu is ScoreboardMenu { IsForLooking: true } open) open.Close();
        else if (!MenuManager.TopMenu.Exists() && BrakkaGameState.Instance.OrNull() is { RoundManager.IsRoundInProgress: true }) OnOverlayButtonClicked();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        group = Object.GetOrAdd<CanvasGroup>();
        OverlayButton.OnClick.Add(_ => OnOverlayButtonClicked());
    }

    protected override void Tick()
    {
        // Without a game state this is false too. Hidden, the group also lets hits through, so the
        // unseen button takes no clicks.
        bool isShown = BrakkaGameState.Instance.OrNull() is { RoundManager.IsRoundInProgress: true };
        (group.Alpha, group.BlocksHits) = (isShown ? 1 : 0, isShown);
    }
}

/// <summary>The scores of both teams beside the clock, the player's own on the left.</summary>
public sealed class ScoreboardHudPart : ObjectiveHudPart
{
    public TeamScorePanel LeftTeamPanel = null!, RightTeamPanel = null!;

    /// <summary>Off, they are there in every match.</summary>
    public bool HideTeamPanelsWhenPossible = true;

    public static ScoreboardHudPart? Instance { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void Tick()
    {
        base.Tick();
        if (BrakkaGameState.Instance.OrNull() is not { } state) return;
        bool areShown = state.UsesTeams || !HideTeamPanelsWhenPossible;
        LeftTeamPanel.Object.IsActive = RightTeamPanel.Object.IsActive = areShown;
        if (!areShown) return;
        var own = state.LocalPlayer.OrNull()?.Team.OrNull();
        var other = own.Exists() ? state.GetOpposingTeam(own) : null;
        // A player without a team, such as one who only watches, still gets both scores if there
        // are exactly two teams.
        if (!own.Exists() && state.Teams.Count == 2) (own, other) = (state.Teams[0], state.Teams[1]);
        if (!own.Exists() || !other.Exists()) return;
        // Compared again, because own may just have become the first team for a player who has
        // none; then neither panel is marked.
        LeftTeamPanel.Show(own, isOwn: state.LocalPlayer.OrNull()?.Team == own);
        RightTeamPanel.Show(other, isOwn: false);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // A newer part may already have taken the place, and its reference must survive the
        // removal of this one.
        if (Instance == this) Instance = null;
    }
}

[FindsParts]
public sealed class TeamScorePanel : Component
{
    public Label ScoreText = null!, NameText = null!;
    public Dye BackgroundDye = null!;

    /// <summary>Marks the player's own.</summary>
    public SceneObject OwnMark = null!;

    public void Show(Team team, bool isOwn)
    {
        ScoreText.Text = NumberText.Of(team.Score);
        if (NameText.Text != team.Name) NameText.Text = team.Name;
        // The name's colour goes with the mark and is written only when the mark switches.
        if (OwnMark.IsActive != isOwn) (OwnMark.IsActive, NameText.Color) = (isOwn, Palette.Get(isOwn ? "Accent" : "Text"));
        if (BackgroundDye.Hue != team.Color) BackgroundDye.Hue = team.Color;
    }
}
