using Halcyra.Storage;
using Runtime.Networking;

namespace Halcyra.Commerce;

/// <summary>
/// Logs the player in to the cloud once he has signed in, and keeps his profile in step with its copy there. It also sees to
/// it that there is a profile: at once without a service, otherwise after the first sync. Without a service the game plays
/// on without it.
/// </summary>
// Behind the profile manager, whose last save of the run still has to go out.
[InitialisedAtStart]
[TickPlace(950)]
public partial class PlayFabManager : Manager<PlayFabManager>
{
    /// <summary>Seconds that the end of the program waits for the last upload.</summary>
    const double LongestFarewell = 2;

    internal static readonly LogCategory Lc = new("playfab", "PlayFab");

    static readonly FloatConVar minUploadInterval = new("playfab_profile_minautouploadinterval", 10, "The minimum time between player profile uploads.");
    static readonly BoolConVar testLoginFailure = new("playfab_test_loginfailure", false, "Tests a login failure.");
    static readonly BoolConVar testSyncFailure = new("playfab_test_syncfailure", false, "Tests a save data sync failure.");
    static readonly BoolConVar startOffline = new("playfab_start_offline", false, "Forces PlayFab to start in offline mode.");
    static readonly ConCommand sync = new("playfab_profile_sync", () => Instance.SyncProfile(), "Syncs the player's profile with PlayFab.");
    static readonly ConCommand download = new("playfab_profile_download", () => Instance.DownloadProfile(), "Downloads the latest profile from PlayFab.");
    static readonly ConCommand upload = new("playfab_profile_upload", () => Instance.UploadProfile(), "Uploads the player's profile to PlayFab.");
    static readonly ConCommand online = new("playfab_online", ChangeOnlineMode, "[opt]<enable>", "Displays / changes online mode.", ConFlags.Development);

    /// <summary>Where the service is, as HOST:PORT. The argument -cloud counts instead; without either there is none.</summary>
    public string Address = "";

    public string TitleId = "", TestingAccountId = "";

    /// <summary>Without a network, the very first start insists on a log-in all the same.</summary>
    public bool RequireLogInOnFirstStartUp;

    /// <summary>What was saved since the last upload, and when that began.</summary>
    static bool isUploadDue;
    static double lastProfileUpload = double.NegativeInfinity;

    bool isNameUpdatePending, hasPerformedInitialProfileReload;
    PlayFabCommandProcessor commandProcessor = null!;

    /// <summary>Speaks to the service. Whoever knows another one sets it before the program starts.</summary>
    public static ICloudClient Client { get; set; } = new CloudClient();

    public static bool IsLoggingIn { get; private set; }
    public static bool IsLoggedIn { get; private set; }
    public static bool IsOnline { get; private set; }

    /// <summary>It waits for asset bundles.</summary>
    public static bool IsFirstSyncPending { get; private set; }

    /// <summary>Says when another profile may take the place of the one that is played with. Nobody minds as long as there is none.</summary>
    public static Func<bool>? IsPlayerAtRest { get; set; }

    internal static bool MayReplaceProfile => !PlayerProfileManager.IsProfileLoaded || IsPlayerAtRest is null || IsPlayerAtRest();
    internal static bool TestsSyncFailure => testSyncFailure;

    /// <summary>Of the one who is logged in. It opens nothing.</summary>
    public string PlayerId { get; private set; } = "";

    public CloudSaveSyncer CloudSaveSyncer { get; private set; } = null!;

    public static event Action? OnLoginSucceeded;
    public static event Action<CloudError>? OnLoginFailed;
    public static event Action? OnSaveSyncSucceeded;
    public static event Action<SyncError>? OnSaveSyncFailed;
    public static event Action<uint, IReadOnlyDictionary<string, CloudRecord>>? OnUserDataReceived;
    public static event Action<bool>? OnOnlineAvailabilityChanged;

    /// <summary>The cloud has the profile as it was saved last: it was sent, or had nothing new.</summary>
    public static event Action? OnProfileSafe;

    /// <summary>Another profile took the place of the one that was played with: menus that show the old one are out of date.</summary>
    public static event Action? OnProfileReplaced;

    /// <summary>The player has played here and elsewhere: whoever can ask him answers. Without anybody there all stays as it is.</summary>
    public static event Action<ProfileQuestion>? OnQuestion;

    static bool WaitsForAssetBundles => AssetBundleManager.Instance.HasAssetBundles && !AssetBundleManager.Instance.HasLoadedAssetBundles;

    /// <summary>Lets the next save of the profile go to the cloud at once: for what a player would hate to lose.</summary>
    public static void ResetUploadLimiter() => lastProfileUpload = double.NegativeInfinity;

    protected override void AwakeManager()
    {
        if (CloudRoad.Address == "") CloudRoad.Address = App.Argument("-cloud") ?? Address;
        commandProcessor = new();
        PlayerProfileManager.Instance.AutoLoadMainProfile = false;
        SocialManager.OnPlayerLoginSucceeded += AutoLogIn;
        AssetBundleManager.OnAssetBundlesFinishedLoading += OnAssetBundlesFinishedLoading;
        PlayerProfileManager.OnPlayerNameChanged += OnPlayerNameChanged;
        PlayerProfileManager.OnProfileSaved += OnPlayerProfileSaved;
        BillingManager.OnPrePurchase += OnPrePurchaseProduct;
        IsOnline = StartsOnline();
    }

    protected override void OnRemoved()
    {
        SocialManager.OnPlayerLoginSucceeded -= AutoLogIn;
        AssetBundleManager.OnAssetBundlesFinishedLoading -= OnAssetBundlesFinishedLoading;
        PlayerProfileManager.OnPlayerNameChanged -= OnPlayerNameChanged;
        PlayerProfileManager.OnProfileSaved -= OnPlayerProfileSaved;
        BillingManager.OnPrePurchase -= OnPrePurchaseProduct;
        base.OnRemoved();
    }

    /// <summary>By now all managers are awake, and have added what belongs to a profile.</summary>
    protected override void StartManager()
    {
        CloudSaveSyncer = new(Client);
        CloudSaveSyncer.OnSyncSucceeded += () => OnSaveSyncSucceeded.InvokeEach();
        CloudSaveSyncer.OnSyncFailed += OnSaveSyncFailedInternal;
        CloudSaveSyncer.OnProfileDownloaded += OnProfileDownloadedInternal;
        CloudSaveSyncer.OnProfileUploaded += OnProfileUploadedInternal;
        CloudSaveSyncer.OnProfileUnchanged += OnProfileUnchangedInternal;
        SetOnlineAvailability(IsOnline);
    }

    /// <summary>A scene other than the first ones has no menu in which one could log in.</summary>
    bool StartsOnline() => CloudRoad.Address != "" && !startOffline && App.Argument("-scene") is null
        && (CloudRoad.IsReachable || !SocialManager.HasPreferredPlatform && RequireLogInOnFirstStartUp);

    void SetOnlineAvailability(bool isOnline)
    {
        IsOnline = isOnline;
        if (!isOnline)
        {
            if (CloudRoad.Address != "") HcDebug.Log(Lc, "Entered offline mode");
            if (WaitsForAssetBundles) HcDebug.Log(Lc, "Waiting for the asset bundles to finish loading before loading the player's offline profile.");
            else LoadLocalProfile();
        }
        OnOnlineAvailabilityChanged.InvokeEach(isOnline);
    }

    protected override void Tick()
    {
        Client.Update();
        commandProcessor.Update();
        CloudSaveSyncer.Update();
        if (CloudSaveSyncer.IsSyncing) return;
        if (isUploadDue && IsLoggedIn && !CloudSaveSyncer.IsSyncPending && Clock.UnscaledTime - lastProfileUpload >= minUploadInterval.Value) UploadSaved();
        if (CloudSaveSyncer.IsSyncPending) CloudSaveSyncer.SyncImmediate();
    }

    void UploadSaved()
    {
        isUploadDue = false;
        lastProfileUpload = Clock.UnscaledTime;
        UploadProfile();
    }

    /// <summary>Whatever doesn't get through now goes out at the next start.</summary>
    protected override void OnQuit()
    {
        if (!IsLoggedIn) return;
        ResetUploadLimiter();
        double end = Clock.RealTime + LongestFarewell;
        do
        {
            Tick();
            Thread.Sleep(2);
        }
        while ((isUploadDue || CloudSaveSyncer.IsSyncPending || CloudSaveSyncer.IsSyncing) && !CloudSaveSyncer.WaitsForPlayer && Clock.RealTime < end);
    }

    // Syncs

    public void SyncProfile(SyncType syncType = SyncType.Full)
    {
        if (IsFirstSyncPending) return;
        if (WaitsForAssetBundles)
        {
            IsFirstSyncPending = true;
            HcDebug.Log(Lc, "Waiting for the asset bundles to finish loading before syncing the player's profile.");
        }
        else if (IsLoggedIn) CloudSaveSyncer.SetPendingSync(syncType);
        else HcDebug.LogWarning(Lc, "Can't sync player profile because the player is not logged into PlayFab.");
    }

    public void DownloadProfile() => SyncProfile(SyncType.Download);
    public void UploadProfile() => SyncProfile(SyncType.Upload);

    void OnAssetBundlesFinishedLoading()
    {
        if (!IsOnline && hasPerformedInitialProfileReload)
            HcDebug.Log(Lc, "Skipping offline player profile loading because the profile has already been loaded.");
        else if (!IsOnline)
        {
            HcDebug.Log(Lc, "Loading offline player profile now that asset bundles have finished loading.");
            LoadLocalProfile();
        }
        else if (IsFirstSyncPending)
        {
            IsFirstSyncPending = false;
            HcDebug.Log(Lc, "Syncing player profile now that the asset bundles have finished loading.");
            SyncProfile();
        }
    }

    void OnSaveSyncFailedInternal(SyncError error)
    {
        HcDebug.LogError(Lc, $"Failed to sync save data: {error.Message} ({error.Type})");
        OnSaveSyncFailed.InvokeEach(error);
        AnalyticsManager.TrackEvent("playfab.savesync.failed", [.. Describe(error.PlayFabError), new("error_code", $"({(int)error.Type}) {error.Type}"), new("error_message", error.Message)]);
    }

    static EventParameter[] Describe(CloudError? error) =>
        error is null ? [] : [new("playfab_error_code", error.Code), new("playfab_error_message", error.Message)];

    internal static bool Ask(ProfileQuestion question)
    {
        OnQuestion.InvokeEach(question);
        return OnQuestion is not null;
    }

    // The profile

    /// <summary>The one of this machine, or a new one, unless there is one already.</summary>
    public void LoadLocalProfile()
    {
        if (!PlayerProfileManager.IsProfileLoaded) ReloadProfile();
    }

    void ReloadProfile()
    {
        hasPerformedInitialProfileReload = true;
        bool isNew = !PlayerProfileManager.ProfileFileExists(0);
        PlayerProfileManager.Instance.LoadProfile(0, createIfMissing: true);
        if (isNew && CloudRoad.Address != "") CloudSaveSyncer.NoteNewProfile();
        if (isNameUpdatePending) UpdatePlayerName();
    }

    void OnProfileDownloadedInternal()
    {
        bool isReplaced = PlayerProfileManager.IsProfileLoaded;
        ReloadProfile();
        if (isReplaced) OnProfileReplaced.InvokeEach();
    }

    void OnProfileUnchangedInternal()
    {
        OnProfileSafe.InvokeEach();
        LoadLocalProfile();
    }

    void OnProfileUploadedInternal()
    {
        OnProfileSafe.InvokeEach();
        if (PlayerProfileManager.IsProfileLoaded) return;
        isNameUpdatePending = true;
        LoadLocalProfile();
    }

    void OnPlayerProfileSaved(PlayerProfile profile) => isUploadDue = true;

    static void OnPrePurchaseProduct(Product product) => ResetUploadLimiter();

    // Values

    /// <summary>Reads values of the player; a failure isn't told.</summary>
    public void GetUserData(IReadOnlyCollection<string> keys, Action<uint, IReadOnlyDictionary<string, CloudRecord>>? callback)
    {
        var command = new GetUserDataCommand(Client, keys);
        command.OnAnswered += data =>
        {
            OnUserDataReceived.InvokeEach(data.Version, data.Records);
            callback.SafeInvoke(data.Version, data.Records);
        };
        command.OnFailed += OnUserDataReceiveFailedInternal;
        commandProcessor.AddCommand(command);
    }

    public void UpdateUserData(IReadOnlyDictionary<string, string>? data, IReadOnlyCollection<string>? keysToRemove)
    {
        var command = new UpdateUserDataCommand(Client, data, keysToRemove);
        command.OnAnswered += OnUserDataUpdated;
        command.OnFailed += OnUserDataUpdateFailed;
        commandProcessor.AddCommand(command);
    }

    protected virtual void OnUserDataReceiveFailedInternal(CloudError error) { }
    protected virtual void OnUserDataUpdated(uint newVersion) { }
    protected virtual void OnUserDataUpdateFailed(CloudError error) { }

    // The name that the service knows

    void OnPlayerNameChanged(PlayerProfile profile)
    {
        if (IsLoggedIn) UpdatePlayerName();
    }

    void UpdatePlayerName()
    {
        if (!IsLoggedIn)
        {
            OnNameChangeFailed(new("Not logged in."));
            return;
        }
        if (PlayerProfile.Main is not { } profile) return;
        isNameUpdatePending = false;
        var command = new ChangeNameCommand(Client, profile.PlayerName);
        command.OnAnswered += name => HcDebug.Log(Lc, Verbosity.Detailed, $"Name changed to \"{name}\".");
        command.OnFailed += OnNameChangeFailed;
        commandProcessor.AddCommand(command);
    }

    static void OnNameChangeFailed(CloudError error) => HcDebug.LogWarning($"Failed to change name: {error}");

    static void ChangeOnlineMode(string[] arguments)
    {
        if (arguments.Length == 0) Console.Print(IsOnline ? "1" : "0");
        else if (int.TryParse(arguments[0], out int value)) Instance.SetOnlineAvailability(value > 0);
        else online.PrintSyntaxError();
    }
}
