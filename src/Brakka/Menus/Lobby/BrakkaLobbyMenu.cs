/*
 * Keeps the lobby screen in step with the session. New server info, a player who joins or leaves
 * and changes of the match start lead to ShowWaiting, which works out the whole waiting display
 * afresh from the current state. Server info also leads to UpdateLobbyId, which shows the code of
 * a private lobby. UpdateLobbyId and OnPlayerJoined merely note that an explanation is due; Tick
 * brings it up while the menu has the focus. Closing an explanation stores its key in the
 * preferences, so that it is not due again.
 */
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Also shows the code by which friends join, or how many strangers are still missing, and explains both once.</summary>
public sealed class BrakkaLobbyMenu : LobbyMenu
{
    /// <summary>
    /// A stored 1 means explained; any other value, such as that of a first visit, makes the
    /// explanation due.
    /// </summary>
    const string IdExplainedKey = "HasFinishedLobbyIdTutorial", HostExplainedKey = "HasFinishedLobbyHostTutorial";

    public SceneObject HeaderContent = null!, LobbyIdBox = null!, CountdownBox = null!;
    public HcButton CopyLobbyIdButton = null!, GarageButton = null!;
    public Label LobbyIdText = null!, SearchingForPlayersText = null!, WaitingText = null!, ConsecutiveMatchText = null!;
    public Image GameModeImage = null!;
    public string SearchingForPlayersFormat = "Searching for players <color=orange>({0}/{1})</color>";

    Client? client;
    /// <summary>
    /// Raised when an explanation is due and lowered just before its box opens, or Tick would open
    /// the box again.
    /// </summary>
    bool mustExplainId, mustExplainHost;

    static LobbyGameState? State => LobbyGameState.Instance;
    /// <summary>
    /// False also while there is no client or no server info yet, so whoever has seen true may read
    /// both without further checks.
    /// </summary>
    bool IsPrivate => client.OrNull()?.ServerInfo is { IsPrivate: true };

    protected override void OnCreate()
    {
        client = Client.Instance;
        base.OnCreate();
        CopyLobbyIdButton.OnClick.Add(_ => CopyLobbyId());
        GarageButton.OnClick.Add(_ => MenuManager.ActivateMenu<GarageMenu>());
        int streak = ChallengeManager.Instance.Challenges.OfType<PlaystreakChallenge>().First().RequiredMatches;
        // Counts the match that is about to be played: with 2 matches in a row behind the player
        // and 3 required it reads 3/3.
        ConsecutiveMatchText.Text = $"Playstreak {PlaystreakChallenge.ConsecutiveMatches + 1}/{streak}";
        // The event tells of later changes; what the server has told before this menu existed is
        // picked up by the two calls below.
        if (client.Exists()) client.OnServerInfoUpdated += OnServerInfoUpdated;
        UpdateLobbyId();
        ShowWaiting();
    }

    protected override void OnRemoved()
    {
        if (client.Exists()) client.OnServerInfoUpdated -= OnServerInfoUpdated;
        base.OnRemoved();
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        BrakkaMenuManager.Instance.ShowPlayerProfileBar();
    }

    protected override void Tick()
    {
        base.Tick();
        if (HasFocus) Explain();
    }

    void OnServerInfoUpdated(ServerInfo server)
    {
        UpdateLobbyId();
        ShowWaiting();
    }

    void UpdateLobbyId()
    {
        LobbyIdBox.IsActive = IsPrivate;
        if (!IsPrivate) return;
        // IsPrivate has just proved that client and server info exist.
        LobbyIdText.Text = client!.ServerInfo!.Name;
        mustExplainId = Preferences.GetInt(IdExplainedKey) != 1;
    }

    void CopyLobbyId()
    {
        Clipboard.Text = LobbyIdText.Text;
        MessageBox.Show("Lobby ID copied to clipboard!", MessageBox.MessageBoxOptions.Ok);
    }

    // What everybody waits for

    protected override void OnCanMatchStartChanged(bool canMatchStart)
    {
        // The base class handles the change first, because ShowWaiting reads whether the start
        // button is active.
        base.OnCanMatchStartChanged(canMatchStart);
        ShowWaiting();
    }

    protected override void OnMatchStartingChanged(bool isStarting, float matchStartTime)
    {
        base.OnMatchStartingChanged(isStarting, matchStartTime);
        ShowWaiting();
    }

    /// <summary>The computer's drivers keep places warm, but don't take them.</summary>
    void ShowWaiting()
    {
        bool isStarting = State.OrNull() is { IsMatchStarting: true };
        // Rows without a living player don't count, nor do bots. With 3 people, 2 bots and 8
        // places this gives 3 of 8. Without a game state there are 0 places, which hides the
        // header below.
        int people = Rows.Count(row => row.Player.OrNull() is { IsBot: false }), places = State.OrNull()?.MaxPlayers ?? 0;
        CountdownBox.IsActive = isStarting;
        HeaderContent.IsActive = !IsPrivate && people < places;
        SearchingForPlayersText.Text = string.Format(SearchingForPlayersFormat, people, places);
        // The three displays exclude each other in part: no waiting text during the countdown, nor
        // for someone who has the start button in front of him.
        WaitingText.Object.IsActive = !isStarting && !StartButton.Object.IsActive;
    }

    protected override void ShowGameMode(GameMode? mode)
    {
        base.ShowGameMode(mode);
        // Without a mode, or with one of another kind, the picture is cleared rather than left
        // from the mode before.
        GameModeImage.Sprite = (mode as BrakkaGameMode).OrNull()?.Image;
    }

    // Players

    protected override void OnPlayerJoined(PlayerState player)
    {
        base.OnPlayerJoined(player);
        if (player is BrakkaPlayerState joined) joined.OnLevelChanged += _ => UpdatePlayerRows();
        // Concerns just the player of this device, and just if he is the host; guests don't decide
        // about the start.
        if (player.IsLocalPlayer && player.IsHost) mustExplainHost = Preferences.GetInt(HostExplainedKey) != 1;
        ShowWaiting();
    }

    protected override void OnPlayerLeft(PlayerState player)
    {
        base.OnPlayerLeft(player);
        ShowWaiting();
    }

    /// <summary>The best first.</summary>
    protected override void UpdatePlayerRows()
    {
        // Each row in turn goes behind its siblings, so the order of this loop becomes the order
        // on screen: levels 5, 12 and 8 end up as 12, 8, 5. A player of another kind counts as
        // level 0.
        foreach (var row in Rows.OrderByDescending(row => (row.Player as BrakkaPlayerState).OrNull()?.Level ?? 0))
            if (row.Exists()) row.Transform.SiblingIndex = int.MaxValue;
    }

    // Explanations, each of them once

    void Explain()
    {
        // The host's explanation goes first. If both are due, the other waits until a later tick
        // finds the menu with focus again.
        if (mustExplainHost)
        {
            mustExplainHost = false;
            Explain("Lobby host", "You are the <color=orange>host</color>. This means you can decide when to start the game. "
                + "When you leave the game <color=orange>all players will be disconnected</color>.", HostExplainedKey);
        }
        else if (mustExplainId)
        {
            mustExplainId = false;
            var box = Explain("Lobby ID", "This is the <color=orange>lobby id</color>. Click on the box to copy the ID to your clipboard so you can "
                + "<color=orange>share it with friends</color>!", IdExplainedKey);
            // The pointer leads from the box to the copy button and lets it be pressed while the
            // box is open. That press closes the box first, which removes the pointers and stores
            // the key, and then copies as usual.
            TutorialManager.PointToObject(CopyLobbyIdButton.Get<Rect>()!, box.BoxRoot).MakeSelectable(CopyLobbyIdButton, () =>
            {
                if (box.HasFocus) box.Close();
                CopyLobbyIdButton.Press();
            });
        }
    }

    static MessageBox Explain(string title, string text, string key)
    {
        var box = MessageBox.Show(title, text, MessageBox.MessageBoxOptions.Ok)!;
        // Runs however the box is closed, so the explanation counts as seen when it goes, not when
        // it appears.
        box.OnClosed += _ =>
        {
            TutorialManager.DestroyPointers();
            Preferences.Set(key, 1);
            Preferences.Flush();
        };
        return box;
    }

    protected override void OnBackPressed()
    {
        base.OnBackPressed();
        StartButton.Interactable = false;
    }
}
