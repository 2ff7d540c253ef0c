/*
 * Shares the match to come between the host's LobbyGameMode and the clients through three synced
 * values. The game mode writes the mode id and scene when it configures the state, and later the
 * start time, to begin or cancel the countdown. Listeners set in OnCreate turn changes of these
 * values into events.
 */
using Halcyra.Menus;
using Halcyra.World;

namespace Halcyra.Sessions;

/// <summary>What everybody in a lobby knows of the match to come. It opens the lobby's menu.</summary>
public class LobbyGameState : GameState
{
    readonly FloatSyncVar matchStartTime = new("Match start time", -1);
    readonly StringSyncVar gameModeId = new("Game mode ID"), sceneName = new("Scene name");

    public static new LobbyGameState? Instance => GameState.Instance as LobbyGameState;

    /// <summary>
    /// Null until OnStartClient has run, and afterwards too if ActivateLobbyMenu gives none.
    /// </summary>
    public LobbyMenu? LobbyMenu { get; private set; }

    /// <summary>On the clock of the game; below 0 while no countdown runs.</summary>
    public float MatchStartTime { get => matchStartTime; set => matchStartTime.Value = value; }
    /// <summary>
    /// 0 counts as running, so the mark for no countdown must be negative: the value begins at -1,
    /// and StopMatchCountdown writes -1 again.
    /// </summary>
    public bool IsMatchStarting => MatchStartTime >= 0;

    public string GameModeId { get => gameModeId; set => gameModeId.Value = value; }
    public string SceneName { get => sceneName; set => sceneName.Value = value; }
    public GameMode? GameMode => GameTypeManager.GetGameMode(GameModeId);
    public SceneInfo? SceneInfo => SceneManager.Instance.GetSceneInfo(SceneName);

    public event Action<GameMode?>? OnGameModeChanged;
    public event Action<SceneInfo?>? OnSceneChanged;

    /// <summary>Whether a countdown runs now, and when it ends.</summary>
    public event Action<bool, float>? OnMatchStartingChanged;

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterSyncVars(matchStartTime, gameModeId, sceneName);
        // A start time of 12.5 reaches listeners as (true, 12.5), a cancelled countdown as (false,
        // -1).
        matchStartTime.AddListener(time => OnMatchStartingChanged.InvokeEach(time >= 0, time));
        gameModeId.AddListener(OnGameModeIdChanged);
        sceneName.AddListener(OnSceneNameChanged);
    }

    protected override void OnStartClient()
    {
        base.OnStartClient();
        LobbyMenu = ActivateLobbyMenu();
    }

    protected virtual LobbyMenu? ActivateLobbyMenu() => MenuManager.ActivateMenu<LobbyMenu>();

    void OnGameModeIdChanged(string id)
    {
        // An unknown id is only logged. The event still goes out, so its listeners must cope with
        // null.
        if (!GameMode.Exists()) Log.Warning($"Server switched to unknown game mode with ID \"{id}\".", this);
        OnGameModeChanged.InvokeEach(GameMode);
    }

    void OnSceneNameChanged(string scene)
    {
        if (!SceneInfo.Exists()) Log.Warning($"Server switched to unknown scene \"{scene}\".", this);
        OnSceneChanged.InvokeEach(SceneInfo);
    }
}
