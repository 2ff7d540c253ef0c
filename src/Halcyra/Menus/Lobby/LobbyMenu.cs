/*
 * Mirrors the state of the lobby on the screen and lets the server start the match. OnCreate
 * subscribes to the game mode and the game state, then draws what they already hold, since events
 * tell only of later changes; OnRemoved takes the subscriptions back. After that, joining and
 * leaving players add and destroy rows, and Tick feeds the countdown while a match is starting.
 * Without a game state, OnCreate stops early and the rows and level texts stay unfilled.
 */
using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Who waits for the match, what will be played where, and how long it takes. The host starts it here.</summary>
public class LobbyMenu : Menu
{
    const int LastSeconds = 3;

    public Button StartButton = null!;

    /// <summary>Its first child is the template of all rows.</summary>
    public Transform PlayerRowsRoot = null!;

    public Label? GameModeNameText, LevelNameText, LevelDescriptionText, TimeLeftText;
    public Image? LevelImage;

    readonly List<LobbyPlayerRow> rows = [];
    LobbyPlayerRow? playerRowTemplate;
    LobbyGameState? gameState;
    LobbyGameMode? gameMode;
    /// <summary>
    /// The second drawn last. 0 stands for none: ShowCountdown doesn't draw 0, so after a reset any
    /// second it can draw counts as new.
    /// </summary>
    int prevSecondsLeft;

    public IReadOnlyList<LobbyPlayerRow> Rows => rows;

    protected override void OnCreate()
    {
        base.OnCreate();
        // No child at all and a first child without a LobbyPlayerRow both end in the warning
        // below; AddPlayerRow then returns null for each player.
        playerRowTemplate = PlayerRowsRoot.Children.FirstOrDefault().OrNull()?.Object.Get<LobbyPlayerRow>();
        if (playerRowTemplate.Exists()) playerRowTemplate.Object.IsActive = false;
        else Log.Warning($"No player row template found. Please create one under \"{PlayerRowsRoot.Name}\".", this);
        StartButton.Object.IsActive = NetworkServer.IsActive;
        StartButton.OnClick.Add(_ => StartMatch());
        gameMode = LobbyGameMode.Instance;
        gameState = LobbyGameState.Instance;
        if (!gameState.Exists()) return; // It is only looked at.
        if (gameMode.Exists()) gameMode.OnCanMatchStartChanged += OnCanMatchStartChanged;
        gameState.OnPlayerJoined += OnPlayerJoined;
        gameState.OnPlayerLeft += OnPlayerLeft;
        gameState.OnPlayerFinishedJoining += OnPlayerFinishedJoining;
        gameState.OnSceneChanged += ShowScene;
        gameState.OnGameModeChanged += ShowGameMode;
        gameState.OnMatchStartingChanged += OnMatchStartingChanged;
        // Needs the template found above. The handler is virtual, so an override already runs
        // during OnCreate.
        foreach (var player in gameState.Players) OnPlayerJoined(player);
        ShowScene(gameState.SceneInfo);
        ShowGameMode(gameState.GameMode);
        UpdateStartButton();
        ResetCountdownText();
    }

    protected override void OnRemoved()
    {
        // The mode and the state are checked apart, because either can be missing without the
        // other.
        if (gameMode.Exists()) gameMode.OnCanMatchStartChanged -= OnCanMatchStartChanged;
        if (!gameState.Exists()) return;
        gameState.OnPlayerJoined -= OnPlayerJoined;
        gameState.OnPlayerLeft -= OnPlayerLeft;
        gameState.OnPlayerFinishedJoining -= OnPlayerFinishedJoining;
        gameState.OnSceneChanged -= ShowScene;
        gameState.OnGameModeChanged -= ShowGameMode;
        gameState.OnMatchStartingChanged -= OnMatchStartingChanged;
    }

    protected override void Tick()
    {
        base.Tick();
        // The rest is worked out anew from the start time in each tick, so uneven frames add no
        // error.
        if (gameState.OrNull() is { IsMatchStarting: true } starting) ShowCountdown((float)(starting.MatchStartTime - NetplayManager.Time));
    }

    /// <summary>The text changes once a second, with a bounce.</summary>
    void ShowCountdown(float remaining)
    {
        // 75.2 seconds left give 15.2 after the remainder, rounded up to 16, and the text 1:16. A
        // start time that has passed gives 0.
        int seconds = Math.Max((int)MathF.Ceiling(remaining % 60), 0);
        // Rounding up 59.5 gives 60, which would read 0:60. At 0 and 60 the text before stays.
        if (seconds is 0 or 60 || seconds == prevSecondsLeft || !TimeLeftText.Exists()) return;
        prevSecondsLeft = seconds;
        // The fade of the second before may still be running, and two of them would pull at the
        // same label.
        UiManager.StopUiRoutines(TimeLeftText.Object);
        TimeLeftText.Color = seconds > LastSeconds ? Color.White : new(1, 0, 0);
        TimeLeftText.Text = $"{(int)remaining / 60}:{seconds:00}";
        UiEffects.Fade(TimeLeftText, UiEffects.FadeMode.FadeIn | UiEffects.FadeMode.FadeOut, null, 0.15f, 0.15f, 0.5f, new Vector3(3), Vector3.One);
    }

    protected virtual void ResetCountdownText()
    {
        if (!TimeLeftText.Exists()) return;
        UiManager.StopUiRoutines(TimeLeftText.Object);
        // A fade that was stopped midway can leave the label enlarged.
        TimeLeftText.Rect.Transform.LocalScale = Vector3.One;
        (TimeLeftText.Color, TimeLeftText.Text, prevSecondsLeft) = (Color.White, NetworkServer.IsActive ? "N/A" : "Waiting", 0);
    }

    /// <summary>
    /// Only asks the game mode, and does nothing without one. The button and the countdown follow
    /// once the change comes back through the events.
    /// </summary>
    protected virtual void StartMatch() => gameMode.OrNull()?.StartMatchCountdown();

    protected virtual void OnCanMatchStartChanged(bool canMatchStart) => UpdateStartButton();

    protected virtual void OnMatchStartingChanged(bool isStarting, float matchStartTime)
    {
        UpdateStartButton();
        if (!isStarting) ResetCountdownText();
    }

    /// <summary>
    /// Both conditions have an event of their own, and each handler calls this. Without a game mode
    /// the pattern fails and the button stays locked.
    /// </summary>
    void UpdateStartButton() => StartButton.Interactable = gameMode.OrNull() is { CanMatchStart: true, IsMatchStarting: false };

    void ShowScene(SceneInfo? scene)
    {
        // Without a scene, what was shown before stays.
        if (!scene.Exists()) return;
        if (LevelImage.Exists()) LevelImage.Sprite = scene.Image;
        if (LevelNameText.Exists()) LevelNameText.Text = scene.DisplayName;
        if (LevelDescriptionText.Exists()) LevelDescriptionText.Text = scene.Description;
        SceneManager.Instance.Foresee(scene);
    }

    protected virtual void ShowGameMode(GameMode? mode)
    {
        if (mode.Exists() && GameModeNameText.Exists()) GameModeNameText.Text = mode.Name;
    }

    // Players

    protected virtual void OnPlayerJoined(PlayerState player) => AddPlayerRow(player);

    protected virtual void OnPlayerFinishedJoining(PlayerState player) => UpdatePlayerRows();

    protected virtual void OnPlayerLeft(PlayerState player)
    {
        // A player may have no row, as when the template was missing on joining.
        if (rows.Find(row => row.Player == player).OrNull() is not { } left) return;
        rows.Remove(left);
        left.Object.Destroy();
    }

    /// <summary>
    /// Empty here: a derived menu that wants to react when a player has finished joining overrides
    /// it.
    /// </summary>
    protected virtual void UpdatePlayerRows() { }

    /// <summary>
    /// Doesn't look for an existing row, so call it once for each player. Overrides and callers
    /// must expect null when there is no template.
    /// </summary>
    protected virtual LobbyPlayerRow? AddPlayerRow(PlayerState player)
    {
        if (!playerRowTemplate.Exists())
        {
            Log.Warning($"Could not create player row for player \"{player.Name}\" because no row template is set.", this);
            return null;
        }
        var row = SceneObject.Instantiate(playerRowTemplate, PlayerRowsRoot);
        // The template was switched off in OnCreate, so its copy has to be switched on.
        row.Object.IsActive = true;
        row.SetPlayer(player);
        rows.Add(row);
        return row;
    }

    /// <summary>Who goes back leaves the game.</summary>
    protected override void OnBackPressed()
    {
        // The base method isn't called, so UseBackToClose has no say and the menu isn't closed
        // from here. The locked button can't be clicked again while the connection ends.
        if (BackButton.Exists()) BackButton.Interactable = false;
        NetplayManager.Disconnect();
    }
}
