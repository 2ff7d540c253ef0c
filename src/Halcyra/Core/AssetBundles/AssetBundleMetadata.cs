namespace Halcyra.Core;

/// <summary>What the manifest says about one bundle.</summary>
public sealed record AssetBundleMetadata
{
    public string Id = "";
    public string Name = "";

    /// <summary>None if the manifest gives no address that could be one.</summary>
    public Uri? Uri;

    /// <summary>What the downloaded file must add up to, if the manifest says so.</summary>
    public uint? Crc;

    public bool UseCaching;
    public uint Version;

    /// <summary>0 if it isn't known.</summary>
    public long SizeBytes;

    /// <summary>The id alone counts: game data names a bundle by it long before there is a manifest.</summary>
    public bool Equals(AssetBundleMetadata? other) => other is not null && other.Id == Id;

    public override int GetHashCode() => Id.GetHashCode();
}
