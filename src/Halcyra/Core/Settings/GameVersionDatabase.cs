namespace Halcyra.Core;

/// <summary>A released version of the game.</summary>
public sealed class GameVersionMetadata
{
    public string Version = "";

    /// <summary>Bundles that an older version downloaded are no use to this one.</summary>
    public bool RequiresAssetBundleRedownload;
}

/// <summary>The released versions, oldest first. They tell whether downloaded asset bundles are still good after an update.</summary>
public sealed class GameVersionDatabase : DataAsset
{
    const string DownloadedVersionKey = "ASSET_BUNDLE_GAME_VERSION";

    public List<GameVersionMetadata> GameVersions = [];

    /// <summary>None if nobody entered the version that runs.</summary>
    public GameVersionMetadata? CurrentVersion => Find(App.Version);

    public void Load()
    {
        foreach (var version in GameVersions)
            if (version.Version == "") HcDebug.LogWarning("Game version metadata has an empty version.Please correct this.");
            else if (Find(version.Version) != version) HcDebug.LogWarning($"Found duplicate game version metadata for version {version.Version}!");
        if (CurrentVersion is null)
            HcDebug.LogWarning($"No game version metadata for the current version of the game could be found (version {App.Version}). Please add the missing metadata to the game version metadata database.");
    }

    /// <summary>Remembers that all bundles of this version have been downloaded.</summary>
    public static void SetAssetBundleGameVersion(string version)
    {
        Preferences.Set(DownloadedVersionKey, version);
        Preferences.Flush();
    }

    /// <summary>Whether a version since the last complete download made it useless.</summary>
    public bool RequiresAssetBundleRedownload(out string reason)
    {
        reason = ReasonToDownloadAgain(Preferences.GetText(DownloadedVersionKey));
        return reason != "";
    }

    /// <summary>The version under whose name the bundles lie on the server: the last one that needed new ones.</summary>
    public string? VersionForDownload =>
        CurrentVersion is not { } current ? null
        : (GameVersions.Take(GameVersions.IndexOf(current) + 1).LastOrDefault(version => version.RequiresAssetBundleRedownload) ?? GameVersions[0]).Version;

    string ReasonToDownloadAgain(string downloaded)
    {
        if (downloaded == "") return "no previous asset bundle download record available.";
        if (CurrentVersion is null)
        {
            HcDebug.LogWarning("Forcing asset bundle database redownload because no current game version metadata could be found (these contain asset bundle download settings).");
            return "current game version is null.";
        }
        if (Find(downloaded) is not { } last)
        {
            HcDebug.LogWarning($"Failed to find game version metadata for the game version last used to download the asset bundles. Version used: {downloaded}");
            return "invalid game version used for last asset bundle download.";
        }
        foreach (var version in GameVersions.Skip(GameVersions.IndexOf(last) + 1))
        {
            if (version.RequiresAssetBundleRedownload)
                return $"upgrading from version {downloaded} to {App.Version} requires a redownload (caused by version {version.Version}).";
            if (version == CurrentVersion) break;
        }
        return "";
    }

    GameVersionMetadata? Find(string version) => GameVersions.Find(candidate => candidate.Version == version);
}
