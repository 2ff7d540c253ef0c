/*
 * Runs a cloud sync as a chain of states, each a coroutine stepped once a frame, which ends by
 * moving the syncer to another state or by reporting success or failure. Comparing versions leads
 * to a download or an upload; a download leads to comparing the profiles, and from there to
 * replacing the local one, asking the player, or uploading. An upload that meets a changed cloud
 * goes back to comparing versions. CloudMemory ties them together: it holds the version,
 * fingerprint and game version both sides last agreed on, and is updated only once a copy is
 * settled.
 */
using Halcyra.Storage;
using Runtime.Networking;

namespace Halcyra.Commerce;

/// <summary>A part of a sync: steps that go on once a frame. Whatever happens in them, the sync comes to an end.</summary>
abstract class SyncState : State<CloudSaveSyncer, SyncState>
{
    /// <summary>
    /// Empty, so that an Update before Enter does nothing.
    /// </summary>
    IEnumerator<Wait> steps = Enumerable.Empty<Wait>().GetEnumerator();

    protected static PlayerProfileManager Profiles => PlayerProfileManager.Instance;
    protected static string ProfilePath => PlayerProfileManager.GetProfileFilePath(0);

    public sealed override void Enter()
    {
        Owner.IsSyncing = true;
        // Calling Run executes none of its body yet. The first step runs in Update, so what it
        // throws is caught there too.
        steps = Run();
        Update();
    }

    public sealed override void Update()
    {
        // The yielded Wait isn't looked at: each call is one step. An iterator that has ended or
        // thrown only returns false from then on, so an exception is reported once.
        try { steps.MoveNext(); }
        catch (Exception exception)
        {
            HcDebug.LogException(exception);
            Owner.Fail(new(SyncErrorType.Unknown, exception.Message));
        }
    }

    protected abstract IEnumerator<Wait> Run();

    protected void Fail(SyncErrorType type, string message, CloudError? cause = null) => Owner.Fail(new(type, message, cause));

    /// <summary>A newer game knows more than this one: what this one wrote would lack the rest.</summary>
    protected bool IsFromNewerGame(string gameVersion)
    {
        // Compared number by number, so 1.10 is newer than 1.9. If either text is no version, the
        // profile counts as not newer. On true the sync has already failed, and the caller only
        // has to stop.
        if (!Version.TryParse(gameVersion, out var theirs) || !Version.TryParse(App.Version, out var ours) || theirs <= ours) return false;
        Fail(SyncErrorType.UpdateRequired, $"The profile was saved by version {gameVersion} of the game.");
        return true;
    }
}

sealed class IdleState : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        // Enter has just set this to true, and this first step undoes it within the same call.
        Owner.IsSyncing = false;
        Restraint.Menus.Release(Owner);
        yield break;
    }
}

/// <summary>Asks whether the cloud has moved on since both sides agreed.</summary>
sealed class CompareSaveDataState : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        // No keys are named, as only the version in the answer is used here.
        var asking = new GetUserDataCommand(Owner.Client, []) { MaxAttempts = Owner.MaxVersionDownloadAttempts };
        while (asking.IsRunning()) yield return Wait.Frame;
        if (asking.LastResult is not { Version: var cloudVersion })
        {
            Fail(SyncErrorType.CompareVersion, asking.LastError!.Message, asking.LastError);
            yield break;
        }
        HcDebug.Log(CloudSaveSyncer.Lc, $"Cloud version: {cloudVersion}, local version: {CloudMemory.SaveVersion}");
        // Any difference counts, not just a higher number: with 7 remembered, both 8 and 3 lead to
        // a download. With 7 on both sides, the upload state finds out by fingerprint whether
        // there is anything to send.
        if (cloudVersion != CloudMemory.SaveVersion) Owner.ChangeState(new DownloadSaveDataState(cloudVersion));
        else if (File.Exists(ProfilePath)) Owner.ChangeState(new UploadSaveDataState());
        else Owner.Succeed();
    }
}

/// <summary>Fetches the copy of the cloud.</summary>
/// <param name="expectedVersion">The one that the comparison saw, if there was one.</param>
sealed class DownloadSaveDataState(uint? expectedVersion) : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        var download = new GetUserDataCommand(Owner.Client, [CloudSaveSyncer.ProfileUserDataKey]) { MaxAttempts = Owner.MaxSaveDataDownloadAttempts };
        download.OnAttemptFailed += (attempt, error) => HcDebug.LogWarning(CloudSaveSyncer.Lc,
            $"Failed to download user-data (attempt {attempt}/{download.MaxAttempts}). Error: {error}");
        HcDebug.Log(CloudSaveSyncer.Lc, $"Downloading save data with cloud version {expectedVersion}...");
        while (download.IsRunning()) yield return Wait.Frame;
        if (download.LastResult is not { } answer) Fail(SyncErrorType.DownloadSaveData, download.LastError!.Message, download.LastError);
        else if (expectedVersion is not null && answer.Version != expectedVersion)
            Fail(SyncErrorType.DownloadSaveDataVersionChanged, "The save data version changed whilst downloading.");
        else if (answer.Records.TryGetValue(CloudSaveSyncer.ProfileUserDataKey, out var record))
        {
            // Fetched before the task starts, so that the worker only gets the value and doesn't
            // reach for the manager itself.
            var modulesOfTime = Profiles.ModulesOfTime;
            var unpacking = Task.Run(() => ProfileCopy.Unpack(record.Value, modulesOfTime));
            while (!unpacking.IsCompleted) yield return Wait.Frame;
            if (unpacking.IsCompletedSuccessfully) Owner.ChangeState(new CompareProfilesState(unpacking.Result, answer.Version));
            else
            {
                // The task wraps what was thrown, such as bad Base64 or a profile above 1048576
                // bytes; the inner exception is the one worth logging.
                HcDebug.LogException(unpacking.Exception!.InnerException!);
                Fail(SyncErrorType.ReplaceSaveData, "Failed to decompress the player profile.");
            }
        }
        else if (Owner.SyncType == SyncType.Download) Fail(SyncErrorType.ReplaceSaveData, "Profile record not found in save data.");
        else GoOnWithoutCopy(answer.Version);
    }

    /// <summary>The cloud holds other things of the player, but no profile.</summary>
    void GoOnWithoutCopy(uint version)
    {
        CloudMemory.Agree(version, "", "");
        if (File.Exists(ProfilePath)) Owner.ChangeState(new UploadSaveDataState());
        else Owner.Succeed();
    }
}

/// <summary>A profile as it came from the cloud.</summary>
sealed record CloudCopy(ProfileCopy Profile, uint Version, string GameVersion)
{
    /// <summary>From now on both sides have it.</summary>
    public void Agree() => CloudMemory.Agree(Version, Profile.Fingerprint, GameVersion);
}

/// <summary>Finds out what the copy of the cloud is good for.</summary>
sealed class CompareProfilesState(ProfileCopy cloud, uint version) : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        // A profile that changes in the middle of a match or a purchase would take that along.
        while (!PlayFabManager.MayReplaceProfile) yield return Wait.Frame;
        Restraint.Menus.Hold(Owner);
        // Null means still saving. Without a loaded profile there is nothing to wait for.
        // Otherwise it becomes null before WhenSaved is called, so that a callback made at once
        // isn't overwritten. A failed save ends the wait as well, and the file is then read as it
        // is.
        bool? isSaved = !PlayerProfileManager.IsProfileLoaded;
        if (isSaved == false)
        {
            isSaved = null;
            PlayerProfileManager.WhenSaved(success => isSaved = success);
        }
        while (isSaved is null) yield return Wait.Frame;

        var modulesOfTime = Profiles.ModulesOfTime;
        var reading = Task.Run(() => File.Exists(ProfilePath) ? ProfileCopy.Read(ProfilePath, modulesOfTime) : null);
        while (!reading.IsCompleted) yield return Wait.Frame;
        // What can't be read is set aside by whoever loads it.
        Compare(reading.IsCompletedSuccessfully ? reading.Result : null);
    }

    /// <summary>
    /// Decides by fingerprints and versions. Say A was agreed at version 7 and the cloud now has an
    /// unknown C at version 8: a local A is replaced without a question, a local B makes the player
    /// choose. Were the cloud at version 3, even a local A would lead to the question.
    /// </summary>
    void Compare(ProfileCopy? local)
    {
        if (Profiles.ReadProfile(cloud.Content) is not { } cloudProfile)
        {
            Fail(SyncErrorType.ReplaceSaveData, "The profile in the cloud is damaged.");
            return;
        }
        if (IsFromNewerGame(cloudProfile.GameVersion)) return;

        var copy = new CloudCopy(cloud, version, cloudProfile.GameVersion);
        bool isNewer = version > CloudMemory.SaveVersion;
        // A download that was asked for ignores what is known, so that an older copy can still
        // come back.
        bool isKnown = CloudMemory.IsKnown(cloud.Fingerprint) && Owner.SyncType != SyncType.Download;
        if (local is not null && (isKnown || local.Fingerprint == cloud.Fingerprint))
        {
            // Must come before the upload, which compares with the agreed fingerprint: an
            // identical local profile then ends without sending, and one that has moved on is sent
            // over this version.
            copy.Agree();
            Owner.ChangeState(new UploadSaveDataState());
            return;
        }
        bool hasPlayed = local is not null && local.Fingerprint != CloudMemory.Agreed;
        // A local file that can't be read as a profile can't be offered as a choice, so the
        // cloud's copy replaces it.
        if (local is not null && (hasPlayed || !isNewer) && Profiles.ReadProfile(local.Content) is { } localProfile)
            Owner.ChangeState(new ChooseProfileState(local, copy, new(localProfile, cloudProfile)));
        else Owner.ChangeState(new ReplaceProfileState(copy));
    }
}

/// <summary>Each side has a profile that the other doesn't know: the player says which one goes on. The other is kept as a file.</summary>
sealed class ChooseProfileState(ProfileCopy local, CloudCopy cloud, ProfileQuestion question) : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        Restraint.Menus.Release(Owner);
        if (!PlayFabManager.Ask(question))
        {
            Fail(SyncErrorType.ReplaceSaveData, "Both this machine and the cloud have a profile that the other doesn't know.");
            yield break;
        }
        while (!question.IsAnswered) yield return Wait.Frame;
        if (question.TakesCloud is not { } takesCloud)
        {
            // Starts over with the same copy, because a question keeps its first answer; the local
            // file is read again and a new question is made.
            Owner.ChangeState(new CompareProfilesState(cloud.Profile, cloud.Version));
            yield break;
        }
        // The profile not chosen is written away first. If that throws, the sync fails before
        // anything is replaced or agreed.
        Files.Replace(Files.GetKeptPath(ProfilePath), (takesCloud ? local : cloud.Profile).Content);
        if (takesCloud) Owner.ChangeState(new ReplaceProfileState(cloud));
        else
        {
            cloud.Agree();
            Owner.ChangeState(new UploadSaveDataState());
        }
    }
}

/// <summary>Puts the copy of the cloud into the place of the profile.</summary>
sealed class ReplaceProfileState(CloudCopy cloud) : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        var replacing = Profiles.ReplaceProfile(cloud.Profile.Content);
        while (!replacing.IsCompleted) yield return Wait.Frame;
        // The task hands back its failure as a result, null meaning success. Should it throw
        // instead, Result throws here and Update fails the sync.
        if (replacing.Result is { } exception) Fail(SyncErrorType.ReplaceSaveData, exception.Message);
        else
        {
            // Only after the replacement: agreed earlier, a failure would leave the old local file
            // looking like one that was played on.
            cloud.Agree();
            Owner.Succeed(Owner.TellDownloaded);
        }
    }
}

/// <summary>Sends the profile, if there is anything new in it, and only over a copy that this machine has seen.</summary>
sealed class UploadSaveDataState : SyncState
{
    protected override IEnumerator<Wait> Run()
    {
        Restraint.Menus.Release(Owner); // The player needn't wait for this.
        if (!File.Exists(ProfilePath))
        {
            HcDebug.LogWarning(CloudSaveSyncer.Lc, $"No player profile found at \"{ProfilePath}\".");
            Fail(SyncErrorType.SerializeSaveData, "Could not serialize save data.");
            yield break;
        }
        if (IsFromNewerGame(CloudMemory.GameVersion)) yield break;
        var modulesOfTime = Profiles.ModulesOfTime;
        // Fingerprint and packed text come from one read, so they belong together even if the file
        // changes meanwhile.
        var packing = Task.Run(() => ProfileCopy.Read(ProfilePath, modulesOfTime) is var copy ? (copy.Fingerprint, Packed: copy.Pack()) : default);
        while (!packing.IsCompleted) yield return Wait.Frame;
        if (!packing.IsCompletedSuccessfully)
        {
            HcDebug.LogException(packing.Exception!.InnerException!);
            Fail(SyncErrorType.SerializeSaveData, "Could not serialize save data.");
            yield break;
        }
        var (fingerprint, packed) = packing.Result;
        if (fingerprint == CloudMemory.Agreed)
        {
            Owner.Succeed();
            yield break;
        }

        HcDebug.Log(CloudSaveSyncer.Lc, "Uploading save data...");
        // Waited for before sending, so that the fingerprint is already noted if the cloud takes
        // the copy but its answer never arrives.
        var noting = CloudMemory.NoteSent(fingerprint);
        while (!noting.IsCompleted) yield return Wait.Frame;
        // The remembered version goes along as the one this upload builds on. If the cloud reports
        // a change, the sync begins again with the comparison.
        var upload = new UpdateUserDataCommand(Owner.Client, new Dictionary<string, string> { [CloudSaveSyncer.ProfileUserDataKey] = packed },
            null, CloudMemory.SaveVersion) { MaxAttempts = Owner.MaxSaveDataUploadAttempts };
        while (upload.IsRunning()) yield return Wait.Frame;
        if (upload.LastError is not { } error || upload.WasSuccessful)
        {
            CloudMemory.Agree(upload.LastResult, fingerprint, App.Version);
            Owner.Succeed(Owner.TellUploaded);
        }
        else if (error.Is(CloudProblem.Changed)) Owner.ChangeState(new CompareSaveDataState());
        else Fail(SyncErrorType.UploadSaveData, error.Message, error);
    }
}
