using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>
/// Keeps one copy of the player's profile in the cloud: whichever side has changed since both last agreed goes to the other
/// one. If both have, the player decides. One sync runs at a time.
/// </summary>
public sealed class CloudSaveSyncer
{
    public const string ProfileUserDataKey = "profile";

    internal static readonly LogCategory Lc = new("cloud_save", "Cloud-Save", PlayFabManager.Lc);

    readonly StateMachine<CloudSaveSyncer, SyncState> stateMachine;
    SyncType pendingSyncType;

    internal CloudSaveSyncer(ICloudClient client)
    {
        Client = client;
        stateMachine = new(this, new IdleState());
        if (PlayerProfileManager.ProfileFileExists(0) || CloudMemory.SaveVersion == 0) return;
        HcDebug.Log(Lc, "Resetting save version to 0 (no local profile found).");
        CloudMemory.Agree(0, "", "");
    }

    public int MaxVersionDownloadAttempts { get; set; } = 3;
    public int MaxSaveDataDownloadAttempts { get; set; } = 3;
    public int MaxSaveDataUploadAttempts { get; set; } = 3;

    public bool IsSyncing { get; internal set; }

    /// <summary>A newer profile has come, but the player isn't done with the old one, or hasn't answered.</summary>
    public bool WaitsForPlayer => stateMachine.CurrentState is CompareProfilesState or ChooseProfileState or ReplaceProfileState;

    /// <summary>A sync was asked for, and hasn't begun.</summary>
    public bool IsSyncPending { get; private set; }

    /// <summary>The version of the copy on which both sides last agreed.</summary>
    public static uint SaveVersion => CloudMemory.SaveVersion;

    internal ICloudClient Client { get; }
    internal SyncType SyncType { get; private set; }

    public event Action? OnSyncSucceeded, OnProfileDownloaded, OnProfileUploaded, OnProfileUnchanged;
    public event Action<SyncError>? OnSyncFailed;

    public void SyncSaveData() => SetPendingSync(SyncType.Full);
    public void DownloadSaveData() => SetPendingSync(SyncType.Download);
    public void UploadSaveData() => SetPendingSync(SyncType.Upload);

    /// <summary>A later request takes the place of one that still waits.</summary>
    public void SetPendingSync(SyncType syncType) => (IsSyncPending, pendingSyncType) = (true, syncType);

    /// <summary>Begins what was asked for, unless a sync is under way.</summary>
    public void SyncImmediate()
    {
        if (IsSyncing) return;
        IsSyncPending = false;
        SyncType = pendingSyncType;
        if (PlayFabManager.TestsSyncFailure) Fail(new(SyncErrorType.Test, "Sync failure test"));
        else ChangeState(SyncType switch
        {
            SyncType.Download => new DownloadSaveDataState(null),
            SyncType.Upload => new UploadSaveDataState(),
            _ => new CompareSaveDataState(),
        });
    }

    public void Update() => stateMachine.Update();

    /// <summary>A profile has just been made: as long as nobody has played with it, a copy from the cloud may take its place.</summary>
    internal static void NoteNewProfile() =>
        CloudMemory.Agree(0, ProfileCopy.Read(PlayerProfileManager.GetProfileFilePath(0), PlayerProfileManager.Instance.ModulesOfTime).Fingerprint, "");

    internal void ChangeState(SyncState next) => stateMachine.ChangeState(next);

    /// <summary>Both sides have agreed on a copy.</summary>
    internal void Succeed(Action? change = null)
    {
        ChangeState(new IdleState());
        HcDebug.Log(Lc, $"Save data sync succeeded (save version {SaveVersion}).");
        OnSyncSucceeded.SafeInvoke();
        if (change is not null) change.SafeInvoke();
        else OnProfileUnchanged.SafeInvoke();
    }

    internal void Fail(SyncError error)
    {
        ChangeState(new IdleState());
        OnSyncFailed.SafeInvoke(error);
    }

    internal void TellDownloaded() => OnProfileDownloaded.SafeInvoke();
    internal void TellUploaded() => OnProfileUploaded.SafeInvoke();
}
