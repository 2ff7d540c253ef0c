/*
 * Shows the teams in boxes, offers a button to join each, and names the humans without a team.
 * OnCreate builds boxes and buttons from the match and listens to it; later teams, joins,
 * departures and changes of team update the buttons and the list of spectators. SetVisibleButtons
 * decides the use of the menu: choosing a team or looking during a round. That choice also governs
 * what back does and whether the scoreboard key closes it. OnRemoved ends the listening.
 */
using Brakka.Rules;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Everybody's score, team by team. Who has no team yet chooses one here.</summary>
public sealed class ScoreboardMenu : Menu
{
    /// <summary>
    /// None hides both groups of buttons; it holds until the opener calls SetVisibleButtons.
    /// </summary>
    public enum ScoreboardButtons { None, ChangeTeam, InGame }

    public TeamBox TeamBoxTemplate = null!;
    public HcButton JoinTeamButtonTemplate = null!, AutoJoinButton = null!, CloseButton = null!;
    public Label SpectatingText = null!;
    public SceneObject ChangeTeamButtons = null!, InGameButtons = null!;
    public string JoinButtonTextFormat = "Join {0}", SpectatingTextFormat = "<color=orange>Spectating:</color> {0}";

    readonly List<TeamBox> teamBoxes = [];
    /// <summary>
    /// Filled by CreateJoinTeamButton, so that UpdateJoinButtons can find the button of each team.
    /// </summary>
    readonly Dictionary<Team, HcButton> buttonsByTeam = [];
    ScoreboardButtons activeButtons;
    BrakkaGameState? state;

    public static ScoreboardMenu? Instance { get; private set; }

    /// <summary>Opened in the midst of a round, not to choose a team.</summary>
    public bool IsForLooking => activeButtons == ScoreboardButtons.InGame;

    public void SetVisibleButtons(ScoreboardButtons buttons)
    {
        activeButtons = buttons;
        ChangeTeamButtons.IsActive = buttons == ScoreboardButtons.ChangeTeam;
        InGameButtons.IsActive = buttons == ScoreboardButtons.InGame;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        UseBackToClose = false;
        AutoJoinButton.OnClick.Add(_ => JoinTeam(state.OrNull()?.GetBestTeamForJoining()));
        CloseButton.OnClick.Add(_ => Close());
        // The templates stay hidden; clones are switched on one by one after they have been set
        // up.
        TeamBoxTemplate.Object.IsActive = JoinTeamButtonTemplate.Object.IsActive = false;
        SetVisibleButtons(ScoreboardButtons.None);
        // The match isn't known yet here, so this empties the label. It stays empty if there is no
        // match and the method returns below.
        UpdateSpectatingText();
        state = BrakkaGameState.Instance;
        if (!state.Exists()) return;
        state.OnPlayerChangedTeam += OnPlayerChangedTeam;
        state.OnTeamAdded += OnTeamAdded;
        state.OnPlayerJoined += OnPlayersChanged;
        state.OnPlayerLeft += OnPlayersChanged;
        // Ordered by score at this moment. Boxes aren't sorted again here, and a team added later
        // comes last.
        foreach (var team in state.Teams.OrderByDescending(team => team.Score)) CreateTeamBox(team);
        foreach (var team in state.Teams) CreateJoinTeamButton(team);
        UpdateJoinButtons();
        UpdateSpectatingText();
    }

    protected override void Tick()
    {
        base.Tick();
        // Limited to looking: while a team is being chosen, the key must not close the menu.
        if (IsForLooking && HasFocus && IsOwnKeyTaken()) Close();
    }

    /// <summary>The key that has opened it closes it too, even if it is one that leads through menus otherwise, like Tab.</summary>
    static bool IsOwnKeyTaken()
    {
        foreach (var binding in InputManager.Instance.KeyboardInputProcessor.Bindings)
            if (Input.Keyboard.IsDown(binding.Key) && Input.Keyboard.IsUsed(binding.Key) && binding.Command.GetInvocationString() == ObjectiveHudPart.ScoreboardCommand) return true;
        return false;
    }

    protected override void OnBackPressed()
    {
        // While choosing a team, back asks about leaving the match instead of closing the choice.
        if (activeButtons == ScoreboardButtons.ChangeTeam) Quit();
        else Close();
    }

    static void Quit() =>
        MessageBox.Show("Confirmation", "Are you sure you want to quit?", MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += NetplayManager.Disconnect;

    void CreateTeamBox(Team team)
    {
        var box = SceneObject.Instantiate(TeamBoxTemplate, TeamBoxTemplate.Transform.Parent);
        box.SetTeam(team);
        box.Object.IsActive = true;
        teamBoxes.Add(box);
    }

    void CreateJoinTeamButton(Team team)
    {
        var button = SceneObject.Instantiate(JoinTeamButtonTemplate, JoinTeamButtonTemplate.Transform.Parent);
        if (button.Text.Exists()) button.Text.Text = string.Format(JoinButtonTextFormat, team.Name);
        if (button.Get<Dye>().OrNull() is { } dye) dye.Hue = team.Color;
        button.OnClick.Add(_ => JoinTeam(team));
        button.Object.IsActive = true;
        buttonsByTeam[team] = button;
        // Sends the automatic choice behind the button just added, so it stays last however many
        // teams there are.
        AutoJoinButton.Transform.SiblingIndex = int.MaxValue;
    }

    void JoinTeam(Team? team)
    {
        // Without a match GetBestTeamForJoining isn't asked and the team is null, which ends here
        // without effect.
        if (state.Exists() && team.Exists()) state.ChangeTeam(team);
    }

    void OnTeamAdded(Team team)
    {
        CreateJoinTeamButton(team);
        CreateTeamBox(team);
        UpdateJoinButtons();
    }

    void OnPlayerChangedTeam(BrakkaPlayerState player, Team team) => OnPlayersChanged(player);

    void OnPlayersChanged(PlayerState player)
    {
        UpdateJoinButtons();
        UpdateSpectatingText();
    }

    /// <summary>Only where players are missing.</summary>
    void UpdateJoinButtons()
    {
        // Reached after OnCreate has found the match, or from the match's own events, so the state
        // is set. A team that isn't among the best has its button greyed out, not removed.
        var best = state!.GetBestTeamsForJoining();
        foreach (var (team, button) in buttonsByTeam) button.Interactable = best.Contains(team);
    }

    void UpdateSpectatingText()
    {
        // Bots don't count as spectators, nor do humans with a team. Two such players, Ann and
        // Ben, give "Spectating: Ann, Ben"; with none the whole line is empty, label included.
        var spectators = (state.OrNull()?.Players ?? []).Where(player => player is BrakkaPlayerState { IsBot: false } human && !human.Team.Exists())
            .Select(player => TextTools.NameToRichText(player.Name)).ToList();
        SpectatingText.Text = spectators.Count > 0 ? string.Format(SpectatingTextFormat, string.Join(", ", spectators)) : "";
    }

    protected override void OnRemoved()
    {
        // If a newer scoreboard has taken the place already, its entry must survive the removal of
        // this one.
        if (Instance == this) Instance = null;
        if (!state.Exists()) return;
        state.OnPlayerChangedTeam -= OnPlayerChangedTeam;
        state.OnTeamAdded -= OnTeamAdded;
        state.OnPlayerJoined -= OnPlayersChanged;
        state.OnPlayerLeft -= OnPlayersChanged;
    }
}
