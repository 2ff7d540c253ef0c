using Halcyra.World;

namespace Halcyra.Sessions;

/// <summary>
/// Gathers players for a match. Who opens a lobby first puts the match's settings into <see cref="PendingServerSettings"/>,
/// and then starts a host whose settings name this mode.
/// </summary>
[InitialisedAtStart]
public class LobbyGameMode : GameMode
{
    static readonly FloatConVar countdown = new("sv_lobbycountdown", 5, "The duration of the lobby countdown.", ConFlags.ServerOnly);
    static readonly ConCommand startCountdown = new("lobby_startcountdown", ForceCountdown, "Forces the lobby to start the server.", ConFlags.Cheat);
    static readonly ConCommand stopCountdown = new("lobby_stopcountdown", () => Instance.OrNull()?.StopMatchCountdown(), "Stops the match countdown.", ConFlags.Cheat);

    /// <summary>Seconds that strangers wait for those who haven't finished joining.</summary>
    const double Patience = 10;

    /// <summary>Since when the others could begin but for them, whoever has come and gone meanwhile.</summary>
    double? waitingSince;

    /// <summary>The match that the players wait for.</summary>
    public static ServerSettings PendingServerSettings { get; set; }

    public static new LobbyGameMode? Instance => GameMode.Instance as LobbyGameMode;

    /// <summary>Seconds from the start of the countdown to that of the match.</summary>
    public static float CountdownDuration { get => countdown.Value; set => countdown.Value = value; }

    public LobbyGameState LobbyGameState => (LobbyGameState)GameState;

    /// <summary>Enough players are ready, and nobody is waited for.</summary>
    public bool CanMatchStart { get; private set; }

    public bool HasMatchStarted { get; private set; }

    /// <summary>On the clock of the game; below 0 while no countdown runs.</summary>
    public float MatchStartTime { get => LobbyGameState.MatchStartTime; set => LobbyGameState.MatchStartTime = value; }
    public bool IsMatchStarting => LobbyGameState.IsMatchStarting;

    public event Action<bool>? OnCanMatchStartChanged;

    public void StartMatchCountdown() => StartMatchCountdown(CountdownDuration);

    public virtual void StartMatchCountdown(float duration) => MatchStartTime = (float)(NetplayManager.Time + duration);

    public void StopMatchCountdown() => MatchStartTime = -1;

    /// <summary>Whoever comes from now on is too late.</summary>
    public void StartMatch()
    {
        HasMatchStarted = true;
        Server.ReasonToRefuse = DisconnectReason.LobbyGameAlreadyStarted;
        Server.Settings = PendingServerSettings;
    }

    public int GetMinPlayers() => PendingServerSettings.GameMode.OrNull()?.MinPlayers ?? 1;
    public int GetMaxPlayers() => Server.MaxPlayers;

    public int GetTotalReadyPlayers(bool filterBots) =>
        PlayerInfos.Count(player => !(filterBots && player.IsBot) && player.PlayerState.OrNull() is { HasFinishedJoining: true });

    protected override void OnCreate()
    {
        base.OnCreate();
        Server.ReasonToRefuse = DisconnectReason.None;
    }

    protected override void ConfigureGameState()
    {
        base.ConfigureGameState();
        if (!PendingServerSettings.IsValid)
        {
            Log.Warning("No pending ServerSettings available for the LobbyGameMode.", this);
            return;
        }
        LobbyGameState.GameModeId = PendingServerSettings.GameModeId;
        LobbyGameState.SceneName = PendingServerSettings.Scene;
        LobbyGameState.MaxPlayers = PendingServerSettings.MaxPlayers;
    }

    protected override void Tick()
    {
        base.Tick();
        if (waitingSince is not null) EvaluateMatchStartPossible();
        if (!HasMatchStarted && IsMatchStarting && MatchStartTime <= NetplayManager.Time) StartMatch();
    }

    protected override void OnPlayerFinishedJoiningInternal(PlayerInfo player)
    {
        base.OnPlayerFinishedJoiningInternal(player);
        EvaluateMatchStartPossible();
    }

    protected override void OnPlayerLeft(PlayerInfo player)
    {
        base.OnPlayerLeft(player);
        EvaluateMatchStartPossible();
    }

    protected virtual void EvaluateMatchStartPossible()
    {
        int ready = GetTotalReadyPlayers(filterBots: false);
        bool areEnough = ready >= GetMinPlayers() && ready <= GetMaxPlayers();
        waitingSince = areEnough && ready < PlayerInfos.Count ? waitingSince ?? Clock.UnscaledTime : null;
        bool canStart = areEnough && (waitingSince is not { } since || !Server.Settings.IsPrivate && (IsMatchStarting || Clock.UnscaledTime - since >= Patience));
        if (canStart == CanMatchStart) return;
        CanMatchStart = canStart;
        OnCanMatchStartChangedInternal();
    }

    protected virtual void OnCanMatchStartChangedInternal()
    {
        if (!CanMatchStart && IsMatchStarting) StopMatchCountdown();
        OnCanMatchStartChanged.InvokeEach(CanMatchStart);
    }

    // Nobody drives here.
    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings settings) => null;
    protected override void OnPlayerRequestedSpawn(PlayerInfo player) { }
    protected override Pawn? CreatePlayerPawn(PlayerInfo player) => null;

    static void ForceCountdown()
    {
        if (Instance.Exists()) Instance.StartMatchCountdown();
        else Log.Warning("Not in a lobby or not the host of the lobby.");
    }
}
