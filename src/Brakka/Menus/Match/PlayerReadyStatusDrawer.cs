/*
 * Lists the players who have finished joining until the round starts, then says ready and fades
 * away. The drawer's Tick goes through three stages: ShowPlayers matches rows to players, Finish
 * notes the time once, and after StayTime the group fades. Each row listens to its own player and
 * shows whether he has a team.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who is there while a match waits for its players, and who has a team already. It goes when the round has begun.</summary>
[FindsParts]
public sealed class PlayerReadyStatusDrawer : Component
{
    const float StayTime = 1, FadeSpeed = 5;

    public PlayerReadyStatusRow PlayerRowTemplate = null!;
    public Label StatusText = null!;
    public string WaitingText = "Waiting for players...", ReadyText = "Ready!";

    readonly List<PlayerReadyStatusRow> rows = [];
    CanvasGroup group = null!;
    /// <summary>
    /// Below 0 as long as the start of the round hasn't been noticed; afterwards the time of that.
    /// </summary>
    double startTime = -1;

    protected override void OnCreate()
    {
        group = Object.GetOrAdd<CanvasGroup>();
        PlayerRowTemplate.Object.IsActive = false;
        group.Alpha = 0;
    }

    protected override void Tick()
    {
        if (BrakkaGameState.Instance.OrNull() is not { } match) return;
        if (!match.RoundManager.HasRoundStarted) ShowPlayers(match);
        else if (startTime < 0) Finish();
        else if (Clock.Time - startTime > StayTime) group.Alpha = group.Alpha > 0.001f ? Maths.Lerp(group.Alpha, 0, Clock.Delta * FadeSpeed) : 0;
    }

    void ShowPlayers(BrakkaGameState match)
    {
        // An opacity of 0 means not shown yet, so the text is set once and not on each tick.
        if (group.Alpha == 0) (group.Alpha, StatusText.Text) = (1, WaitingText);
        // Backwards, because Remove shortens the list and would make a forward loop skip rows.
        for (int i = rows.Count - 1; i >= 0; i--)
            if (!rows[i].Player.Exists()) Remove(rows[i]);
        // Who is still joining is passed over and found by a later tick; who has a row already
        // doesn't get a second one.
        foreach (var player in match.Players)
            if (player is BrakkaPlayerState { HasFinishedJoining: true } ready && !rows.Exists(row => row.Player == ready)) Add(ready);
    }

    /// <summary>A round that runs already has nothing to say.</summary>
    void Finish()
    {
        startTime = Clock.Time;
        // If the list has not been shown, as on joining a running round, it doesn't flash up now.
        if (group.Alpha > 0) StatusText.Text = ReadyText;
    }

    void Add(BrakkaPlayerState player)
    {
        var row = SceneObject.Instantiate(PlayerRowTemplate, PlayerRowTemplate.Transform.Parent);
        row.Object.IsActive = true;
        row.SetPlayer(player);
        rows.Add(row);
    }

    void Remove(PlayerReadyStatusRow row)
    {
        rows.Remove(row);
        row.Object.Destroy();
    }
}

/// <summary>One who is there.</summary>
[FindsParts]
public sealed class PlayerReadyStatusRow : Component
{
    public Label PlayerNameText = null!, LevelText = null!;
    public SceneObject RankShield = null!, BotIcon = null!;
    public Image ReadyImage = null!, BackgroundImage = null!;
    public Sprite? ReadySprite, NotReadySprite;

    public BrakkaPlayerState? Player { get; private set; }

    public void SetPlayer(BrakkaPlayerState player)
    {
        Player = player;
        PlayerNameText.Text = TextTools.NameToRichText(player.Name);
        (RankShield.IsActive, BotIcon.IsActive) = (!player.IsBot, player.IsBot);
        LevelText.Text = NumberText.Of(player.Level);
        // Listens for changes and then reads the present team, which may have been chosen before
        // the row was made.
        player.OnTeamChanged += OnTeamChanged;
        UpdateTeam();
    }

    protected override void OnRemoved()
    {
        if (Player.Exists()) Player.OnTeamChanged -= OnTeamChanged;
    }

    void OnTeamChanged(BrakkaPlayerState player, Team team, Team? previous) => UpdateTeam();

    /// <summary>Whoever has a team is ready.</summary>
    void UpdateTeam()
    {
        var team = Player!.Team.OrNull();
        ReadyImage.Sprite = team.Exists() ? ReadySprite : NotReadySprite;
        // White stands for no team. The background keeps its own opacity, whatever that of the
        // team's colour.
        BackgroundImage.Color = (team.OrNull()?.Color ?? Color.White).WithAlpha(BackgroundImage.Color.A);
    }
}
