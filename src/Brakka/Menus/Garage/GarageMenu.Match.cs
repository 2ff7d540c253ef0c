using Brakka.Garage;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The garage between two matches, and while others wait in a lobby.</summary>
public partial class GarageMenu
{
    /// <summary>Lets the scene settle before the next one is loaded.</summary>
    const float StartDelay = 0.25f;

    public HcButton MainMenuButton = null!, NextMatchButton = null!;
    public Label? LobbyStatusText;

    int prevSecondsLeft = -1;

    /// <summary>Opened after a match: from here it goes on, or back.</summary>
    public bool IsPostMatchModeActive { get; set; }

    /// <summary>Among friends the host's clock says when it goes on.</summary>
    static bool IsPublic => GameState.Client.OrNull()?.ServerInfo is not { IsPrivate: true };

    void PrepareMatchButtons()
    {
        MainMenuButton.OnClick.Add(_ => Leave());
        NextMatchButton.OnClick.Add(_ => PlayNextMatch());
        if (LobbyStatusText.Exists()) LobbyStatusText.Object.IsActive = LobbyGameState.Instance.Exists();
    }

    void StartPostMatchMode()
    {
        if (!IsPostMatchModeActive) return;
        SupportsBackButton = UseBackToClose = false;
        PlayerProfileBar.Instance.OrNull()?.RefreshBackButton();
        if (BrakkaGameState.Instance.OrNull()?.ServerSettings is { IsValid: true } next) SceneManager.Instance.Foresee(SceneManager.Instance.GetSceneInfo(next.Scene));
    }

    /// <summary>There is one amber button at a time: who looks at another car of his first says which one he drives.</summary>
    void UpdateMatchButtons(bool showsAnotherCar)
    {
        MainMenuButton.Object.IsActive = IsPostMatchModeActive;
        NextMatchButton.Object.IsActive = IsPostMatchModeActive && IsPublic && !showsAnotherCar;
    }

    /// <summary>The next match may begin in the same scene, and needs the camera.</summary>
    void LeaveStage()
    {
        if (IsPostMatchModeActive) CarStage.Instance.OrNull()?.Leave();
    }

    /// <summary>Among friends there is no other button: Enter, pressed once more after the cards, may not lead out of their game.</summary>
    void Leave()
    {
        if (IsPublic) GoToMainMenu();
        else MessageBox.Show("Leave your friends?", Server.Instance.Exists()
            ? "You are the <color=orange>host</color>: without you <color=orange>all players will be disconnected</color>."
            : "The next match begins by itself. Without you, then.", MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += GoToMainMenu;
    }

    void GoToMainMenu()
    {
        MainMenuButton.Interactable = false;
        if (NetplayManager.IsConnected) NetplayManager.Disconnect();
        else SceneManager.Instance.LoadMainMenuScene();
    }

    void PlayNextMatch()
    {
        if (BrakkaGameState.Instance.OrNull() is not { } state) return;
        if (state.IsChampionshipMatch)
        {
            MenuManager.ActivateMenu<LeagueLandingMenu>();
            return;
        }
        if (state.HasHostLeft)
        {
            MessageBox.Show("The host has left", "Do you want to look for a match with strangers?", MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked +=
                () => MenuManager.ActivateMenu<OnlineMatchMenu>();
            return;
        }
        NextMatchButton.Interactable = MainMenuButton.Interactable = false; // A second Enter doesn't lead back.
        if (Server.Instance.Exists())
        {
            state.SendPlayerProfiles();
            state.RoundManager.StartRound();
        }
        else if (state.ServerSettings is { IsValid: true, IsUsingMatchmaking: false }) StartRoutine(PlayNextMatch(state));
        else MenuManager.ActivateMenu<OnlineMatchMenu>();
    }

    static IEnumerator<Wait> PlayNextMatch(BrakkaGameState state)
    {
        yield return Wait.Seconds(StartDelay);
        state.PlayNextMatch();
    }

    /// <summary>The lobby goes on meanwhile: its countdown changes once a second.</summary>
    void UpdateLobbyStatus()
    {
        if (!LobbyStatusText.Exists() || LobbyGameState.Instance.OrNull() is not { } lobby) return;
        if (!lobby.IsMatchStarting)
        {
            prevSecondsLeft = -1;
            LobbyStatusText.Text = NetworkServer.IsActive ? "Waiting to start match..." : "Waiting for host...";
            return;
        }
        int left = Math.Max((int)Math.Ceiling(lobby.MatchStartTime - NetplayManager.Time), 0);
        if (left == prevSecondsLeft) return;
        prevSecondsLeft = left;
        LobbyStatusText.Text = $"Match starts in <color=orange>{left / 60}:{left % 60:00}</color>...";
        Popping.Pulsate(LobbyStatusText.Object, 0.2f, 1.2f);
    }
}
