namespace Halcyra.Core;

/// <summary>Brings one bundle into the game, from the device if it is there, else from the web. After a failure it can start again.</summary>
public sealed class AssetBundleLoader(AssetBundleMetadata metadata)
{
    Download? download;

    public AssetBundleMetadata AssetBundleMetadata => metadata;
    public AssetBundle? AssetBundle { get; private set; }

    /// <summary>How the last start went; none before and while it loads.</summary>
    public LoadResult? LoadResult { get; private set; }

    public bool IsLoading { get; private set; }
    public bool HasResult => LoadResult is not null;
    public bool WasSuccessful => LoadResult is { WasSuccessful: true };
    public bool IsLoadingFromCache { get; } = metadata is { UseCaching: true, Uri: not null } && AssetBundle.IsCached(metadata.Uri, metadata.Version);

    /// <summary>0 as long as nobody knows.</summary>
    public long SizeBytes { get; private set; } = metadata.SizeBytes;
    public bool HasFinishedSizeRequest { get; private set; }
    public bool WasSizeRequestSuccessful => SizeBytes > 0;

    public float Progress => IsLoading ? download?.Progress ?? 0 : WasSuccessful ? 1 : 0;
    public long BytesReceived => download?.Received ?? 0;

    public event Action<AssetBundleLoader>? OnStarted;
    public event Action<AssetBundleLoader, LoadResult>? OnFinished;
    public event Action<AssetBundleLoader, LoadResult>? OnFailed;

    public void Start()
    {
        if (!IsLoading && !WasSuccessful) AssetBundleManager.Instance.StartRoutine(Load());
    }

    IEnumerator<Wait> Load()
    {
        IsLoading = true;
        LoadResult = null;
        OnStarted.SafeInvoke(this);
        var result = new LoadResult($"load asset bundle \"{metadata.Name}\"");
        if (AssetBundleManager.TestDownloadError) result.AddError(LoadErrorType.Test, "Test error");
        else if (metadata.Uri is null)
            result.AddError(LoadErrorType.AssetBundleNoLocation, "No asset bundle location could be found for the current platform.");
        else
        {
            if (metadata.UseCaching) AssetBundle = AssetBundle.FromCache(metadata.Uri, metadata.Version);
            if (AssetBundle is null) yield return Wait.For(Fetch(metadata.Uri, result));
            AssetBundle?.Mount();
        }
        Finish(result);
    }

    IEnumerator<Wait> Fetch(Uri uri, LoadResult result)
    {
        yield return Wait.For(RequestSize(uri));
        download = Web.Get(uri);
        yield return Wait.For(download.Content);
        if (!download.Content.IsCompletedSuccessfully)
        {
            var error = download.Content.Exception?.GetBaseException();
            result.AddError(LoadErrorType.AssetBundleDownload, $"{error?.Message ?? "N/A"} (response code: {(int?)(error as HttpRequestException)?.StatusCode ?? 0})");
            yield break;
        }
        byte[] content = download.Content.Result;
        var unpacking = Task.Run(() => AssetBundle.Unpack(content, uri, metadata.Version, metadata.Crc));
        yield return Wait.For(unpacking);
        if (unpacking.IsCompletedSuccessfully) AssetBundle = unpacking.Result;
        else result.AddError(LoadErrorType.AssetBundleCrc, unpacking.Exception);
    }

    /// <summary>For progress bars only: without an answer the download goes on.</summary>
    IEnumerator<Wait> RequestSize(Uri uri)
    {
        if (SizeBytes == 0)
        {
            var size = AssetBundleManager.TestSizeRequestError ? Task.FromException<long?>(new IOException("TEST - Fail size request")) : Web.LengthOf(uri);
            yield return Wait.For(size);
            if (size.IsCompletedSuccessfully) SizeBytes = size.Result ?? 0;
            else HcDebug.LogWarning($"Failed to retrieve the size of asset bundle \"{metadata.Name}\": {size.Exception?.GetBaseException().Message}. Uri: {uri}");
        }
        HasFinishedSizeRequest = true;
    }

    void Finish(LoadResult result)
    {
        download = null;
        IsLoading = false;
        result.WasSuccessful = AssetBundle is not null;
        LoadResult = result;
        if (WasSuccessful) OnFinished.SafeInvoke(this, result);
        else OnFailed.SafeInvoke(this, result);
    }
}
