/*
 * Logs the player in to the cloud by the means that his social platform offers. AutoLogIn runs
 * once he has signed in there, and leads to LogIn, which picks the client's call and wraps it in a
 * LogInCommand for the processor. The outcome comes back to one of two handlers, which set the
 * login state before they tell the listeners; success also asks for a sync of the profile.
 */
namespace Halcyra.Commerce;

/// <summary>Who has signed in is logged in to the cloud as well.</summary>
public partial class PlayFabManager
{
    void AutoLogIn()
    {
        if (!IsOnline) HcDebug.Log(Lc, "Skipping auto log-in (offline mode).");
        else if (!SocialManager.Platform.Exists()) HcDebug.Log(Lc, "Skipping auto log-in (no social platform).");
        else if (SocialManager.Platform is PlayGameServicesPlatform && PlayGameServicesPlatform.ServerAuthCode == "")
        {
            HcDebug.LogWarning(Lc, "Skipping log-in (GPGS auth code empty).");
            // Going offline loads this machine's profile, at once or when the asset bundles are
            // there, so the game gets one without a login.
            SetOnlineAvailability(false);
        }
        else LogIn();
    }

    /// <summary>As the one who has signed in. The account is made when there is none.</summary>
    public void LogIn()
    {
        if (IsLoggedIn || IsLoggingIn) return;
        // Set before anything is tried, so that the guard above turns away a second call; both
        // outcome handlers clear it.
        IsLoggingIn = true;
        if (testLoginFailure || !IsOnline)
        {
            OnLoginFailedInternal(new(testLoginFailure ? "Login failure test" : "Offline mode"));
            return;
        }
        HcDebug.Log(Lc, Verbosity.Detailed, "Logging into PlayFab...");
        switch (SocialManager.Platform.OrNull())
        {
            case TestingPlatform:
                LogIn((succeeded, failed) => Client.LogInWithCustomId(TitleId, TestingAccountId, succeeded, failed));
                break;
            // The code is read once and captured, so the one that was checked is the one that is
            // sent. An empty code falls to the next case.
            case PlayGameServicesPlatform when PlayGameServicesPlatform.ServerAuthCode is { Length: > 0 } code:
                HcDebug.Log(Lc, Verbosity.Detailed, "Using the Play Games server auth code.");
                LogIn((succeeded, failed) => Client.LogInWithGoogleAccount(TitleId, code, succeeded, failed));
                break;
            case PlayGameServicesPlatform:
                OnLoginFailedInternal(new("GPGS Auth code is empty."));
                break;
            case GameCenterPlatform:
                string playerId = SocialPlatform.Client.UserId;
                HcDebug.Log(Lc, Verbosity.Detailed, $"GameCenter player ID: {playerId}");
                LogIn((succeeded, failed) => Client.LogInWithGameCenter(TitleId, playerId, succeeded, failed));
                break;
            case var other:
                OnLoginFailedInternal(new($"Can't login to PlayFab because social platform \"{other.OrNull()?.Name ?? "N/A"}\" is not supported"));
                break;
        }
    }

    void LogIn(Action<Action<CloudAccount>, Action<CloudError>> logIn)
    {
        var command = new LogInCommand(logIn);
        // Subscribed before the command is added, since the answer may come within that call, as
        // with Game Center. LastResult is set by the time OnSucceeded is raised.
        command.OnSucceeded += () => OnLoginSucceededInternal(command.LastResult!);
        command.OnFailed += OnLoginFailedInternal;
        commandProcessor.AddCommand(command);
    }

    void OnLoginSucceededInternal(CloudAccount account)
    {
        (IsLoggingIn, IsLoggedIn, PlayerId) = (false, true, account.PlayerId);
        HcDebug.Log(Lc, $"Logged into PlayFab. PlayFab ID: {PlayerId}");
        // Can only switch the flag on: a name update that already waits outlasts a login to an
        // existing account.
        isNameUpdatePending |= account.IsNewlyCreated;
        // Has to come before the sync: if the account has changed, it sets the agreed version back
        // to 0 and forgets the other player's fingerprints.
        CloudMemory.Enter(PlayerId);
        OnLoginSucceeded.InvokeEach();
        SyncProfile();
    }

    void OnLoginFailedInternal(CloudError error)
    {
        // Cleared before the listeners are told, so that one of them may call LogIn again.
        IsLoggingIn = IsLoggedIn = false;
        HcDebug.LogWarning(Lc, $"Failed to login: {error}");
        OnLoginFailed.InvokeEach(error);
        AnalyticsManager.TrackEvent("playfab.login.failed", Describe(error));
    }
}
