/*
 * Receives what the manifest loader and the bundle loaders report and passes it on. Each report
 * goes through a protected virtual method, which a derived class can override, to a static event
 * for the rest of the program. The success of the manifest also drives the loading on: its handler
 * stores the database and starts the bundles. Failures are sent to analytics as well, unless the
 * device is offline.
 */
namespace Halcyra.Core;

/// <summary>Tells how the loads go: the log, whoever listens, and a game that derives from it.</summary>
public partial class AssetBundleManager
{
    public static event Action<AssetBundleDatabase, LoadResult>? OnDatabaseLoadSucceeded;
    public static event Action<LoadResult>? OnDatabaseLoadFailed;
    public static event Action<AssetBundleMetadata>? OnAssetBundleLoadStarted;
    public static event Action<AssetBundleMetadata, LoadResult>? OnAssetBundleLoadSucceeded;
    public static event Action<AssetBundleMetadata, LoadResult>? OnAssetBundleLoadFailed;

    /// <summary>Every bundle there is has been loaded.</summary>
    public static event Action? OnAssetBundlesFinishedLoading;

    protected virtual void OnDatabaseLoadSucceededInternal(AssetBundleDatabase loaded, LoadResult result)
    {
        // Has to be set before LoadAssetBundles below, which would otherwise ask for the manifest
        // again. An override that doesn't call this base method leaves the private field empty,
        // and no bundle gets started.
        database = loaded;
        // Happens, for example, when the download failed and the cached copy stepped in.
        if (result.HasErrors) HcDebug.LogWarning(LogCategory, $"Loaded asset bundle database successfully but with errors: {result.GetErrorString()}");
        if (debug) Log($"Successfully loaded the asset bundle database. Found {loaded.Bundles.Length} bundle(s):\n"
            + string.Concat(loaded.Bundles.Select(bundle => $"- ID: \"{bundle.Id}\", location: \"{bundle.GetLocation()?.GetUri()?.ToString() ?? "N/A"}\"\n")));
        // Listeners learn of the database before this method starts its bundles.
        OnDatabaseLoadSucceeded.SafeInvoke(loaded, result);
        LoadAssetBundles();
    }

    /// <summary>
    /// The database stays unset, so the next LoadAssetBundles begins with the manifest again.
    /// </summary>
    protected virtual void OnDatabaseLoadFailedInternal(LoadResult result)
    {
        TrackFailure("manifestloadfailed", result);
        LogError($"Failed to load asset bundle database: {result.GetErrorString()}");
        OnDatabaseLoadFailed.SafeInvoke(result);
    }

    protected virtual void OnAssetBundleLoadStartedInternal(AssetBundleMetadata bundle) => OnAssetBundleLoadStarted.SafeInvoke(bundle);

    /// <summary>
    /// An override that leaves out the base call silences the static event, but not the log or
    /// OnAssetBundlesFinishedLoading, which OnLoadFinished sees to.
    /// </summary>
    protected virtual void OnAssetBundleLoadSucceededInternal(AssetBundleMetadata bundle, LoadResult result) =>
        OnAssetBundleLoadSucceeded.SafeInvoke(bundle, result);

    protected virtual void OnAssetBundleLoadFailedInternal(AssetBundleMetadata bundle, LoadResult result) =>
        OnAssetBundleLoadFailed.SafeInvoke(bundle, result);

    void OnLoadStarted(AssetBundleLoader loader)
    {
        if (debug) Log($"Loading asset bundle \"{loader.AssetBundleMetadata.Name}\". Use caching: {loader.Location?.UseCaching}, "
            + $"has cache: {loader.IsLoadingFromCache}, CRC: {loader.Location?.Crc}, URI: {loader.Uri}");
        OnAssetBundleLoadStartedInternal(loader.AssetBundleMetadata);
    }

    void OnLoadFinished(AssetBundleLoader loader, LoadResult result)
    {
        OnAssetBundleLoadSucceededInternal(loader.AssetBundleMetadata, result);
        if (result.HasErrors) LogWarning($"Loaded asset bundle \"{loader.AssetBundleMetadata.Name}\" with errors: {result.GetErrorString()}");
        else Log($"Loaded asset bundle \"{loader.AssetBundleMetadata.Name}\".");
        // The loader has set its result before this event, so the last bundle already counts
        // itself. With three bundles the third success raises it; one that failed holds it back
        // until a later try succeeds.
        if (HasLoadedAssetBundles) OnAssetBundlesFinishedLoading.SafeInvoke();
    }

    void OnLoadFailed(AssetBundleLoader loader, LoadResult result)
    {
        TrackFailure("bundleloadfailed", result);
        OnAssetBundleLoadFailedInternal(loader.AssetBundleMetadata, result);
        HcDebug.LogWarning(LogCategory, $"Failed to load asset bundle \"{loader.AssetBundleMetadata.Name}\": {result.GetErrorString()}");
    }

    /// <summary>Only what the player's own missing connection doesn't explain.</summary>
    static void TrackFailure(string name, LoadResult result)
    {
        // Checked when the failure is reported, not when the load began.
        if (Device.Connection == InternetConnection.None) return;
        string codes = result.GetErrorCodeString();
        // Both values are the joined numbers, not the messages: a failed download followed by a
        // cached copy that can't be parsed sends "12.17".
        AnalyticsManager.TrackEvent($"engine.loading.assetbundles.{name}", new("error_code", codes), new("error_description", codes));
    }
}
