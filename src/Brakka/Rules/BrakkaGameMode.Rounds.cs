using Halcyra.Sessions;

namespace Brakka.Rules;

public abstract partial class BrakkaGameMode
{
    static readonly ConCommand roundStart = new("sv_round_start", () => Instance.OrNull()?.RoundManager.StartRound(), "Starts a new round.", ConFlags.Cheat);
    static readonly ConCommand roundEnd = new("sv_round_end", () =>
    {
        if (Instance.OrNull()?.RoundManager is { IsRoundInProgress: true } rounds) rounds.EndRound();
    }, "Ends the current round.", ConFlags.Cheat);

    /// <summary>Seconds: the longest wait for players, the look at the winner, and the break before the next match.</summary>
    static readonly FloatConVar preparationTime = new("bk_preparationtime", 15);
    static readonly FloatConVar winnerFocusDuration = new("sv_winnerfocusduration", 3, "Determines how long we'll focus our camera on the winning player.");
    static readonly FloatConVar nextMatchDelay = new("sv_nextmatchdelay", 60);

    // Configs may set these three, and nothing reads them: the rules of a match and its stage have their own times.
    static readonly FloatConVar timeLimit = new("sv_timelimit", 120, "The round time limit.");
    static readonly FloatConVar victorySettleDuration = new("sv_victorystage_settleduration", 3);
    static readonly FloatConVar victoryShowDuration = new("bk_victoryshowduration", 4, "How long the victory stage should be shown");

    /// <summary>When the wait for players began; below 0 while there are too few.</summary>
    double waitingForPlayersStartTime = -1;

    /// <summary>A game for friends goes on and on; a public one is over after its round.</summary>
    public bool AllowPlayingAlone { get; set; }
    public bool AutoStartNextMatch { get; set; }
    public bool EndSessionOnRoundEnd { get; set; }

    void SetUpRounds(bool isPrivate)
    {
        AllowPlayingAlone = AutoStartNextMatch = isPrivate;
        EndSessionOnRoundEnd = !isPrivate;
        RoundManager.RoundDuration = GameRules is { TimeLimit: > 0 } rules ? rules.TimeLimit : RoundDuration;
        RoundManager.HasTimeLimit = RoundManager.RoundDuration > 0;
        RoundManager.OnRoundStarting += OnRoundStartingInternal;
        RoundManager.OnRoundStarted += OnRoundStartedInternal;
        RoundManager.OnRoundEnding += OnRoundEndingInternal;
        RoundManager.OnRoundEnded += OnRoundEndedInternal;
    }

    /// <summary>The first round begins when everybody is ready, or after a while. Later ones are asked for.</summary>
    protected virtual void UpdateStartRound()
    {
        if (!HasEnoughPlayers())
        {
            waitingForPlayersStartTime = -1;
            return;
        }
        if (waitingForPlayersStartTime < 0) waitingForPlayersStartTime = Clock.UnscaledTime;
        if (Clock.UnscaledTime - waitingForPlayersStartTime > preparationTime.Value) Log.Info("Forcibly starting round (max team picking time expired)");
        else if (!AreAllReady()) return;
        foreach (var player in Players)
            if (UsesTeams && player is BrakkaPlayerState undecided && !undecided.Team.Exists()) AutoJoinTeam(undecided);
        waitingForPlayersStartTime = -1;
        RoundManager.StartRound();
    }

    protected virtual bool IsPlayerReady(BrakkaPlayerState player) => player.HasFinishedJoining && (!UsesTeams || player.Team.Exists());

    /// <summary>What the last round left behind may not disturb this one: respawns, the end of the server, the next match.</summary>
    protected virtual void OnRoundStartingInternal()
    {
        StopAllRoutines();
        ClearLeftCars();
        SwitchDriversOn();
        BrakkaGameState.NextMatchTime = 0;
        countedChallenges.Clear();
        foreach (var player in Players)
            if (player is BrakkaPlayerState scored) ResetPlayerScore(scored);
    }

    protected virtual void OnRoundStartedInternal()
    {
        RespawnPlayers();
        BrakkaGameState.IsInputEnabled = true;
    }

    protected virtual void OnRoundEndingInternal() => BrakkaGameState.CacheWinners();

    protected virtual void OnRoundEndedInternal() => StartRoutine(FinishMatch());

    protected virtual void StartNextMatch(float delay)
    {
        if (IsChampionshipMatch || Server.IsLanGame && HumanPlayers.Count == 1) return; // who plays alone says when
        StartRoutine(WaitForNextMatch(delay));
    }

    bool HasEnoughPlayers() =>
        Players.Count >= (AllowPlayingAlone ? 1 : 2) && (HumanPlayers.Count > 0 || HalcyraCore.IsHeadlessModeEnabled);

    bool AreAllReady()
    {
        foreach (var client in ClientInfos)
        {
            if (client.IsBot) continue;
            if (!client.IsReady) return false;
            foreach (var player in client.Players)
                if (player.PlayerState.OrNull() is not BrakkaPlayerState state || !IsPlayerReady(state)) return false;
        }
        return true;
    }

    IEnumerator<Wait> FinishMatch()
    {
        yield return Wait.Seconds(winnerFocusDuration.Value);
        if (EndSessionOnRoundEnd) Server.Stop(DisconnectReason.None);
        else if (AutoStartNextMatch) StartNextMatch(nextMatchDelay.Value);
    }

    IEnumerator<Wait> WaitForNextMatch(float delay)
    {
        BrakkaGameState.NextMatchTime = (float)NetplayManager.Time + delay;
        yield return Wait.Seconds(delay);
        StartNextMatch();
    }

    /// <summary>Everybody moves on to the next level. Whoever is left alone waits for others in the lobby.</summary>
    public void StartNextMatch()
    {
        if (Server.Settings.IsPrivate && Players.Count <= 1) BrakkaLobbyGameMode.ReturnFromGameplay(Server, GetNextSettings());
        else Server.ChangeSettings(GetNextSettings());
    }

    /// <summary>The same match, or the next level of the rotation.</summary>
    public virtual ServerSettings GetNextSettings() => GetNextSettings(Server.Settings);

    protected ServerSettings GetNextSettings(ServerSettings next)
    {
        if (next.GameRules is BrakkaGameRules rules && rules.AdvanceLevelRotation(next.GameMode, out var level, out var mode))
            (next.Scene, next.GameMode) = (level.FileName, mode);
        return next;
    }
}
