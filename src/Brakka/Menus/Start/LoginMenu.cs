/*
 * Leads a player without a profile through signing in to a platform, then to PlayFab, then through
 * the save sync, and offers the local profile as a way out. The managers do the work and report by
 * events; the handlers here only open and close the loading menu, the account menu and message
 * boxes. Since sign-in may have started earlier, UpdateState first catches up with whatever has
 * already happened. Both a synced and a local profile end in OnProfileLoaded, which closes the
 * menu.
 */
using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>A button that signs in, and how.</summary>
public sealed class LoginOption
{
    public HcButton LoginButton = null!;
    /// <summary>
    /// May be missing or unsupported on this machine; the button is then hidden.
    /// </summary>
    public SocialPlatform? Platform;
}

/// <summary>
/// The step before the game for who plays with a service: he signs in, and his profile comes from the cloud, or he goes on
/// with that of this machine. It closes by itself once there is a profile, wherever that came from.
/// </summary>
public sealed class LoginMenu : Menu
{
    const float LastLook = 0.1f;
    const string Retry = "Would you like to retry (<color=lime>recommended</color>) or continue?";

    public LoginOption[] LoginOptions = [];
    public HcButton SkipButton = null!;

    LoadingProfileMenu? loadingProfileMenu;
    /// <summary>
    /// Set once and not reset: the skip button, the loading menu and the error boxes can all ask
    /// for the local profile, but it is loaded a single time.
    /// </summary>
    bool hasSkippedPlatformLoading;

    public static bool ShouldShow => PlayerProfile.Main is null && PlayFabManager.IsOnline;

    protected override void OnCreate()
    {
        // Back is accepted but doesn't close the menu; OnBackPressed asks about quitting instead.
        base.OnCreate();
        (SupportsBackButton, UseBackToClose) = (true, false);
        SocialManager.OnPlatformLoadFailed += OnPlatformLoadFailed;
        SocialManager.OnPlayerLoginFailed += OnLoginFailed;
        SocialManager.OnCloudPrivilegesError += OnCloudPrivilegesError;
        AccountClient.Instance.OnCodeNeeded += ShowAccountMenu;
        PlayFabManager.OnLoginFailed += OnPlayFabLoginFailed;
        PlayFabManager.OnSaveSyncFailed += OnSaveSyncFailed;
        PlayerProfileManager.OnProfileLoaded += OnProfileLoaded;
        foreach (var option in LoginOptions)
        {
            option.LoginButton.Object.IsActive = option.Platform.Exists() && option.Platform.IsPlatformSupported();
            option.LoginButton.OnClick.Add(_ => LoadPlatform(option.Platform!));
        }
        // Skipping here is remembered for later starts only if the player has no preferred
        // platform. The other ways to continue skip just this once.
        SkipButton.OnClick.Add(_ => SkipPlatformLoading(skipFuturePlatformUsage: !SocialManager.HasPreferredPlatform));
    }

    /// <summary>
    /// Mirrors the subscriptions in OnCreate one for one. The managers outlive the menu, so a
    /// handler added there must be taken off here, or a removed menu would go on answering.
    /// </summary>
    protected override void OnRemoved()
    {
        SocialManager.OnPlatformLoadFailed -= OnPlatformLoadFailed;
        SocialManager.OnPlayerLoginFailed -= OnLoginFailed;
        SocialManager.OnCloudPrivilegesError -= OnCloudPrivilegesError;
        AccountClient.Instance.OnCodeNeeded -= ShowAccountMenu;
        PlayFabManager.OnLoginFailed -= OnPlayFabLoginFailed;
        PlayFabManager.OnSaveSyncFailed -= OnSaveSyncFailed;
        PlayerProfileManager.OnProfileLoaded -= OnProfileLoaded;
    }

    protected override void OnStart()
    {
        base.OnStart();
        UpdateState();
    }

    /// <summary>The sign-in began with the program: shows how far it is.</summary>
    void UpdateState()
    {
        var platform = SocialManager.Platform;
        // The && binds first: it closes if a profile has come or PlayFab is offline, or if there
        // is no platform because the player skipped it. With no platform and no skip, the next
        // branch leaves the buttons for him to choose from.
        if (!ShouldShow || !platform.Exists() && SocialManager.HasSkippedPlatformLoading) Close();
        else if (!platform.Exists()) return;
        else if (AccountClient.Instance.IsAsking) ShowAccountMenu();
        else if (platform.IsLoggingIn || PlayFabManager.IsLoggingIn) ShowLoadingMenu();
        else if (!platform.IsLoggedIn) OnLoginFailed(null);
        else if (!PlayFabManager.IsLoggedIn) OnPlayFabLoginFailed(new("Unknown"));
        else
        {
            // Signed in to both, yet still without a profile, so the sync has to bring it. If none
            // is pending or running, it failed before this menu listened, and the failure is
            // reported now.
            ShowLoadingMenu();
            var syncer = PlayFabManager.Instance.CloudSaveSyncer;
            if (!PlayFabManager.IsFirstSyncPending && !syncer.IsSyncing && !syncer.IsSyncPending) OnSaveSyncFailed(new(SyncErrorType.Unknown, "Unknown"));
        }
    }

    void LoadPlatform(SocialPlatform template)
    {
        ShowLoadingMenu();
        // Another service is unloaded first, so that the next check finds none and loads the
        // chosen one, which logs in by itself. If the same service is already there, only the
        // missing step is done: PlayFab when the platform is signed in, else the platform.
        if (SocialManager.Platform.OrNull() is { } other && other.GetId() != template.GetId()) SocialManager.Instance.UnloadPlatform();
        if (!SocialManager.Platform.Exists()) SocialManager.Instance.LoadPlatform(template, autoLogin: true);
        else if (SocialManager.Platform.IsLoggedIn) PlayFabManager.Instance.LogIn();
        else SocialManager.Platform.LogIn();
    }

    void SkipPlatformLoading(bool skipFuturePlatformUsage)
    {
        // A second call is ignored, even one with the other argument.
        if (hasSkippedPlatformLoading) return;
        hasSkippedPlatformLoading = true;
        if (skipFuturePlatformUsage) SocialManager.SkipPlatformUsage();
        PlayFabManager.Instance.LoadLocalProfile();
    }

    // What goes on meanwhile

    void ShowLoadingMenu()
    {
        // Keeps to one loading menu at a time, so that callers needn't know whether it is already
        // open, and its button gets only one handler.
        if (loadingProfileMenu.Exists()) return;
        loadingProfileMenu = MenuManager.ActivateMenu<LoadingProfileMenu>();
        if (loadingProfileMenu.Exists()) loadingProfileMenu.ContinueButton.OnClick.Add(_ => SkipPlatformLoading(skipFuturePlatformUsage: false));
    }

    void CloseLoadingMenu()
    {
        loadingProfileMenu.OrNull()?.Close();
        loadingProfileMenu = null;
    }

    void ShowAccountMenu()
    {
        // Opened first, so that the account menu lies above it and uncovers it when it closes.
        ShowLoadingMenu();
        MenuManager.ActivateMenu<AccountMenu>();
    }

    void OnProfileLoaded(PlayerProfile? profile) => View.OrNull()?.StartRoutine(CloseSoon());

    IEnumerator<Wait> CloseSoon()
    {
        yield return Wait.Seconds(LastLook);
        // The menu may have been removed during the wait of a tenth of a second.
        if (!this.Exists()) yield break;
        // The loading menu lies above this one and goes first.
        CloseLoadingMenu();
        Close();
    }

    // What went wrong

    MessageBox ShowMessageBox(string title, string message)
    {
        var box = MessageBox.Show(title, message, MessageBox.MessageBoxOptions.Ok)!;
        // However the box is answered, the loading menu goes with it and the login buttons are
        // free again.
        box.OnClosed += _ => CloseLoadingMenu();
        return box;
    }

    /// <summary>
    /// Replaces the box's own options with two buttons. A null act leaves the first button with
    /// nothing to do but close the box; the second always goes on with the local profile.
    /// </summary>
    void OfferToContinue(MessageBox box, string otherwise, Action? act)
    {
        box.SetOptions(MessageBox.MessageBoxOptions.None);
        box.AddButton(otherwise, act);
        box.AddButton("Continue", () => SkipPlatformLoading(skipFuturePlatformUsage: false));
    }

    void OnPlatformLoadFailed(string message) =>
        ShowMessageBox("Platform error", "Oops! Could not log in to the social dashboard.\nPlease try again.");

    /// <summary>Who went back himself needn't be told.</summary>
    void OnLoginFailed(LogInFailureReason? reason)
    {
        // A null reason, as UpdateState passes it, isn't a cancellation and so gets the message.
        if (reason?.FailureType == LogInFailureType.Canceled) CloseLoadingMenu();
        else OfferToContinue(ShowMessageBox("Login failed", "Oops! There was a problem logging in.\nPlease try again."), "OK", null);
    }

    void OnCloudPrivilegesError(string message) => OfferToContinue(
        ShowMessageBox("Restart required", "Oops! A restart is required to be able to log-in. Please start the game again after pressing OK."),
        "OK", () =>
        {
            Log.Info("Quitting game to re-initialize cloud privileges.");
            HalcyraCore.Quit();
        });

    /// <summary>
    /// Retry has no action of its own: closing the box brings back the login buttons, and
    /// LoadPlatform then logs in to PlayFab alone if the platform is still signed in.
    /// </summary>
    void OnPlayFabLoginFailed(CloudError error) =>
        OfferToContinue(ShowMessageBox("Login error", $"Oops! There was a problem logging into the game server. {Retry}"), "Retry", null);

    void OnSaveSyncFailed(SyncError error)
    {
        string reason = error.Type == SyncErrorType.UpdateRequired
            ? "Your garage was saved by a newer version of the game, and waits for you there. Update the game to play with it."
            : $"Oops! There was a problem synchronizing your save data. Please make sure you're connected to the internet. {Retry}";
        // Shown without ShowMessageBox on purpose of order: the loading menu stays open beneath,
        // as Retry starts the next sync at once.
        OfferToContinue(MessageBox.Show("Sync error", reason, MessageBox.MessageBoxOptions.None)!, "Retry", () => PlayFabManager.Instance.SyncProfile());
    }

    protected override void OnBackPressed()
    {
        base.OnBackPressed();
        MessageBox.Show("Confirmation", "Are you sure you want to quit?", MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += HalcyraCore.Quit;
    }
}
