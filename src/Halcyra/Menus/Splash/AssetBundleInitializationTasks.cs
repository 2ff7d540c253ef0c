namespace Halcyra.Menus;

/// <summary>Waits for the list of what there is to download.</summary>
public sealed class AssetBundleDatabaseInitializationTask() : InitializationTask("Asset bundle database initialization", 0.5f)
{
    public override float GetProgress() => AssetBundleManager.HasLoadedDatabase ? 1 : 0;
}

/// <summary>Waits for all downloads. One that failed keeps it below the end until it was tried again, and came.</summary>
public sealed class AssetBundleInitializationTask() : InitializationTask("Asset bundle initialization", 10)
{
    const float NearlyDone = 0.99f;

    bool isOnlyFromCache;
    float progress;

    public long SizeBytes => Loaders.Sum(loader => loader.SizeBytes);
    public bool IsDownloading => HasStarted && !HasFinished && Loaders.Count > 0 && !isOnlyFromCache;

    static IReadOnlyList<AssetBundleLoader> Loaders => AssetBundleManager.Instance.Loaders;

    protected override void StartInternal() => isOnlyFromCache = Loaders.Count > 0 && Loaders.All(loader => loader.IsLoadingFromCache);

    public override float GetProgress()
    {
        if (Loaders.Count == 0) return 1; // The list was empty.
        bool areSizesKnown = !isOnlyFromCache && !Loaders.Any(loader => loader is { HasFinishedSizeRequest: true, WasSizeRequestSuccessful: false });
        if (!areSizesKnown) progress = Loaders.Average(loader => loader.Progress);
        else if (SizeBytes > 0) progress = (float)(Loaders.Sum(LoadedBytes) / (double)SizeBytes);
        return Loaders.All(loader => loader.WasSuccessful) ? 1 : Math.Clamp(progress, 0, NearlyDone);
    }

    static long LoadedBytes(AssetBundleLoader loader) => loader.WasSuccessful ? loader.SizeBytes : loader.HasResult ? 0 : loader.Request?.Received ?? 0;
}
