/*
 * The steps of a log-in, each a state that decides what a request or an answer means at that
 * point. Logging in starts from the logged-out state and ends by callback, by monitor or by
 * timeout. Success without a needed pass leads through a refresh state, which asks for a new one a
 * limited number of times. Each state changes the machine first and tells the platform afterwards,
 * so listeners find the new state in place.
 */
namespace Halcyra.Commerce;

/// <summary>
/// Requests do nothing by default, so a state overrides only those it answers; a log-in request
/// during a pass refresh is dropped silently.
/// </summary>
abstract class PlayGamesState : State<PlayGameServicesPlatform, PlayGamesState>
{
    protected static ISignInClient Client => SocialPlatform.Client;

    public virtual void LogIn() { }
    public virtual void LogOut() { }

    protected static void Log(string message) => HcDebug.Log(PlayGameServicesPlatform.Lc, message);
    protected static void LogWarning(string message) => HcDebug.LogWarning(PlayGameServicesPlatform.Lc, message);
}

sealed class LoggedOutState : PlayGamesState
{
    public override void LogIn() => StateMachine.ChangeState(new LoggingInState());
}

sealed class LoggedInState : PlayGamesState
{
    public override void LogIn() => LogWarning("Can't log in because we're already logged in. Ignoring.");

    public override void LogOut()
    {
        Log("Logging out...");
        LogWarning("Can't log out because. Ignoring.");
    }
}

/// <summary>Waits for the service to say who the player is, and looks for itself now and then, in case the answer got lost.</summary>
sealed class LoggingInState : PlayGamesState
{
    /// <summary>
    /// Compared with the client's message as text, so it must match the client's wording exactly,
    /// or a cancelled log-in is taken for another failure.
    /// </summary>
    const string LogInCancelledMessage = "Authentication canceled";
    const double MonitorCheckInterval = 1, MaxMonitorDuration = 30;

    /// <summary>
    /// Starts at negative infinity so that the first update checks at once instead of waiting for
    /// the interval.
    /// </summary>
    double monitorStartTime, lastMonitorTime = double.NegativeInfinity;
    bool isActive, isPlayGamesInstalled;

    /// <summary>
    /// Flag, start time and installation status are set before authentication starts, because the
    /// client may answer within that call.
    /// </summary>
    public override void Enter()
    {
        isActive = true;
        monitorStartTime = Clock.Time;
        if (!Client.IsActive)
        {
            Log($"Activating Google Play Games. Requires auth code: {Owner.RequireAuthCode}");
            Client.Activate(Owner.EnableDebugging);
        }
        isPlayGamesInstalled = Client.IsAppAvailable;
        Client.Authenticate(OnLogInCallback);
    }

    public override void Update()
    {
        // Time spent in the service's window doesn't count: after 50 seconds there, the player
        // still has the full 30 before the log-in expires.
        if (Client.IsAsking) monitorStartTime = Clock.Time;
        if (Clock.Time - monitorStartTime > MaxMonitorDuration)
        {
            FailLogIn(new(LogInFailureType.Expired, "No log-in callback was fired and the log-in monitor expired."));
            return;
        }
        if (Clock.Time - lastMonitorTime < MonitorCheckInterval) return;
        lastMonitorTime = Clock.Time;
        if (PlayGameServicesPlatform.IsDebugging) Log($"Log-in monitor tick {Clock.Time:0.0}");
        // The client may know the player although its callback never came; then the log-in
        // succeeds from here.
        if (!Client.IsAuthenticated) return;
        LogWarning("Succeeding Play Games log-in via the log-in monitor.");
        SucceedLogIn();
    }

    public override void Exit() => isActive = false;

    public override void LogIn() => LogWarning("Can't log in because we're already logging in. Ignoring.");

    void OnLogInCallback(bool wasSuccessful, string errorMessage)
    {
        // An answer that comes after this state was left, for instance once the monitor has ended
        // it, must not change the state again.
        if (!isActive) return;
        if (PlayGameServicesPlatform.TestsLostAnswer)
            LogWarning("Received a log-in callback from Play Games. Callback failure testing is enabled so no further actions will be taken. "
                + $"Was log-in successful: {wasSuccessful}. Error message: {errorMessage}");
        else if (wasSuccessful) SucceedLogIn();
        else if (errorMessage == LogInCancelledMessage && WasJustInstalled())
        {
            Log("Play Games has been installed. Logging in...");
            // Tries again with the same callback, this time with the service installed.
            Client.Authenticate(OnLogInCallback);
        }
        else FailLogIn(new(errorMessage == LogInCancelledMessage ? LogInFailureType.Canceled : LogInFailureType.NotProvided, errorMessage));
    }

    /// <summary>The system had sent the player away to install what was missing.</summary>
    bool WasJustInstalled()
    {
        // Compares the last known status with the present one and stores the new one. Missing then
        // present gives true once; the next call sees present twice and gives false, so the retry
        // can't loop.
        bool wasInstalled = isPlayGamesInstalled;
        isPlayGamesInstalled = Client.IsAppAvailable;
        return !wasInstalled && isPlayGamesInstalled;
    }

    /// <summary>
    /// Reached from the callback or the monitor, whichever is first; leaving the state stops the
    /// other.
    /// </summary>
    void SucceedLogIn()
    {
        if (Owner.RequireAuthCode && !PlayGameServicesPlatform.HasValidAuthCode())
        {
            StateMachine.ChangeState(new RefreshAuthCodeState());
            return;
        }
        StateMachine.ChangeState(new LoggedInState());
        Owner.SucceedLogIn(force: false);
    }

    void FailLogIn(LogInFailureReason reason)
    {
        StateMachine.ChangeState(new LoggedOutState());
        Owner.FailLogIn(reason);
    }
}

/// <summary>The player is signed in, but the pass for the cloud is missing: asks for another one.</summary>
sealed class RefreshAuthCodeState : PlayGamesState
{
    /// <summary>
    /// An attempt begins at least one second after the last failure. If the first fails at 0.2
    /// seconds, the second starts at 1.2 or later, and its failure ends the refresh.
    /// </summary>
    const int MaxRefreshAttempts = 2;
    const double MaxRefreshDuration = 10, RefreshAttemptInterval = 1;

    /// <summary>
    /// Runs from construction and on real time, unlike the log-in monitor, which uses the other
    /// clock.
    /// </summary>
    readonly double startTime = Clock.RealTime;
    double lastFailedAttemptTime = double.NegativeInfinity;
    int refreshAttempts;
    /// <summary>
    /// One marks the end, so that late answers and further updates are ignored; the other keeps a
    /// second request from starting while one is open.
    /// </summary>
    bool hasStopped, isWaiting;

    public override void Enter() => LogWarning("Refreshing auth code...");

    public override void Update()
    {
        if (hasStopped) return;
        if (Clock.RealTime - startTime > MaxRefreshDuration) Fail("Exceeded max auth code refresh duration.");
        else if (!isWaiting && Clock.RealTime - lastFailedAttemptTime >= RefreshAttemptInterval) Refresh();
    }

    void Refresh()
    {
        LogWarning($"Refreshing auth code because it is empty (attempt {++refreshAttempts}/{MaxRefreshAttempts}).");
        if (!CloudRoad.IsReachable)
        {
            Fail("Can't refresh the Play Games auth code because the internet is not reachable.");
            return;
        }
        // Must be set before the request: an answer within the call clears it, and setting it
        // afterwards would block each further attempt.
        isWaiting = true;
        Client.RequestServerSideAccess(forceRefresh: true, OnCodeReceived);
    }

    void OnCodeReceived(string code)
    {
        isWaiting = false;
        // The time limit may have ended the refresh while the request was still open.
        if (hasStopped) return;
        if (PlayGameServicesPlatform.IsAuthCodeValid(code))
        {
            hasStopped = true;
            StateMachine.ChangeState(new LoggedInState());
            Owner.SucceedLogIn(force: false);
            return;
        }
        lastFailedAttemptTime = Clock.RealTime;
        LogWarning($"Auth code refresh attempt failed (attempt {refreshAttempts}/{MaxRefreshAttempts}).");
        if (refreshAttempts >= MaxRefreshAttempts) Fail("Exceeded max auth code refresh attempts.");
    }

    /// <summary>
    /// Without a pass the player stays logged in if the client still knows him, yet the log-in is
    /// reported as failed, followed by the cloud error.
    /// </summary>
    void Fail(string message)
    {
        hasStopped = true;
        StateMachine.ChangeState(Client.IsAuthenticated ? new LoggedInState() : new LoggedOutState());
        Owner.FailLogIn(new(LogInFailureType.Authentication, message));
        Owner.FailAuthCodeRefresh(message);
    }
}
