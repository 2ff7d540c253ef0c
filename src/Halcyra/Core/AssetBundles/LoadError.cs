/*
 * Gives each kind of load failure a fixed number, which LoadResult joins into the codes sent to
 * analytics, so renumbering an entry changes what a code means.
 */
namespace Halcyra.Core;

public enum LoadErrorType
{
    Unknown = 1,
    Generic = 2,
    Test = 3,
    ManifestUriInvalid = 10,
    ManifestLoad = 11,
    ManifestDownload = 12,
    ManifestParse = 14,
    ManifestCacheLoad = 15,
    ManifestCacheStore = 16,
    ManifestCacheParse = 17,
    AssetBundleNoLocation = 30,
    AssetBundleDownload = 31,
    AssetBundleCrc = 32,
}

public enum LoadErrorSeverity { Warning, Error }

public readonly record struct LoadError(LoadErrorType Type, LoadErrorSeverity Severity, string Message);
