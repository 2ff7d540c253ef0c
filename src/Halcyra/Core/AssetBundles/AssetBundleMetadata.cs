namespace Halcyra.Core;

/// <summary>What is known about one bundle. The manifest makes these records, and designer data may name bundles by others with the same id.</summary>
public sealed class AssetBundleMetadata : DataAsset, IEquatable<AssetBundleMetadata>
{
    public new string Id = "BUNDLE_ID_001";
    public AssetBundleLocation[] Locations = [];

    public AssetBundleMetadata() => Name = "Example Bundle";

    /// <summary>None until it is loaded.</summary>
    public AssetBundle? AssetBundle { get; internal set; }

    /// <summary>For the platform that runs.</summary>
    public AssetBundleLocation? GetLocation() => GetLocation(AssetBundleManager.AssetBundlePlatform);

    public AssetBundleLocation? GetLocation(AssetBundlePlatform platform) => Array.Find(Locations, location => location.Platform == platform);

    public bool Equals(AssetBundleMetadata? other) => other.Exists() && other.Id == Id;

    public override bool Equals(object? other) => Equals(other as AssetBundleMetadata);

    public override int GetHashCode() => Id.GetHashCode();
}

/// <summary>All bundles that belong to a version of the game.</summary>
public sealed class AssetBundleDatabase : DataAsset
{
    public AssetBundleMetadata[] Bundles = [];
}
