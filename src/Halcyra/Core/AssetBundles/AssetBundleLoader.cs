/*
 * Loads one bundle through a routine that can be started again after a failure. Load takes the
 * bundle from the device cache or waits for Fetch, which asks for the size, downloads the bytes
 * and unpacks them; then it mounts what it got and calls Finish. The steps hand the bundle on in
 * the AssetBundle property, and null there at the end means failure. Errors gather in a LoadResult
 * that becomes visible only in Finish, which is what ends IsLoading.
 */
namespace Halcyra.Core;

/// <summary>Brings one bundle into the game, from the device if it is there, else from the web. After a failure it can start again.</summary>
public sealed class AssetBundleLoader
{
    /// <summary>
    /// The location is picked once, here. Without one, Uri stays null and every start ends with
    /// error 30. IsLoadingFromCache is a snapshot from this moment; Load asks the cache anew.
    /// </summary>
    public AssetBundleLoader(AssetBundleMetadata bundle)
    {
        AssetBundleMetadata = bundle;
        Location = bundle.GetLocation();
        Uri = Location?.GetUri();
        SizeBytes = Location?.SizeBytes ?? 0;
        IsLoadingFromCache = Location is { UseCaching: true } && Uri is not null && AssetBundle.IsCached(Uri, Location.Version);
    }

    public AssetBundleMetadata AssetBundleMetadata { get; }

    /// <summary>None if there is no such bundle for this platform.</summary>
    public AssetBundleLocation? Location { get; }
    public Uri? Uri { get; }

    public AssetBundle? AssetBundle { get; private set; }

    /// <summary>How the last start went; none before and while it loads.</summary>
    public LoadResult? LoadResult { get; private set; }

    public bool HasStartedLoading { get; private set; }
    public bool HasResult => LoadResult is not null;
    /// <summary>
    /// Goes from false to true at the start and back to false when Finish sets LoadResult.
    /// HasStartedLoading stays true from the first start on, so a retry relies on LoadResult being
    /// cleared.
    /// </summary>
    public bool IsLoading => HasStartedLoading && !HasResult;
    public bool WasSuccessful => LoadResult is { WasSuccessful: true };
    public bool IsLoadingFromCache { get; }

    /// <summary>0 as long as nobody knows.</summary>
    public long SizeBytes { get; private set; }
    public bool HasFinishedSizeRequest { get; private set; }
    public bool WasSizeRequestSuccessful => SizeBytes > 0;

    /// <summary>None while nothing is downloaded.</summary>
    public Download? Request { get; private set; }

    public float Progress => IsLoading ? Request?.Progress ?? 0 : WasSuccessful ? 1 : 0;

    public event Action<AssetBundleLoader>? OnStarted;
    public event Action<AssetBundleLoader, LoadResult>? OnFinished;
    public event Action<AssetBundleLoader, LoadResult>? OnFailed;

    public void Start()
    {
        // Lets a failed loader run again, but not one that is busy or done.
        if (!IsLoading && !WasSuccessful) AssetBundleManager.Instance.StartRoutine(Load());
    }

    IEnumerator<Wait> Load()
    {
        HasStartedLoading = true;
        LoadResult = null;
        var result = new LoadResult($"load asset bundle \"{AssetBundleMetadata.Name}\"");
        // The test error and a missing location skip OnStarted but still reach Finish, so OnFailed
        // can come without an OnStarted before it.
        if (AssetBundleManager.TestDownloadError) result.AddError(LoadErrorType.Test, "Test error");
        else if (Location is null || Uri is null)
            result.AddError(LoadErrorType.AssetBundleNoLocation, "No asset bundle location could be found for the current platform.");
        else
        {
            OnStarted.SafeInvoke(this);
            if (Location.UseCaching) AssetBundle = AssetBundle.FromCache(Uri, Location.Version);
            // Reached when caching is off or the cache gave nothing.
            if (AssetBundle is null) yield return Wait.For(Fetch(Location, Uri, result));
            // Mounted before Finish, so listeners of OnFinished come after the mount.
            AssetBundle?.Mount();
        }
        Finish(result);
    }

    IEnumerator<Wait> Fetch(AssetBundleLocation location, Uri uri, LoadResult result)
    {
        yield return Wait.For(RequestSize(uri));
        Request = Web.Get(uri);
        yield return Wait.For(Request.Content);
        if (!Request.Content.IsCompletedSuccessfully)
        {
            // The base exception is the real cause inside the task's wrapper. An HTTP answer of
            // 404 gives "response code: 404"; a failure without a status gives 0, and a cancelled
            // task, which has no exception, gives "N/A".
            var error = Request.Content.Exception?.GetBaseException();
            result.AddError(LoadErrorType.AssetBundleDownload, $"{error?.Message ?? "N/A"} (response code: {(int?)(error as HttpRequestException)?.StatusCode ?? 0})");
            yield break;
        }
        byte[] content = Request.Content.Result;
        // Unpacking runs on a pool thread while the routine waits. A Crc of 0 is passed on as
        // null. Whatever makes unpacking fail is reported as error 32.
        var unpacking = Task.Run(() => AssetBundle.Unpack(content, uri, location.Version, location.Crc == 0 ? null : location.Crc));
        yield return Wait.For(unpacking);
        if (unpacking.IsCompletedSuccessfully) AssetBundle = unpacking.Result;
        else result.AddError(LoadErrorType.AssetBundleCrc, unpacking.Exception);
    }

    /// <summary>For progress bars only: without an answer the download goes on.</summary>
    IEnumerator<Wait> RequestSize(Uri uri)
    {
        // A size from the manifest or an earlier try saves the request. A failed request is only
        // logged and leaves the LoadResult alone.
        if (SizeBytes == 0)
        {
            var size = AssetBundleManager.TestSizeRequestError ? Task.FromException<long?>(new IOException("TEST - Fail size request")) : Web.LengthOf(uri);
            yield return Wait.For(size);
            if (size.IsCompletedSuccessfully) SizeBytes = size.Result ?? 0;
            else HcDebug.LogWarning(AssetBundleManager.LogCategory, $"Failed to retrieve the size of asset bundle \"{AssetBundleMetadata.Name}\": {size.Exception?.GetBaseException().Message}. Uri: {uri}");
        }
        // Set after a failure or a skipped request too: it says that the waiting is over, while
        // WasSizeRequestSuccessful says whether a size is known.
        HasFinishedSizeRequest = true;
    }

    void Finish(LoadResult result)
    {
        Request = null;
        AssetBundleMetadata.AssetBundle = AssetBundle;
        result.WasSuccessful = AssetBundle is not null;
        // Must come after WasSuccessful is set on the result and before the events: handlers then
        // see a loader that is no longer loading, and one that failed can be started from there.
        LoadResult = result;
        if (WasSuccessful) OnFinished.SafeInvoke(this, result);
        else OnFailed.SafeInvoke(this, result);
    }
}
