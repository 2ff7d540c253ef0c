/*
 * Runs the loading in two stages. LoadAssetBundles first has LoadDatabase fetch the manifest; once
 * that succeeds, OnDatabaseLoadSucceededInternal stores the database and calls LoadAssetBundles
 * again, which now starts a loader for each bundle. Whether database is set decides the stage, and
 * the loaders list keeps one loader per record, so that repeated calls find the work already done
 * or under way. Nothing retries by itself: a further call resumes where something is missing. The
 * console variables switch to a test manifest and provoke errors.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Core;

/// <summary>
/// Downloads further resources, if the build uses asset bundles: first the list of them, then each one. Whatever failed
/// is tried again by the next <see cref="LoadAssetBundles"/>.
/// </summary>
[InitialisedAtStart]
public partial class AssetBundleManager : Manager<AssetBundleManager>
{
    public static readonly LogCategory LogCategory = new("asset_bundles", "Asset Bundles");

    static readonly BoolConVar debug = new("ab_debug", false, "Toggles asset bundle debugging.");
    static readonly BoolConVar test = new("ab_test_enabled", false, "Toggles asset bundle testing.", ConFlags.Development);
    static readonly StringConVar testUri = new("ab_test_manifesturi", "file://C:/AssetBundleManifest.xml", "The asset bundle manifest URI for testing.", ConFlags.Development);
    static readonly ConCommand clearCache = new("ab_clearcache", ClearCache, "Clears all asset bundles caches.");
    /// <summary>
    /// Makes AssetBundleLoader fail before it looks at the cache or the web, so cached bundles fail
    /// too.
    /// </summary>
    static readonly BoolConVar testDownloadError = new("ab_test_downloaderror", false, "Tests AssetBundle download error handling. All downloads will fail when enabeld.", ConFlags.Development);
    /// <summary>
    /// Fails only the size request, and only where the size isn't known yet; the download goes on.
    /// </summary>
    static readonly BoolConVar testSizeRequestError = new("ab_test_sizerequesterror", false, "Tests AssetBundle size request errors.", ConFlags.Development);

    /// <summary>Begin as soon as the program runs; otherwise somebody has to ask.</summary>
    public bool AutoLoadBundles = true;

    /// <summary>For tools that edit assets; the game doesn't ask.</summary>
    public bool UseAssetBundlesInEditor;

    /// <summary>In it {0} stands for the version whose bundles are wanted, {1} for the platform.</summary>
    public string AssetBundleManifestUri = "";

    /// <summary>
    /// Loaders stay here after success and after failure. That is how a failed one is found and
    /// restarted instead of doubled.
    /// </summary>
    readonly List<AssetBundleLoader> loaders = [];
    AssetBundleDatabase? database;
    AssetBundleDatabaseLoader? databaseLoader;
    bool hasAutoLoaded;

    public static bool IsDebuggingEnabled { get => debug; set => debug.Value = value; }
    public static bool IsTestingEnabled { get => test; set => test.Value = value; }
    public static string TestAssetBundleManifestUri { get => testUri.Value; set => testUri.Value = value; }
    public static bool TestDownloadError { get => testDownloadError; set => testDownloadError.Value = value; }
    internal static bool TestSizeRequestError => testSizeRequestError;

    /// <summary>The one that runs.</summary>
    public static AssetBundlePlatform AssetBundlePlatform { get; } = Enum.Parse<AssetBundlePlatform>(Device.Platform, ignoreCase: true);

    public static bool HasLoadedDatabase => Instance.database.Exists();
    /// <summary>
    /// During testing the test address counts, so an empty AssetBundleManifestUri doesn't matter
    /// then.
    /// </summary>
    public bool HasAssetBundles => BuildInfo.Instance.UseAssetBundles && ManifestUri != "";
    /// <summary>
    /// An empty database gives false. So does a bundle that failed, is still loading or has no
    /// loader yet.
    /// </summary>
    public bool HasLoadedAssetBundles => database.Exists() && database.Bundles.Length > 0 && Array.TrueForAll(database.Bundles, bundle => GetLoader(bundle) is { WasSuccessful: true });
    public IReadOnlyList<AssetBundleLoader> Loaders => loaders;

    /// <summary>
    /// Worked out at each use, so a switch to testing takes effect with the next manifest load.
    /// </summary>
    string ManifestUri => IsTestingEnabled ? TestAssetBundleManifestUri : AssetBundleManifestUri;

    /// <summary>Fills in the version and the platform, and nothing else that may stand in braces.</summary>
    public static string FormatDownloadUri(string uri) =>
        uri.Replace("{0}", GameVersionManager.Instance.OrNull()?.Database.OrNull()?.VersionForDownload ?? App.Version).Replace("{1}", Device.Platform);

    /// <summary>None if nobody has asked for that very record yet.</summary>
    public static AssetBundleLoader? GetLoader(AssetBundleMetadata bundle) => Instance.loaders.Find(loader => ReferenceEquals(loader.AssetBundleMetadata, bundle));

    /// <summary>
    /// Only looks; LoadAssetBundle is what makes a loader.
    /// </summary>
    public static bool TryGetLoader(AssetBundleMetadata bundle, [NotNullWhen(true)] out AssetBundleLoader? loader) => (loader = GetLoader(bundle)) is not null;

    /// <summary>None until it is loaded.</summary>
    public static AssetBundle? GetAssetBundle(AssetBundleMetadata bundle) => GetLoader(bundle)?.AssetBundle;

    public static bool TryGetAssetBundle(AssetBundleMetadata bundle, [NotNullWhen(true)] out AssetBundle? assetBundle) => (assetBundle = GetAssetBundle(bundle)) is not null;

    protected override void StartManager()
    {
        if (AutoLoadBundles) PerformAutoLoad();
    }

    /// <summary>Begins, unless it has begun by itself.</summary>
    public void PerformAutoLoad()
    {
        if (hasAutoLoaded) return;
        // Set even if LoadAssetBundles then finds nothing to do or fails later. A second try has
        // to call LoadAssetBundles itself.
        hasAutoLoaded = true;
        LoadAssetBundles();
    }

    public virtual void LoadAssetBundles()
    {
        if (!HasAssetBundles) return;
        // The first call ends with the manifest request; the bundles follow when its success
        // handler calls this method again. On a later call, loaders that are busy or successful
        // ignore Start, so only failed and new ones run.
        if (!database.Exists()) LoadDatabase();
        else foreach (var bundle in database.Bundles) LoadAssetBundle(bundle);
    }

    /// <summary>Loads it unless that is done or under way.</summary>
    public virtual AssetBundleLoader LoadAssetBundle(AssetBundleMetadata bundle)
    {
        // GetLoader compares references, though records with the same Id count as equal. A second
        // record with that Id gets a loader of its own, because Finish writes the bundle into the
        // very record it was given.
        var loader = GetLoader(bundle) ?? AddLoader(new(bundle));
        loader.Start();
        return loader;
    }

    public void LoadDatabase()
    {
        // Keeps a second manifest loader from starting beside a busy one or after success.
        if (databaseLoader is { IsLoading: true } || HasLoadedDatabase) return;
        // With version 1.4.0 and platform text Linux, "bundles/{0}/{1}.xml" becomes
        // "bundles/1.4.0/Linux.xml".
        string uri = FormatDownloadUri(ManifestUri);
        if (debug) Log($"Asset bundle manifest url: {uri}");
        // Made anew for each try, so that the address and the permission to use the cache are up
        // to date.
        databaseLoader = new(uri, MayUseCachedManifest());
        // Both handlers are attached before Load, since a bad address ends the load without any
        // waiting.
        databaseLoader.OnLoadSucceeded += OnDatabaseLoadSucceededInternal;
        databaseLoader.OnLoadFailed += OnDatabaseLoadFailedInternal;
        databaseLoader.Load();
    }

    /// <summary>
    /// Decides only about the fallback: the server is asked first in either case. On false a failed
    /// download fails the whole manifest load. Cached bundles aren't affected; they go by their own
    /// version.
    /// </summary>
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

    /// <summary>
    /// Handlers are attached once, when the loader is made, so a restarted loader reports each
    /// outcome once.
    /// </summary>
    AssetBundleLoader AddLoader(AssetBundleLoader loader)
    {
        loader.OnStarted += OnLoadStarted;
        loader.OnFinished += OnLoadFinished;
        loader.OnFailed += OnLoadFailed;
        loaders.Add(loader);
        return loader;
    }

    /// <summary>
    /// Loaders and database are left as they are: a bundle that was loaded successfully still
    /// counts as loaded and isn't fetched again.
    /// </summary>
    public static void ClearCache()
    {
        try
        {
            AssetBundle.ClearCache();
            HcDebug.Log(LogCategory, "Cache cleared.");
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            HcDebug.LogWarning(LogCategory, "Couldn't clear the cache because it's currently in use.");
        }
    }
}
