using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>Says whether the next round may start.</summary>
public delegate bool RoundStartSafeguard();

/// <summary>
/// The round and its countdown. The server decides, the others follow; on every peer it raises the same events in the
/// same order.
/// </summary>
public sealed class RoundManager
{
    readonly BoolSyncVar hasTimeLimit = new("hasTimeLimit", true);
    readonly FloatSyncVar roundDuration = new("roundDuration", 120);
    readonly FloatSyncVar roundStartTime = new("roundStartTime", 0);
    readonly FloatSyncVar roundEndTime = new("roundEndTime", 0);
    readonly BoolSyncVar hasRoundStarted = new("hasRoundStarted", false) { IgnoreDirtyCheck = true };
    readonly BoolSyncVar hasRoundEnded = new("hasRoundEnded", false);
    readonly BoolSyncVar hasCountdown = new("hasCountdown", true);
    readonly FloatSyncVar countdownDuration = new("countdownDuration", 3.5f);
    readonly FloatSyncVar countdownEndTime = new("countdownEndTime", 0);
    readonly BoolSyncVar hasCountdownStarted = new("hasCountdownStarted", false) { IgnoreDirtyCheck = true };
    readonly BoolSyncVar hasCountdownEnded = new("hasCountdownEnded", false);

    readonly List<RoundStartSafeguard> roundStartSafeguards = [];
    bool isStartingRound, isEndingRound;

    /// <summary>On a client: what has arrived and isn't told yet. A variable's listener would still see old values of the others.</summary>
    bool isFollowing, isStartNew, isEndNew, isCountdownStartNew, isCountdownEndNew;

    public RoundManager()
    {
        hasRoundStarted.AddListener(value => isStartNew |= value);
        hasRoundEnded.AddListener(value => isEndNew |= value);
        hasCountdownStarted.AddListener(value => isCountdownStartNew |= value);
        hasCountdownEnded.AddListener(value => isCountdownEndNew |= value);
    }

    public event Action? OnRoundStarting, OnRoundStarted, OnRoundEnding, OnRoundEnded, OnCountdownStarted, OnCountdownEnded;

    /// <summary>Writes each step to the log.</summary>
    public bool EnableDebugging { get; set; }

    /// <summary>Whoever comes to see only the winners has earned nothing.</summary>
    public bool JoinedAfterRoundEnded { get; private set; }

    /// <summary>These four are for the mode, before the round. The time limit runs from the start of the countdown.</summary>
    public bool HasTimeLimit { get => hasTimeLimit; set => hasTimeLimit.Value = value; }
    public float RoundDuration { get => roundDuration; set => roundDuration.Value = value; }
    public bool HasCountdown { get => hasCountdown; set => hasCountdown.Value = value; }
    public float CountdownDuration { get => countdownDuration; set => countdownDuration.Value = value; }

    /// <summary>All times are on the clock that the peers share.</summary>
    public float RoundStartTime => roundStartTime;
    public float RoundEndTime => roundEndTime;
    public float CountdownEndTime => countdownEndTime;

    public bool HasRoundStarted => hasRoundStarted;
    public bool HasRoundEnded => hasRoundEnded;
    public bool HasCountdownStarted => hasCountdownStarted;
    public bool HasCountdownEnded => hasCountdownEnded;

    /// <summary>The countdown is a part of the round.</summary>
    public bool IsRoundInProgress => HasRoundStarted && !HasRoundEnded;

    public bool IsCountdownInProgress => HasCountdownStarted && !HasCountdownEnded;

    /// <summary>Everybody may drive: the round runs, and its countdown is over.</summary>
    public bool HasGo => IsRoundInProgress && !IsCountdownInProgress;

    static float Now => (float)NetplayManager.Time;

    public ISyncVar[] GetSyncVars() =>
    [
        hasTimeLimit, roundDuration, roundStartTime, roundEndTime, hasRoundStarted, hasRoundEnded,
        hasCountdown, countdownDuration, countdownEndTime, hasCountdownStarted, hasCountdownEnded,
    ];

    public void AddRoundStartSafeguard(RoundStartSafeguard safeguard) => roundStartSafeguards.Add(safeguard);

    /// <summary>For the server, from any state. Does nothing while a safeguard refuses.</summary>
    public void StartRound()
    {
        if (isStartingRound || !roundStartSafeguards.TrueForAll(mayStart => mayStart()))
        {
            Debug("Start round call blocked.");
            return;
        }
        isStartingRound = true;
        Debug("New round starting...");
        OnRoundStarting.InvokeEach();
        hasRoundEnded.Value = hasCountdownStarted.Value = hasCountdownEnded.Value = false;
        roundStartTime.Value = Now;
        roundEndTime.Value = HasTimeLimit ? Now + RoundDuration : -1;
        hasRoundStarted.Value = true;
        isStartingRound = false;
        Debug("Round started.");
        if (HasCountdown) StartCountdown();
        OnRoundStarted.InvokeEach();
    }

    /// <summary>For the server, and for a client whose server is gone.</summary>
    public void EndRound()
    {
        if (isEndingRound || HasRoundEnded)
        {
            Debug("End round call blocked.");
            return;
        }
        (isEndingRound, isFollowing) = (true, false);
        Debug("Round ending...");
        if (IsCountdownInProgress) EndCountdown();
        OnRoundEnding.InvokeEach();
        NetworkServer.SendChanges(); // The end makes the ranking final, and may not overtake the last points.
        hasRoundEnded.Value = true;
        isEndingRound = false;
        Debug("Round ended.");
        OnRoundEnded.InvokeEach();
    }

    /// <summary>For a mode that sets its time limit while the round runs.</summary>
    public void ResetRoundEndTime() => roundEndTime.Value = RoundStartTime + RoundDuration;

    /// <summary>Once a frame, on every peer.</summary>
    public void Update()
    {
        if (isFollowing) TellNews();
        if (!NetworkServer.IsActive || !IsRoundInProgress) return;
        if (IsCountdownInProgress && Now >= CountdownEndTime) EndCountdown();
        if (HasTimeLimit && Now >= RoundEndTime) EndRound();
    }

    /// <summary>A client hears of what has already happened when it comes.</summary>
    public void OnStartClient()
    {
        if (isFollowing || NetworkServer.IsActive) return;
        isFollowing = true;
        JoinedAfterRoundEnded = HasRoundEnded;
        isStartNew = HasRoundStarted && !HasRoundEnded;
        (isEndNew, isCountdownStartNew, isCountdownEndNew) = (HasRoundEnded, IsCountdownInProgress, false);
        TellNews();
    }

    void StartCountdown()
    {
        countdownEndTime.Value = Now + CountdownDuration;
        hasCountdownStarted.Value = true;
        Debug("Countdown started.");
        OnCountdownStarted.InvokeEach();
    }

    /// <summary>One that is cut short ended now.</summary>
    void EndCountdown()
    {
        countdownEndTime.Value = Math.Min(CountdownEndTime, Now);
        hasCountdownEnded.Value = true;
        Debug("Countdown ended.");
        OnCountdownEnded.InvokeEach();
    }

    void TellNews()
    {
        if (Take(ref isStartNew))
        {
            JoinedAfterRoundEnded = false; // This one he plays.
            OnRoundStarting.InvokeEach();
            OnRoundStarted.InvokeEach();
        }
        if (Take(ref isCountdownStartNew)) OnCountdownStarted.InvokeEach();
        if (Take(ref isCountdownEndNew)) OnCountdownEnded.InvokeEach();
        if (!Take(ref isEndNew)) return;
        OnRoundEnding.InvokeEach();
        OnRoundEnded.InvokeEach();
    }

    static bool Take(ref bool flag)
    {
        bool wasSet = flag;
        flag = false;
        return wasSet;
    }

    void Debug(string step)
    {
        if (EnableDebugging) Log.Info($"[ROUND] {step}");
    }
}
