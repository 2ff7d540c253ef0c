namespace Halcyra.Storage;

/// <summary>
/// Everybody may ask for a save at any time: the player's profile is then written once in the next frame, behind the
/// game's back. A write that failed is tried again.
/// </summary>
public partial class PlayerProfileManager
{
    static readonly SaveRequest<PlayerProfile> request = new();

    /// <summary>Who waits for the write under way, and who came after it began.</summary>
    static Action<bool>? waitForThisWrite, waitForNextWrite;

    /// <summary>Why the last write failed, or why there can't be any.</summary>
    static Exception? trouble;
    static bool isTroubleTold;

    /// <summary>Set it to have the player's profile written in this frame or the next one.</summary>
    public static bool IsSavePending
    {
        get => request.IsPending;
        set
        {
            if (request.IsPending == value || PlayerProfile is null or { IsRetired: true }) return;
            request.IsPending = value;
            if (value) HcDebug.Log(LogCategory, Verbosity.Detailed, "Profile save pending.");
        }
    }

    public ProfileAutoSaver AutoSaver { get; } = new(minSaveInterval: 5, saveDelay: 2, maxSaveDelay: 10);

    /// <summary>A profile lies safely on the disk.</summary>
    public static event Action<PlayerProfile>? OnProfileSaved;

    /// <summary>
    /// Has the player's profile written, and tells whether all that is so at this moment lies on the disk. It doesn't if the
    /// write fails, or if this profile is never written again.
    /// </summary>
    public static void WhenSaved(Action<bool> told)
    {
        if (PlayerProfile is null or { IsRetired: true })
        {
            told(false);
            return;
        }
        waitForNextWrite += told;
        IsSavePending = true;
    }

    /// <summary>What keeps the player's profile from being saved, for telling him. It is given once, and again only after a write that succeeded.</summary>
    public static Exception? TakeTrouble()
    {
        if (isTroubleTold) return null;
        isTroubleTold = trouble is not null;
        return trouble;
    }

    static void TellWaiting(ref Action<bool>? waiting, bool isSaved)
    {
        var told = waiting;
        waiting = null;
        told.InvokeEach(isSaved);
    }

    static void TellAllWaiting(bool isSaved)
    {
        TellWaiting(ref waitForThisWrite, isSaved);
        TellWaiting(ref waitForNextWrite, isSaved);
    }

    /// <summary>Writes the profile now; it lies on the disk when this returns. False if the disk doesn't take it at the moment.</summary>
    public bool SaveProfile(PlayerProfile profile)
    {
        if (profile.IsRetired)
        {
            HcDebug.Log(LogCategory, $"Player profile \"{profile.PlayerName}\" is not saved: it was deleted, or its place is taken.");
            return true;
        }
        if (profile == PlayerProfile) ForgetRequests();
        var serializer = new HcFileSerializer();
        serializer.Serialize(profile, GetProfileFilePath(profile.Index));
        OnProfileWritten(profile, serializer);
        if (profile == PlayerProfile) TellAllWaiting(serializer.WasSuccessful);
        return !DiskTrouble.IsCauseOf(serializer.Exception);
    }

    protected override void Tick()
    {
        AutoSaver.ProcessSaveTrigger();
        UpdatePendingSaveProcessing();
    }

    void UpdatePendingSaveProcessing()
    {
        if (request.TakeWritten() is var (written, serializer))
        {
            OnProfileWritten(written, serializer);
            TellWaiting(ref waitForThisWrite, serializer.WasSuccessful);
        }
        if (!request.IsDue || PlayerProfile is not { IsRetired: false } profile) return;
        AutoSaver.ClearSaveTrigger();
        (waitForThisWrite, waitForNextWrite) = (waitForNextWrite, null);
        request.Write(profile, GetProfileFilePath(0));
    }

    void ForgetRequests()
    {
        AutoSaver.ClearSaveTrigger();
        request.IsPending = false;
    }

    void OnProfileWritten(PlayerProfile profile, HcFileSerializer serializer)
    {
        Console.SaveUserConfig();
        if (serializer.WasSuccessful) OnProfileSaveSucceededInternal(profile);
        else OnProfileSaveFailedInternal(profile, serializer.Exception);
    }

    void OnProfileSaveSucceededInternal(PlayerProfile profile)
    {
        (trouble, isTroubleTold) = (null, false);
        HcDebug.Log(LogCategory, $"Saved player profile \"{profile.PlayerName}\".");
        profile.FileTime = GetFileTime(profile);
        AutoSaver.OnProfileSaved();
        OnProfileSaved.InvokeEach(profile);
        GlobalStorageManager.IsSavePending = true;
    }

    void OnProfileSaveFailedInternal(PlayerProfile profile, Exception? exception)
    {
        // The serializer has told of a disk that takes nothing.
        if (!DiskTrouble.IsCauseOf(exception))
            HcDebug.LogError(LogCategory, $"Failed to save player profile \"{profile.PlayerName}\": {Describe(exception)}");
        AnalyticsManager.TrackEvent("player.profile.savefailed", [new("profile_name", profile.PlayerName), .. Details(exception)]);
        if (profile != PlayerProfile) return;
        trouble = exception;
        request.TryAgainLater();
    }

    /// <summary>The machine goes to sleep, and may never wake up.</summary>
    protected override void OnPauseChanged(bool isPaused)
    {
        if (!isPaused) return;
        if (PlayerProfile is { } profile && (IsSavePending || AutoSaver.IsSaveTriggered)) SaveProfile(profile);
        Files.FinishWriting();
    }

    /// <summary>Saves also what nobody asked to save, unless the game was started twice and the player has played in the other one.</summary>
    protected override void OnQuit()
    {
        if (PlayerProfile is not { IsRetired: false } profile) return;
        bool isSavedElsewhere = GetFileTime(profile) > profile.FileTime;
        if (!request.IsOpen && !AutoSaver.IsSaveTriggered && isSavedElsewhere) return;
        // There is no later: whoever holds the file now may let go of it in a moment.
        for (double end = Clock.RealTime + Files.Patience; !SaveProfile(profile) && Clock.RealTime < end;) Thread.Sleep(100);
    }

    static DateTime GetFileTime(PlayerProfile profile)
    {
        try { return File.GetLastWriteTimeUtc(GetProfileFilePath(profile.Index)); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { return default; } // The folder is closed to this user.
    }
}
