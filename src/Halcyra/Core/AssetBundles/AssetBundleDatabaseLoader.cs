using System.Text;

namespace Halcyra.Core;

/// <summary>Fetches the manifest. Where the server can't be reached, the copy of the last time may serve.</summary>
sealed class AssetBundleDatabaseLoader(string address, bool mayUseCache)
{
    static string CachedManifestPath => Path.Combine(App.DataFolder, "Cache", "AssetBundleManifest.xml");

    public LoadResult Result { get; } = new("load manifest");

    /// <summary>None until the load has succeeded.</summary>
    public List<AssetBundleMetadata>? Bundles { get; private set; }

    public IEnumerator<Wait> Load()
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri))
        {
            Result.AddError(LoadErrorType.ManifestUriInvalid, "The manifest URI is empty.");
            yield break;
        }
        var content = Web.Get(uri).Content;
        yield return Wait.For(content);
        if (!content.IsCompletedSuccessfully) Result.AddError(LoadErrorType.ManifestDownload, content.Exception);
        else if (Read(Encoding.UTF8.GetString(content.Result), uri, LoadErrorType.ManifestParse)) Store(content.Result);
        if (Bundles is null && mayUseCache) ReadCache(uri);
        Result.WasSuccessful = Bundles is not null;
    }

    bool Read(string text, Uri uri, LoadErrorType onError)
    {
        try { Bundles = AssetBundleManifest.Parse(text, uri); }
        catch (Exception exception) when (exception is System.Xml.XmlException or InvalidDataException)
        {
            Result.AddError(onError, $"Unexpected {exception.GetType().Name} whilst parsing manifest ({exception.Message})");
        }
        return Bundles is not null;
    }

    void ReadCache(Uri uri)
    {
        try
        {
            if (File.Exists(CachedManifestPath)) Read(File.ReadAllText(CachedManifestPath), uri, LoadErrorType.ManifestCacheParse);
            else Result.AddError(LoadErrorType.ManifestCacheLoad, "No cache available");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Result.AddError(LoadErrorType.ManifestCacheLoad, exception);
        }
    }

    void Store(byte[] manifest)
    {
        try { Files.Replace(CachedManifestPath, manifest); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Result.AddError(LoadErrorType.ManifestCacheStore, exception);
        }
    }
}
