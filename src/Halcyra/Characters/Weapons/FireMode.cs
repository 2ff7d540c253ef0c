namespace Halcyra.Characters;

/// <summary>One way to fire a weapon. Each has a trigger of its own.</summary>
public sealed class FireMode
{
    public string Name = "Default";

    /// <summary>Seconds from one shot to the next.</summary>
    public float FireRate = 0.25f;
    public float ReloadDuration = 1;
    public LayerMask HitScanLayerMask = LayerMask.All;
    public int MagazineCapacity = 15, AmmoPerShot = 1;
    public bool RequireReloadOnAmmoTypeSwitch = true;

    /// <summary>It fires only these kinds, the first one by choice.</summary>
    public bool RestrictAmmoType;
    public AmmoType[] SupportedAmmoTypes = [];

    double lastShotTime = double.MinValue;

    public bool SupportsAmmoType(AmmoType? type) => !RestrictAmmoType || SupportedAmmoTypes.Contains(type);

    /// <summary>In each frame while it fires. An empty magazine clicks just as often.</summary>
    internal void Update(Weapon weapon)
    {
        if (Clock.Time - lastShotTime < FireRate) return;
        weapon.FireShot(new(AmmoPerShot));
        lastShotTime = Clock.Time;
    }
}
