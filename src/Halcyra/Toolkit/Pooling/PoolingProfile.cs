namespace Halcyra.Toolkit;

public enum PoolSharingMethod
{
    /// <summary>Only its owner knows the pool.</summary>
    Isolated,

    /// <summary>Everybody who uses the template finds the pool by it.</summary>
    Shared,
}

/// <summary>The settings of a pool, which may change while it is in use.</summary>
public sealed class PoolingProfile
{
    public PoolSharingMethod SharingMethod = PoolSharingMethod.Shared;

    /// <summary>Without it the pool ends with the scene.</summary>
    public bool PersistThroughSceneChanges;

    public PoolLifetimeSettings LifetimeSettings = new();
    public PoolCapacitySettings CapacitySettings = new();

    public PoolingProfile() { }

    public PoolingProfile(int startingCapacity, bool autoExpand) =>
        (CapacitySettings.StartingCapacity, CapacitySettings.AutoExpand) = (startingCapacity, autoExpand);
}

public sealed class PoolLifetimeSettings
{
    public bool LimitLifetime;

    /// <summary>Seconds without a request after which the pool ends.</summary>
    public float MaxLifetime = 120;
}

public sealed class PoolCapacitySettings
{
    public int StartingCapacity = 5;

    /// <summary>A pool that may not grow takes back the item that has been out longest.</summary>
    public bool AutoExpand = true;

    /// <summary>Growth as a fraction of the items there are.</summary>
    public float ExpandPercentage = 0.5f;

    public bool LimitCapacity;
    public int MaxCapacity;
}

/// <summary>A profile with a file of its own.</summary>
public sealed class PoolingProfileAsset : DataAsset
{
    public PoolingProfile Profile = new();
}
