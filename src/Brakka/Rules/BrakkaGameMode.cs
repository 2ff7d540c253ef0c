using Brakka.Leagues;
using Halcyra.Sessions;
using Runtime.Networking;
using Runtime.Ui;

namespace Brakka.Rules;

/// <summary>How somebody who asks for a new start gets one.</summary>
public enum RespawnMethod
{
    /// <summary>With a new car.</summary>
    Respawn,

    /// <summary>The old car is put elsewhere.</summary>
    Reposition,
}

/// <summary>
/// The rules of a match: a mode is a class that derives from this one, and a template with its values. It runs on the host
/// only; everybody else sees the match's state.
/// </summary>
[InitialisedAtStart]
public abstract partial class BrakkaGameMode : GameMode
{
    /// <summary>Seconds between two looks at everybody's ping.</summary>
    const float PingUpdateInterval = 3;

    /// <summary>Well told apart, on dark plates and on maps.</summary>
    static readonly Color[] playerColors =
    [
        .. new[] { "F4523A", "4FA3F7", "74D14C", "FFC93F", "B870F2", "2FC7B5", "FF8F3A", "F27BC0", "E8ECEF", "B5CC3E", "8FD3F5", "C98F5A" }.Select(Color.Parse),
    ];

    /// <summary>What one does in it, for players who choose.</summary>
    public string Description = "";
    public Sprite? Image;

    /// <summary>Which keys do what, for whoever waits for it. None: those of a car.</summary>
    public SceneObject? ControlList;

    /// <summary>Seconds, where the match has no time limit of its own; 0 for a round without end.</summary>
    public float RoundDuration = 120;

    /// <summary>Whether a random mode may be this one.</summary>
    public bool IncludeInGameModeRotation = true;

    public AntiCheatThresholds AntiCheatThresholds = new();

    /// <summary>So many seconds after a hit the wreck still belongs to the one who dealt it.</summary>
    public float MaxRecentHitTime = 3;

    public RespawnMethod RespawnMethod;

    /// <summary>A wrecked car is replaced after some seconds.</summary>
    public bool AutoRespawnPlayers = true;
    public float RespawnTime = 5;

    /// <summary>Several make it a match of teams. A free-for-all has one.</summary>
    public Team[] TeamTemplates = [];

    readonly List<Team> teams = [];
    double lastPingUpdate = -PingUpdateInterval;

    public static new BrakkaGameMode? Instance => GameMode.Instance as BrakkaGameMode;

    /// <summary>A new player's state has got its colour.</summary>
    public event Action<BrakkaPlayerState>? OnConfigurePlayerState;

    public BrakkaGameState BrakkaGameState => (BrakkaGameState)GameState;
    public RoundManager RoundManager => BrakkaGameState.RoundManager;
    public BrakkaGameRules? GameRules { get; private set; }

    /// <summary>It is played for a league.</summary>
    public bool IsChampionshipMatch => GameRules?.Match is not null;

    public bool UsesTeams => TeamTemplates.Length > 1;
    public bool UseVictoryStage { get => BrakkaGameState.UseVictoryStage; set => BrakkaGameState.UseVictoryStage = value; }
    public IReadOnlyList<Team> Teams => teams;

    /// <summary>Asked of the template too: every peer judges by the same limits.</summary>
    public CheatDetector CreateCheatDetector() => new(AntiCheatThresholds);

    protected override void OnCreate()
    {
        base.OnCreate();
        (BrakkaGameState.RespawnTime, BrakkaGameState.UsesTeams) = (RespawnTime, UsesTeams);
        var settings = Server.Settings;
        GameRules = settings.GameRules as BrakkaGameRules;
        BotQuota = GameRules?.BotQuota ?? -1;
        BrakkaGameState.IsChampionshipMatch = IsChampionshipMatch;
        SetUpRounds(settings.IsPrivate);
        CreateTeams();
        if (IsChampionshipMatch) Object.Add<ChampionshipGameModeModule>();
        AreCheatsEnabled = HalcyraCore.IsDevelopmentBuild;
    }

    protected override void OnStart()
    {
        foreach (var team in teams) NetworkServer.Spawn(team.Object);
        base.OnStart();
    }

    protected override void Tick()
    {
        base.Tick();
        UpdatePings();
        if (!RoundManager.HasRoundStarted) UpdateStartRound();
    }

    protected override void RegisterMessageHandlers()
    {
        base.RegisterMessageHandlers();
        Server.RegisterMessageHandler(MatchMessage.ChangeTeam, OnPlayerRequestedTeamChange);
        Server.RegisterMessageHandler(MatchMessage.ChallengeCompleted, OnPlayerCompletedChallenge);
    }

    protected override void UnregisterMessageHandlers()
    {
        base.UnregisterMessageHandlers();
        Server.UnregisterMessageHandler(MatchMessage.ChangeTeam, OnPlayerRequestedTeamChange);
        Server.UnregisterMessageHandler(MatchMessage.ChallengeCompleted, OnPlayerCompletedChallenge);
    }

    void CreateTeams()
    {
        if (TeamTemplates.Length == 0) Log.Warning("No teams could be loaded.");
        foreach (var template in TeamTemplates)
        {
            var team = SceneObject.Instantiate(template, NetplayManager.Instance.NetworkRoot);
            team.Index = teams.Count;
            teams.Add(team);
        }
    }

    // Players

    protected override void ConfigurePlayerState(PlayerState player)
    {
        base.ConfigurePlayerState(player);
        if (player is not BrakkaPlayerState configured) return;
        uint index = player.NumId - 1;
        configured.Color = index < playerColors.Length ? playerColors[index] : new(Chance.Float(0.1f), Chance.Float(0.1f), Chance.Float(0.1f));
        OnConfigurePlayerState.InvokeEach(configured);
    }

    protected override void OnPlayerStateSpawned(PlayerState player)
    {
        base.OnPlayerStateSpawned(player);
        if (player.IsBot) AddAiToPlayer(player);
        if (player is BrakkaPlayerState spawned && !spawned.Team.Exists() && (RoundManager.IsRoundInProgress || teams.Count == 1)) AutoJoinTeam(spawned);
    }

    protected override void OnPlayerFinishedJoiningInternal(PlayerInfo player)
    {
        base.OnPlayerFinishedJoiningInternal(player);
        if (player.IsBot && RoundManager.IsRoundInProgress) OnPlayerRequestedSpawn(player);
    }

    void UpdatePings()
    {
        if (Clock.UnscaledTime - lastPingUpdate < PingUpdateInterval) return;
        lastPingUpdate = Clock.UnscaledTime;
        foreach (var client in ClientInfos)
            foreach (var player in client.Players)
                if (player.PlayerState is BrakkaPlayerState state) state.Ping = client.Connection.GetRttMs() / 2;
    }

    // Teams

    public virtual void ChangePlayerTeam(BrakkaPlayerState player, Team? newTeam, bool useTeamBalancing)
    {
        if (!newTeam.Exists() || newTeam == player.Team) return;
        if (useTeamBalancing && !BrakkaGameState.GetBestTeamsForJoining().Contains(newTeam)) return;
        var previous = player.Team;
        player.SetTeam(newTeam);
        OnPlayerChangedTeam(player, newTeam, previous);
    }

    protected virtual void AutoJoinTeam(BrakkaPlayerState player) =>
        ChangePlayerTeam(player, BrakkaGameState.GetBestTeamForJoining(), useTeamBalancing: true);

    protected virtual void OnPlayerChangedTeam(BrakkaPlayerState player, Team newTeam, Team? previousTeam)
    {
        if (newTeam.ColorizePlayers) player.Color = newTeam.Color;
    }

    void OnPlayerRequestedTeamChange(MessageReader message)
    {
        var request = message.Read<ChangeTeamMessage>();
        if (Server.GetClientInfo(message.Sender)?.GetPlayerInfoByControllerId(request.ControllerId)?.PlayerState is BrakkaPlayerState player)
            ChangePlayerTeam(player, BrakkaGameState.GetTeamByNumber(request.TeamNumber), useTeamBalancing: true);
    }
}
