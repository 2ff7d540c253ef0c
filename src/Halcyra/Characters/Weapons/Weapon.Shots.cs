/*
 * Turns one shot into damage or into a flying projectile. FireMode.Update calls FireShot at its
 * rate of fire; FireShot spends from the Magazine, and the FireType of the loaded AmmoType chooses
 * the ray or the projectile. Both start at Origin and take their damage from Scale, which weakens
 * a shot that was short of ammunition. A ray hurts within the call, while a projectile carries its
 * damage and owner along until it hits.
 */
using Halcyra.World;
using Runtime.Physics;

namespace Halcyra.Characters;

public partial class Weapon
{
    /// <summary>For the shot of the moment, whoever fires it.</summary>
    static readonly RayHit[] raycastHits = new RayHit[100];

    Transform Origin => CustomFireOrigin.OrNull() ?? Muzzle.OrNull() ?? Transform;

    /// <summary>No peer hears where the player of another one aims: his shots are seen there, and hurt nobody.</summary>
    bool IsHarmless => Operator.OrNull()?.Character.OrNull()?.Player.OrNull() is { IsLocallyControlled: false };

    /// <summary>Now, whatever the weapon is doing. With too little in the magazine it is a weaker one.</summary>
    public void FireShot(ShotParameters parameters)
    {
        if (Magazine.Ammo <= 0 || !Magazine.AmmoType.Exists())
        {
            OnFiredEmpty.InvokeEach();
            return;
        }
        int used = Magazine.ConsumeAmmo(parameters.AmmoUsage);
        // With a usage of 4 and 3 left, the intensity is 0.75. The comparison also keeps a usage
        // of 0 from dividing 0 by 0.
        var result = new ShotResult(used, used == parameters.AmmoUsage ? 1 : (float)used / parameters.AmmoUsage);
        if (Magazine.AmmoType.FireType == BulletFireType.HitScan) FireShotHitScan(Magazine.AmmoType.HitScanSettings, result);
        else FireShotProjectile(Magazine.AmmoType.ProjectileSettings, result);
        OnFiredShot.InvokeEach();
    }

    void FireShotHitScan(AmmoHitScanSettings settings, ShotResult result)
    {
        // The ammunition's own mask goes before that of the fire mode; with neither, the ray meets
        // all layers.
        var layers = settings.OverrideLayerMask ? settings.ScanLayerMask : FireMode?.HitScanLayerMask ?? LayerMask.All;
        var line = new Ray(Origin.Position, Origin.Forward);
        int count = 0;
        if (settings.IsPiercing) count = PhysicsWorld.RayCastAll(line, raycastHits, settings.MaxScanDistance, layers);
        else if (PhysicsWorld.RayCast(line, out raycastHits[0], settings.MaxScanDistance, layers)) count = 1;
        int damage = Scale(settings.Damage, result);
        foreach (var hit in raycastHits.AsSpan(0, count))
            if (hit.Body.OrNull()?.Get<Actor>().OrNull() is { } actor) actor.TakeDamage(new PointDamageEvent { Damage = damage, Instigator = Operator.OrNull()?.Character, HitInfo = hit });
        // The array is static, so entries left in it would keep hold of the bodies hit.
        Array.Clear(raycastHits, 0, count);
    }

    void FireShotProjectile(AmmoProjectileSettings settings, ShotResult result)
    {
        if (!settings.ProjectileTemplate.Exists()) return;
        var fired = settings.PoolProjectile ? GetPool(settings).GetNextWrapper().Object : SceneObject.Instantiate(settings.ProjectileTemplate, EffectManager.Instance.OrNull()?.EffectsRoot);
        fired.Transform.SetPose(Origin.Position, Origin.Rotation);
        // A pooled object may still carry the owner and damage of an earlier shot, so all three
        // are set anew.
        var projectile = fired.GetOrAdd<Projectile>();
        (projectile.Owner, projectile.Damage, projectile.IsPooled) = (Operator.OrNull()?.Character, Scale(settings.Damage, result), settings.PoolProjectile);
        projectile.ApplyVelocity(Origin.Forward * settings.ProjectilePropulsionForce);
    }

    /// <summary>All weapons that fire the same thing share it.</summary>
    static SceneObjectPool GetPool(AmmoProjectileSettings settings) =>
        PoolingManager.Instance.TryGetPool(settings.ProjectileTemplate!, out SceneObjectPool? known) ? known
            : new(new PoolingProfile(settings.PoolSize, autoExpand: true), EffectManager.Instance.OrNull()?.EffectsRoot, settings.ProjectileTemplate);

    /// <summary>
    /// A harmless shot still hits, but with 0. Otherwise 10 at an intensity of 0.75 is 7.5, which
    /// rounds to the even 8.
    /// </summary>
    int Scale(int damage, ShotResult result) => IsHarmless ? 0 : (int)MathF.Round(damage * result.Intensity);
}
