namespace Halcyra.Commerce;

public enum SyncType { Full, Download, Upload }

public enum SyncErrorType
{
    None = 0,
    Unknown = 1,
    Test = 2,
    CompareVersion = 10,
    DownloadSaveData = 20,
    DownloadSaveDataVersionChanged = 21,
    ReplaceSaveData = 22,
    SerializeSaveData = 30,
    UploadSaveData = 31,

    /// <summary>A newer game wrote the profile: this one would lose what it doesn't know.</summary>
    UpdateRequired = 40,
}

/// <summary>Why the profile and its copy in the cloud weren't brought together.</summary>
/// <param name="PlayFabError">What the cloud said, if it did.</param>
public readonly record struct SyncError(SyncErrorType Type, string Message, CloudError? PlayFabError = null);
