/*
 * Fetches and parses the manifest in a routine that runs on the AssetBundleManager. LoadManifest
 * resets result and manifest and waits for Fetch, which downloads the text, has TryRead parse it
 * and stores a good one, or else turns to the cached copy. The steps share those two fields, so
 * one load at a time may use them. At the end a manifest that isn't null means success, and one of
 * the two events tells the listener.
 */
using System.Text;

namespace Halcyra.Core;

/// <summary>Fetches the manifest. Where the server can't be reached, the copy of the last time may serve.</summary>
public sealed class AssetBundleDatabaseLoader(string databaseUri, bool allowCacheUsage)
{
    LoadResult result = null!;
    AssetBundleManifest? manifest;

    public static string CachePath => Path.Combine(App.DataFolder, "Cache");
    public static string CachedManifestPath => Path.Combine(CachePath, "AssetBundleManifest.xml");

    public bool IsLoading { get; private set; }

    public event Action<AssetBundleDatabase, LoadResult>? OnLoadSucceeded;
    public event Action<LoadResult>? OnLoadFailed;

    public void Load()
    {
        // A call during a load is dropped: a second routine would overwrite the fields the first
        // still works with.
        if (!IsLoading) AssetBundleManager.Instance.StartRoutine(LoadManifest());
    }

    IEnumerator<Wait> LoadManifest()
    {
        IsLoading = true;
        (result, manifest) = (new("load manifest"), null);
        // An address that isn't absolute skips Fetch and with it the cache, so the load fails with
        // code 10 alone.
        if (Uri.TryCreate(databaseUri, UriKind.Absolute, out var uri)) yield return Wait.For(Fetch(uri));
        else result.AddError(LoadErrorType.ManifestUriInvalid, "The manifest URI is empty.");
        // Cleared before the events, so that a handler may call Load again.
        IsLoading = false;
        result.WasSuccessful = manifest is not null;
        if (manifest is not null) OnLoadSucceeded.SafeInvoke(manifest.BundleDatabase, result);
        else OnLoadFailed.SafeInvoke(result);
    }

    IEnumerator<Wait> Fetch(Uri uri)
    {
        var content = Web.Get(uri).Content;
        yield return Wait.For(content);
        // Only text that parsed is stored, so a broken answer can't replace the last good copy. If
        // the download fails but the cache serves, the load succeeds and still carries error 12.
        if (!content.IsCompletedSuccessfully) result.AddError(LoadErrorType.ManifestDownload, content.Exception);
        else if (TryRead(Encoding.UTF8.GetString(content.Result), uri, LoadErrorType.ManifestParse)) Store(content.Result);
        if (manifest is null && allowCacheUsage) ReadCache(uri);
    }

    bool TryRead(string text, Uri uri, LoadErrorType onError)
    {
        if (AssetBundleManifestParser.TryParse(text, uri, out manifest, out string error)) return true;
        result.AddError(onError, error);
        return false;
    }

    /// <summary>
    /// Addresses in the cached text are resolved against the present URI, not the one it was first
    /// fetched from.
    /// </summary>
    void ReadCache(Uri uri)
    {
        try
        {
            if (File.Exists(CachedManifestPath)) TryRead(File.ReadAllText(CachedManifestPath), uri, LoadErrorType.ManifestCacheParse);
            else result.AddError(LoadErrorType.ManifestCacheLoad, "No cache available", LoadErrorSeverity.Warning);
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            result.AddError(LoadErrorType.ManifestCacheLoad, exception);
        }
    }

    /// <summary>
    /// A failed write only adds error 16; the manifest is already in memory and the load still
    /// succeeds.
    /// </summary>
    void Store(byte[] text)
    {
        try { Files.Replace(CachedManifestPath, text); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            result.AddError(LoadErrorType.ManifestCacheStore, exception);
        }
    }
}
