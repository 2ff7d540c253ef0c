namespace Halcyra.Core;

/// <summary>What the server says about the bundles of a version, on one platform.</summary>
public sealed record AssetBundleManifest(int MatchmakingDomain, AssetBundleDatabase BundleDatabase);
