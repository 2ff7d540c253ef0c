namespace Halcyra.Core;

/// <summary>Where a bundle lies for one platform.</summary>
public sealed class AssetBundleLocation
{
    public AssetBundlePlatform Platform;

    /// <summary>In it {0} stands for the version whose bundles are wanted, {1} for the platform.</summary>
    public string UriFormat = "";

    /// <summary>What the downloaded file must add up to; 0 if anything will do.</summary>
    public uint Crc;

    public bool UseCaching = true;

    /// <summary>Another one makes a copy on this device useless.</summary>
    public uint Version;

    /// <summary>0 if it isn't known.</summary>
    public long SizeBytes;

    /// <summary>None if there is no address that could be one.</summary>
    public Uri? GetUri() => Uri.TryCreate(AssetBundleManager.FormatDownloadUri(UriFormat), UriKind.Absolute, out var uri) ? uri : null;
}
