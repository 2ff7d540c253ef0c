/*
 * Runs one log-in at a time against a sign-in service and tells listeners how it ended. LogIn
 * raises IsLoggingIn and calls LogInInternal; the answer reaches SucceedLogIn or FailLogIn, by
 * default through OnLoginCallback. These two lower the flag and raise the event through an
 * overridable method. A subclass that replaces LogInInternal must end in one of them, or
 * IsLoggingIn stays true and LogIn starts nothing more.
 */
namespace Halcyra.Commerce;

public enum LogInFailureType { None, NotProvided, Test, Canceled, NetworkError, Expired, Authentication }

/// <summary>Why nobody is signed in.</summary>
public sealed record LogInFailureReason(LogInFailureType FailureType, string? Message)
{
    /// <summary>
    /// A cancelled log-in without a message reads "[Canceled] &lt;no message&gt;".
    /// </summary>
    public override string ToString() => $"[{FailureType}] {Message ?? "<no message>"}";
}

/// <summary>A way to sign in. It is made from a template that the <see cref="SocialPlatformDatabase"/> lists.</summary>
[InitialisedAtStart]
public abstract class SocialPlatform : Component
{
    static readonly BoolConVar testLoginFailure = new("social_test_loginfailure", false, "Toggles social login failure testing.");

    /// <summary>
    /// Set by the first success and not cleared by a later failure, so LogIn announces a player who
    /// is signed in already only if no success came before.
    /// </summary>
    bool hasFiredLoginSucceededEvent;

    public event Action? OnLoginSucceeded;
    public event Action<LogInFailureReason>? OnLoginFailed;
    public event Action<string>? OnCloudPrivilegesError;

    /// <summary>The service behind it. Whoever knows another one sets it before the program starts.</summary>
    public static ISignInClient Client { get; set; } = AccountClient.Instance;

    public LogCategory LogCategory { get; private set; } = SocialManager.Lc;
    public bool IsLoggingIn { get; private set; }
    public bool IsLoggedIn => IsLoggedInInternal();

    protected override void OnCreate() => LogCategory = GetLogCategory();

    protected virtual LogCategory GetLogCategory() => SocialManager.Lc;

    /// <summary>Permanent: it is stored.</summary>
    public abstract string GetId();

    public abstract bool IsPlatformSupported();

    /// <summary>The player needn't be asked: he signed in here before, even if the game has forgotten that.</summary>
    public virtual bool KnowsPlayer => false;

    /// <summary>Who is signed in can also log in to the cloud.</summary>
    public virtual bool HasCloudPrivileges() => IsLoggedIn;

    /// <summary>
    /// The answer comes back later with the same score and leaderboard. The id is null unless a
    /// subclass overrides GetLeaderboardId.
    /// </summary>
    public virtual void SubmitScore(int score, Leaderboard leaderboard) =>
        Client.ReportScore(score, GetLeaderboardId(leaderboard), wasSuccessful => OnScoreSubmitted(leaderboard, score, wasSuccessful));

    public virtual string? GetLeaderboardId(Leaderboard leaderboard) => null;
    public virtual void ShowLeaderboard(Leaderboard leaderboard) => Client.ShowLeaderboards();
    public virtual void ShowLeaderboards() => Client.ShowLeaderboards();
    public virtual void ShowAchievements() => Client.ShowAchievements();
    public virtual void UnlockAchievement(string id) { }
    public bool IsAchievementUnlocked(string id) => false;

    /// <summary>Who is signed in already is announced once.</summary>
    public void LogIn()
    {
        if (IsLoggedIn)
        {
            // The service may have signed the player in without LogIn. IsLoggingIn is false then,
            // so only force gets past the check in SucceedLogIn.
            if (!hasFiredLoginSucceededEvent) SucceedLogIn(force: true);
        }
        else if (!IsLoggingIn)
        {
            // Raised before the service is called: an answer that comes at once, like the test
            // failure below, would otherwise be refused as belonging to no log-in.
            IsLoggingIn = true;
            if (testLoginFailure) FailLogIn(new(LogInFailureType.Test, "Login failure test"));
            else LogInInternal();
        }
    }

    public void SucceedLogIn(bool force)
    {
        // A second answer to the same log-in ends here, since the first one has lowered the flag.
        if (!force && !IsLoggingIn)
        {
            HcDebug.LogWarning(LogCategory, "Tried to succeed a log-in but no log-in is currently active.");
            return;
        }
        hasFiredLoginSucceededEvent = true;
        IsLoggingIn = false;
        ActionExtensions.SafeInvoke(OnLoginSucceededInternal);
    }

    public void FailLogIn(LogInFailureReason reason)
    {
        if (!IsLoggingIn)
        {
            HcDebug.LogWarning(LogCategory, $"Tried to fail a log-in but no log-is active. Error message: {reason}");
            return;
        }
        // Lowered before listeners are called, so that one of them can call LogIn again at once.
        IsLoggingIn = false;
        HcDebug.LogWarning(LogCategory, $"Log-in failed: {reason}");
        ActionExtensions.SafeInvoke(OnLoginFailedInternal, reason);
    }

    protected virtual bool IsLoggedInInternal() => Client.IsAuthenticated;
    protected virtual void LogInInternal() => Client.Authenticate(OnLoginCallback);

    /// <summary>
    /// The service gives only a flag and a text, so each failure it reports becomes NotProvided,
    /// whatever its cause.
    /// </summary>
    protected virtual void OnLoginCallback(bool wasSuccessful, string errorMessage)
    {
        if (wasSuccessful) SucceedLogIn(force: false);
        else FailLogIn(new(LogInFailureType.NotProvided, errorMessage));
    }

    /// <summary>
    /// An override must call this one, or the listeners of OnLoginSucceeded hear nothing.
    /// </summary>
    protected virtual void OnLoginSucceededInternal()
    {
        HcDebug.Log(LogCategory, Verbosity.Detailed, "Successfully logged in.");
        OnLoginSucceeded?.Invoke();
    }

    protected virtual void OnLoginFailedInternal(LogInFailureReason reason) => OnLoginFailed?.Invoke(reason);
    protected virtual void OnCloudPrivilegesErrorInternal(string message) => OnCloudPrivilegesError?.Invoke(message);
    protected virtual void OnScoreSubmitted(Leaderboard leaderboard, int score, bool wasSuccessful) { }
}
