using Brakka.Commerce;
using Brakka.Menus;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>
/// What every peer knows of a match: the round, the ranking, the teams, who may drive. The host's mode decides about it;
/// displays and everything else listen here.
/// </summary>
[InitialisedAtStart]
public abstract partial class BrakkaGameState : GameState
{
    const uint PlayerKilledCall = 0x2600BA4A;

    static readonly BoolConVar roundDebug = new("sv_round_debug", false, "Toggles round debugging.", onChanged: (_, isOn) =>
    {
        if (Instance.Exists()) Instance.RoundManager.EnableDebugging = isOn;
    });

    readonly FloatSyncVar respawnTime = new("Respawn time"), nextMatchTime = new("Next match time");
    readonly BoolSyncVar isInputEnabled = new("Is input enabled", true), usesTeams = new("Uses teams"), isChampionshipMatch = new("Is championship match");

    public static new BrakkaGameState? Instance => GameState.Instance as BrakkaGameState;

    public RoundManager RoundManager { get; } = new();

    /// <summary>Judges by the limits of the mode.</summary>
    public CheatDetector CheatDetector { get; private set; } = null!;

    /// <summary>After the last look at the winner everybody sees the podium. For the host to say.</summary>
    public bool UseVictoryStage { get; set; } = true;

    /// <summary>What a player did and earned counts from the start of each round. Off, the mode says when it counts anew.</summary>
    public bool ResetOnRoundChange { get; protected set; } = true;

    /// <summary>What to do to win, in a few words.</summary>
    public virtual string Objective => "";

    /// <summary>These four are for the host to set. Times are in seconds, those of a moment on the clock of the match.</summary>
    public float RespawnTime { get => respawnTime; set => respawnTime.Value = value; }
    public bool UsesTeams { get => usesTeams; set => usesTeams.Value = value; }

    /// <summary>It is played for a league: who is in which team stands there.</summary>
    public bool IsChampionshipMatch { get => isChampionshipMatch; set => isChampionshipMatch.Value = value; }

    /// <summary>0 while none is planned.</summary>
    public float NextMatchTime { get => nextMatchTime; set => nextMatchTime.Value = value; }

    /// <summary>Off, nobody drives. A countdown and the end of a round lock the cars too, whatever this says.</summary>
    public bool IsInputEnabled { get => isInputEnabled; set => isInputEnabled.Value = value; }

    /// <summary>A wreck: the player, who gets the credit if anybody, and how it came.</summary>
    public event Action<BrakkaPlayerState, BrakkaPlayerState?, DeathFlags>? OnPlayerKilledEvent;

    public new BrakkaPlayerState? GetPlayerState(uint numId) => base.GetPlayerState(numId) as BrakkaPlayerState;

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterSyncVars(respawnTime, isInputEnabled, usesTeams, nextMatchTime, Winners, isChampionshipMatch);
        RegisterSyncVars(RoundManager.GetSyncVars());
        CheatDetector = (GameModeTemplate as BrakkaGameMode).OrNull()?.CreateCheatDetector() ?? new(new());
        RoundManager.EnableDebugging = roundDebug;
        RoundManager.OnRoundStarting += LeaveLastRound;
        RoundManager.OnRoundStarted += OnRoundStartedInternal;
        RoundManager.OnRoundEnded += OnRoundEndedInternal;
        RoundManager.OnCountdownStarted += UpdateInputLock;
        RoundManager.OnCountdownStarted += () => StartRoutine(TidyMemory());
        RoundManager.OnCountdownEnded += UpdateInputLock;
        isInputEnabled.AddListener(_ => UpdateInputLock());
        StatsManager = new(this);
        StatsManager.OnChallengeCompleted += OnChallengeCompleted;
        BrakkaPlayerProfileManager.OnPlayerLeveledUp += OnLocalPlayerLeveledUp;
    }

    protected override void OnStartClient()
    {
        base.OnStartClient();
        if (MenuManager.ActivateMenu<ConnectionStatusMenu>().OrNull() is { } waiting)
        {
            waiting.ShowMessage("Waiting for players...");
            if ((GameModeTemplate as BrakkaGameMode).OrNull()?.ControlList.OrNull() is { } controls) waiting.ShowControls(controls);
        }
        RoundManager.OnStartClient();
        CacheAds();
    }

    /// <summary>By the end of the match an ad is ready for whoever wants more for it.</summary>
    void CacheAds() => BrakkaAdManager.Instance.OrNull()?.PrepareForMatch(Scenes.Active.Name, GameModeTemplate.OrNull()?.Name ?? "");

    protected override void Tick()
    {
        base.Tick();
        RoundManager.Update();
        UpdateAutoDisconnect();
    }

    protected virtual void OnRoundStartedInternal()
    {
        PropManager.Instance.OrNull()?.ResetProps();
        foreach (var player in rankings) player.ScoreAtWhistle = null;
        UpdateRankings();
        UpdateInputLock();
        BrakkaHudPart.OrNull()?.ShowObjectiveNotification(Objective);
    }

    /// <summary>All cars have come, and nobody drives yet: what is done now won't hold up a frame in the middle of the round.</summary>
    static IEnumerator<Wait> TidyMemory()
    {
        yield return Wait.Frame;
        GC.Collect(0);
    }

    protected virtual void OnRoundEndedInternal()
    {
        UpdateInputLock();
        Log.Info($"Round ended. Winners: {string.Join(", ", Winners.Select((winner, place) => $"{place + 1}. {winner.Name} {winner.Score}"))}");
        if (Client.Exists() || LocalPlayerState.Exists()) StartPostRoundFlow(); // Also for whoever has lost his host.
    }

    protected override void OnPlayerStateAdded(PlayerState player)
    {
        base.OnPlayerStateAdded(player);
        if (player is not BrakkaPlayerState added) return;
        added.OnScoreChanged += OnPlayerScoreChanged;
        added.OnKillsChanged += OnPlayerKillsChanged;
        added.OnDeathsChanged += OnPlayerDeathsChanged;
        added.OnTeamChanged += OnPlayerChangedTeamInternal;
        AddRanking(added);
        UpdateInputLock();
    }

    protected override void OnPlayerStateRemoved(PlayerState player)
    {
        if (player is BrakkaPlayerState { Team: var team } leaving) team.OrNull()?.RemovePlayer(leaving); // First: whoever hears of it looks at the teams.
        base.OnPlayerStateRemoved(player);
        if (player is not BrakkaPlayerState removed) return;
        removed.OnScoreChanged -= OnPlayerScoreChanged;
        removed.OnKillsChanged -= OnPlayerKillsChanged;
        removed.OnDeathsChanged -= OnPlayerDeathsChanged;
        removed.OnTeamChanged -= OnPlayerChangedTeamInternal;
        RemoveRanking(removed);
    }

    /// <summary>Every peer knows how strong a bot's car is.</summary>
    protected override void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        var driver = (player.Controller as BrakkaPlayerController).OrNull()?.AiPlayer.OrNull() ?? (GameModeTemplate as BrakkaGameMode).OrNull()?.AiPlayerTemplate;
        if (player.IsBot && newPawn is BrakkaCar car) driver.OrNull()?.Fit(car);
        base.OnPlayerPawnChanged(player, newPawn, oldPawn);
    }

    /// <summary>One rule for all that changes it, in whatever order it comes: nobody moves before GO.</summary>
    void UpdateInputLock()
    {
        bool mayDrive = IsInputEnabled && !RoundManager.IsCountdownInProgress && !RoundManager.HasRoundEnded;
        foreach (var player in Players)
        {
            if (player.Controller.OrNull() is not { } controller) continue;
            controller.IsInputEnabled = mayDrive;
            if (!mayDrive) controller.ResetInput();
        }
    }

    // Wrecks

    /// <summary>For the host: tells everybody, itself included. A dedicated server has no client that would hear it.</summary>
    public void AnnounceWreck(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        var call = NetworkServer.StartCall(NetworkObject, PlayerKilledCall);
        call.WritePacked(receiver.NumId);
        call.WritePacked(instigator.OrNull()?.NumId ?? 0);
        call.WritePacked((uint)flags);
        NetworkServer.SendCall();
        if (!NetworkClient.IsActive) OnPlayerKilled(receiver, instigator, flags);
    }

    protected override bool OnRemoteCall(uint call, MessageReader arguments)
    {
        if (call != PlayerKilledCall) return base.OnRemoteCall(call, arguments);
        var (receiver, instigator) = (GetPlayerState(arguments.ReadPackedUInt32()), GetPlayerState(arguments.ReadPackedUInt32()));
        if (receiver.Exists()) OnPlayerKilled(receiver, instigator, (DeathFlags)arguments.ReadPackedUInt32());
        return true;
    }

    protected virtual void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        Log.Info(instigator.Exists() ? $"{instigator.Name} wrecked {receiver.Name}." : $"{receiver.Name} is wrecked.");
        if (instigator.Exists() && instigator == LocalPlayerState) AnalyticsManager.TrackEvent("player.stats.kills");
        ShowPlayerDeathNotification(receiver, instigator, flags);
        OnPlayerKilledEvent.InvokeEach(receiver, instigator, flags);
        if (receiver == LocalPlayerState) OnLocalPlayerKilled(instigator, flags);
    }

    /// <summary>The player learns of his own wreck by large words, and of others' by a line.</summary>
    protected virtual void ShowPlayerDeathNotification(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        if (receiver != LocalPlayerState) BrakkaHudPart.OrNull()?.ShowWreckedNotification(receiver, instigator);
        else if (RoundManager.HasRoundEnded || IsOnBreak) return;
        else if (flags.HasFlag(DeathFlags.ContactTimer)) ShowMenu<NotificationMenu>().OrNull()?.ShowContactTimerExpiredNotification();
        else ShowMenu<NotificationMenu>().OrNull()?.ShowWreckedNotification();
    }
}
