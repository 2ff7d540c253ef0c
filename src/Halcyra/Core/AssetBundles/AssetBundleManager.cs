using Halcyra.Commerce;

namespace Halcyra.Core;

/// <summary>
/// Downloads further resources, if the build uses asset bundles: first the list of them, then each one. Whatever failed
/// is tried again by the next <see cref="LoadAssetBundles"/>.
/// </summary>
[InitialisedAtStart]
public class AssetBundleManager : Manager<AssetBundleManager>
{
    static readonly BoolConVar debug = new("ab_debug", false, "Toggles asset bundle debugging.");
    static readonly BoolConVar test = new("ab_test_enabled", false, "Toggles asset bundle testing.", ConFlags.Development);
    static readonly StringConVar testUri = new("ab_test_manifesturi", "file://C:/AssetBundleManifest.xml", "The asset bundle manifest URI for testing.", ConFlags.Development);
    static readonly ConCommand clearCache = new("ab_clearcache", ClearCache, "Clears all asset bundles caches.");
    static readonly BoolConVar testDownloadError = new("ab_test_downloaderror", false, "Tests AssetBundle download error handling. All downloads will fail when enabeld.", ConFlags.Development);
    static readonly BoolConVar testSizeRequestError = new("ab_test_sizerequesterror", false, "Tests AssetBundle size request errors.", ConFlags.Development);

    /// <summary>In it {0} stands for the version whose bundles are wanted, {1} for the platform.</summary>
    public string AssetBundleManifestUri = "";

    /// <summary>Begin as soon as the program runs; otherwise somebody has to ask.</summary>
    public bool AutoLoadBundles = true;

    readonly List<AssetBundleLoader> loaders = [];
    List<AssetBundleMetadata>? database;
    bool isLoadingDatabase;

    public static event Action<LoadResult>? OnDatabaseLoadSucceeded;
    public static event Action<LoadResult>? OnDatabaseLoadFailed;
    public static event Action<AssetBundleMetadata>? OnAssetBundleLoadStarted;
    public static event Action<AssetBundleMetadata, LoadResult>? OnAssetBundleLoadSucceeded;
    public static event Action<AssetBundleMetadata, LoadResult>? OnAssetBundleLoadFailed;

    /// <summary>Every bundle there is has been loaded.</summary>
    public static event Action? OnAssetBundlesFinishedLoading;

    public static bool IsDebuggingEnabled => debug;
    internal static bool TestDownloadError => testDownloadError;
    internal static bool TestSizeRequestError => testSizeRequestError;

    public bool HasAssetBundles => BuildInfo.Instance.UseAssetBundles && ManifestUri != "";
    public bool HasLoadedDatabase => database is not null;
    public bool HasLoadedAssetBundles => database is { Count: > 0 } && database.TrueForAll(bundle => GetLoader(bundle) is { WasSuccessful: true });
    public IReadOnlyList<AssetBundleLoader> Loaders => loaders;

    string ManifestUri => test ? testUri.Value : AssetBundleManifestUri;

    /// <summary>Fills in the version and the platform, and nothing else that may stand in braces.</summary>
    internal static string FormatDownloadUri(string uri) =>
        uri.Replace("{0}", GameVersionManager.Instance.OrNull()?.Database.OrNull()?.VersionForDownload ?? App.Version).Replace("{1}", Device.Platform);

    protected override void StartManager()
    {
        if (AutoLoadBundles) LoadAssetBundles();
    }

    public void LoadAssetBundles()
    {
        if (!HasAssetBundles) return;
        if (database is null) LoadDatabase();
        else foreach (var bundle in database) LoadAssetBundle(bundle);
    }

    /// <summary>Loads it unless that is done or under way.</summary>
    public AssetBundleLoader LoadAssetBundle(AssetBundleMetadata bundle)
    {
        var loader = GetLoader(bundle) ?? AddLoader(new(bundle));
        loader.Start();
        return loader;
    }

    /// <summary>None if nobody has asked for that very bundle yet.</summary>
    public AssetBundleLoader? GetLoader(AssetBundleMetadata bundle) => loaders.Find(loader => ReferenceEquals(loader.AssetBundleMetadata, bundle));

    public void LoadDatabase()
    {
        if (!isLoadingDatabase && !HasLoadedDatabase) StartRoutine(FetchDatabase());
    }

    IEnumerator<Wait> FetchDatabase()
    {
        isLoadingDatabase = true;
        string uri = FormatDownloadUri(ManifestUri);
        if (debug) Log($"Asset bundle manifest url: {uri}");
        var loader = new AssetBundleDatabaseLoader(uri, MayUseCachedManifest());
        yield return Wait.For(loader.Load());
        isLoadingDatabase = false;
        database = loader.Bundles;
        if (HasLoadedDatabase) OnDatabaseLoaded(loader.Result);
        else
        {
            TrackFailure("manifestloadfailed", loader.Result);
            LogError($"Failed to load asset bundle database: {loader.Result.GetErrorString()}");
            OnDatabaseLoadFailed.SafeInvoke(loader.Result);
        }
    }

    void OnDatabaseLoaded(LoadResult result)
    {
        if (result.HasErrors) HcDebug.LogWarning($"Loaded asset bundle database successfully but with errors: {result.GetErrorString()}");
        if (debug) Log($"Successfully loaded the asset bundle database. Found {database!.Count} bundle(s):\n"
            + string.Concat(database.Select(bundle => $"- ID: \"{bundle.Id}\", location: \"{bundle.Uri?.ToString() ?? "N/A"}\"\n")));
        OnDatabaseLoadSucceeded.SafeInvoke(result);
        LoadAssetBundles();
    }

    bool MayUseCachedManifest()
    {
        var versions = GameVersionManager.Instance.OrNull()?.Database;
        if (!versions.Exists())
        {
            LogWarning("The game version database has not been set. Forcing the asset bundle database to be redownloaded. Please configure the game version database.");
            return false;
        }
        if (!versions.RequiresAssetBundleRedownload(out string reason)) return true;
        Log($"Redownloading asset bundles: {reason}");
        return false;
    }

    AssetBundleLoader AddLoader(AssetBundleLoader loader)
    {
        loader.OnStarted += OnLoadStarted;
        loader.OnFinished += OnLoadFinished;
        loader.OnFailed += OnLoadFailed;
        loaders.Add(loader);
        return loader;
    }

    void OnLoadStarted(AssetBundleLoader loader)
    {
        var bundle = loader.AssetBundleMetadata;
        if (debug) Log($"Loading asset bundle \"{bundle.Name}\". Use caching: {bundle.UseCaching}, has cache: {loader.IsLoadingFromCache}, CRC: {bundle.Crc}, URI: {bundle.Uri}");
        OnAssetBundleLoadStarted.SafeInvoke(bundle);
    }

    void OnLoadFinished(AssetBundleLoader loader, LoadResult result)
    {
        OnAssetBundleLoadSucceededInternal(loader.AssetBundleMetadata, result);
        if (result.HasErrors) LogWarning($"Loaded asset bundle \"{loader.AssetBundleMetadata.Name}\" with errors: {result.GetErrorString()}");
        else Log($"Loaded asset bundle \"{loader.AssetBundleMetadata.Name}\".");
        if (HasLoadedAssetBundles) OnAssetBundlesFinishedLoading.SafeInvoke();
    }

    void OnLoadFailed(AssetBundleLoader loader, LoadResult result)
    {
        TrackFailure("bundleloadfailed", result);
        OnAssetBundleLoadFailed.SafeInvoke(loader.AssetBundleMetadata, result);
        HcDebug.LogWarning($"Failed to load asset bundle \"{loader.AssetBundleMetadata.Name}\": {result.GetErrorString()}");
    }

    /// <summary>Only what the player's own missing connection doesn't explain.</summary>
    static void TrackFailure(string name, LoadResult result)
    {
        if (Device.Connection == InternetConnection.None) return;
        string codes = result.GetErrorCodeString();
        AnalyticsManager.TrackEvent($"engine.loading.assetbundles.{name}", new("error_code", codes), new("error_description", codes));
    }

    /// <summary>For a game that has something to do with what a bundle brought.</summary>
    protected virtual void OnAssetBundleLoadSucceededInternal(AssetBundleMetadata bundle, LoadResult result) =>
        OnAssetBundleLoadSucceeded.SafeInvoke(bundle, result);

    static void ClearCache()
    {
        try
        {
            AssetBundle.ClearCache();
            HcDebug.Log("Cache cleared.");
        }
        catch (IOException) { HcDebug.LogWarning("Couldn't clear the cache because it's currently in use."); }
    }
}
