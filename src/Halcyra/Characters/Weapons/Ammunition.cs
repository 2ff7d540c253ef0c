namespace Halcyra.Characters;

/// <summary>What one shot asks of the magazine.</summary>
public readonly record struct ShotParameters(int AmmoUsage);

/// <summary>What it got, and the part of its damage that is left with that.</summary>
public readonly record struct ShotResult(int AmmoUsed, float Intensity);

public enum BulletFireType { HitScan, Projectile }

/// <summary>A kind of ammunition. Its number is its place in every stock.</summary>
public sealed class AmmoType : DataAsset
{
    public int NumId;
    public BulletFireType FireType;
    public AmmoHitScanSettings HitScanSettings = new();
    public AmmoProjectileSettings ProjectileSettings = new();
}

/// <summary>It hits at once whatever <see cref="World.Actor"/> is in the line of fire.</summary>
public sealed class AmmoHitScanSettings
{
    /// <summary>In metres.</summary>
    public float MaxScanDistance = 100;
    public int Damage = 10;

    /// <summary>Goes through everything, and hurts for each collider on its way.</summary>
    public bool IsPiercing;

    /// <summary>Otherwise the weapon says what it hits.</summary>
    public bool OverrideLayerMask;
    public LayerMask ScanLayerMask = LayerMask.All;
}

/// <summary>It flies.</summary>
public sealed class AmmoProjectileSettings
{
    public SceneObject? ProjectileTemplate;
    public bool PoolProjectile = true;
    public int PoolSize = 10;

    /// <summary>Metres per second.</summary>
    public float ProjectilePropulsionForce = 5;
    public int Damage = 20;
}

/// <summary>What somebody carries for his weapons, by the numbers of the kinds.</summary>
public sealed class AmmoStorage
{
    public int MaxAmmoPerType = 9999;
    public bool HasUnlimitedAmmo;

    /// <summary>What there is at first.</summary>
    public int[] StartingAmmo = [];

    readonly FlexibleArray<int> ammoPerType = new();

    public int GetTotalAmmo(AmmoType type) => HasUnlimitedAmmo ? MaxAmmoPerType : type.NumId >= 0 && type.NumId < ammoPerType.Length ? ammoPerType[type.NumId] : 0;

    public void SetAmmo(int amount, AmmoType type) => ammoPerType[type.NumId] = Math.Clamp(amount, 0, MaxAmmoPerType);

    public void AddAmmo(int amount, AmmoType type)
    {
        if (amount > 0) SetAmmo(GetTotalAmmo(type) + amount, type);
    }

    /// <returns>How much there was of it.</returns>
    public int ConsumeAmmo(int amount, AmmoType type)
    {
        if (HasUnlimitedAmmo || amount <= 0) return Math.Max(amount, 0);
        int taken = Math.Min(GetTotalAmmo(type), amount);
        if (taken > 0) SetAmmo(GetTotalAmmo(type) - taken, type);
        return taken;
    }

    internal void Fill()
    {
        for (int i = 0; i < StartingAmmo.Length; i++) ammoPerType[i] = Math.Clamp(StartingAmmo[i], 0, MaxAmmoPerType);
    }
}

/// <summary>What is loaded, all of one kind.</summary>
public sealed class Magazine
{
    public int Capacity;
    public AmmoType? AmmoType;

    public int Ammo { get; private set; }

    public int ConsumeAmmo(int amount)
    {
        int taken = Math.Min(amount, Ammo);
        Ammo -= taken;
        return taken;
    }

    public void ReplenishAmmo(int amount)
    {
        if (amount > 0) Ammo = Math.Clamp(Ammo + amount, 0, Capacity);
    }
}
