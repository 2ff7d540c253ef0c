using Brakka.Garage;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Menus;

/// <summary>The player's car, between two matches.</summary>
public sealed class GarageMenu : BrakkaMenu
{
    /// <summary>Lets the scene settle before the next one is loaded.</summary>
    const float StartDelay = 0.25f;

    public HcButton MainMenuButton = null!, NextMatchButton = null!;
    public HcButton? CustomizeButton;
    public CarSelector? CarSelector;
    public CarPriceBox? MultiPriceBox;

    /// <summary>With the new car slot.</summary>
    public Listeners OnCarPurchased = new();

    /// <summary>The one opened last.</summary>
    public static GarageMenu? Instance { get; private set; }

    /// <summary>Set right after opening.</summary>
    public GarageMode GarageMode { get; set; }

    /// <summary>Opened after a match: from here it goes on, or back.</summary>
    public bool IsPostMatchModeActive { get; set; }

    /// <summary>Among friends the host's clock says when it goes on.</summary>
    static bool IsPublic => GameState.Client.OrNull()?.ServerInfo is not { IsPrivate: true };

    public override void ShowSample() => IsPostMatchModeActive = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        SupportsBackButton = UseBackToClose = false;
        MainMenuButton.OnClick.Add(_ => Leave());
        NextMatchButton.OnClick.Add(_ => PlayNextMatch());
    }

    protected override void OnStart()
    {
        base.OnStart();
        MainMenuButton.Object.IsActive = IsPostMatchModeActive;
        NextMatchButton.Object.IsActive = IsPostMatchModeActive && IsPublic;
        if (IsPostMatchModeActive && BrakkaGameState.Instance.OrNull()?.ServerSettings is { IsValid: true } next)
            SceneManager.Instance.Foresee(SceneManager.Instance.GetSceneInfo(next.Scene));
    }

    /// <summary>Also when the search for another match was given up.</summary>
    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        NextMatchButton.Interactable = MainMenuButton.Interactable = true;
    }

    /// <summary>The next match may begin in the same scene, and needs the camera.</summary>
    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown && IsPostMatchModeActive) CarStage.Instance.OrNull()?.Leave();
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
}
