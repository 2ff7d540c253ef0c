/*
 * Fires, reloads and switches a weapon in front of a target five units away, and checks ammo,
 * health and pooling. The constructor sets up two kinds of ammo, two fire modes and a stocked
 * operator before it activates the gun. Tests press a trigger by the index of its fire mode and
 * let time pass, while the weapon's events count shots and clicks.
 */
using Halcyra.Characters;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.Characters;

public class WeaponTests : HostTest
{
    readonly Weapon weapon;
    readonly AmmoType nails = DataAsset.Create<AmmoType>(), balls = DataAsset.Create<AmmoType>();
    readonly Actor target = SceneObject.Create("Target").Add<Actor>();
    int shots, clicks;

    public WeaponTests()
    {
        HalcyraCore.KickStart();
        (balls.NumId, balls.FireType, balls.ProjectileSettings.ProjectilePropulsionForce) = (1, BulletFireType.Projectile, 20);
        var ball = new SceneObject("Ball");
        ball.Add<SphereCollider>().Radius = 0.1f;
        ball.Add<Projectile>().Lifetime = 1;
        balls.ProjectileSettings.ProjectileTemplate = ball;
        target.Transform.Position = new(0, 0, 5);
        target.Object.Add<BoxCollider>();
        target.Object.Add<RigidBody>().UsesGravity = false;
        var gun = SceneObject.Create("Gun");
        gun.IsActive = false;
        weapon = gun.Add<Weapon>();
        weapon.DefaultAmmoType = nails;
        // Mode 0 spends 3 nails a shot from a magazine of 5, so its second shot finds only 2. Mode
        // 1 takes nothing but balls.
        weapon.FireModes = [new() { MagazineCapacity = 5, AmmoPerShot = 3 }, new() { RestrictAmmoType = true, SupportedAmmoTypes = [balls], ReloadDuration = 0.5f }];
        weapon.Operator = SceneObject.Create("Hand").Add<WeaponOperator>();
        weapon.Operator.AmmoStorage.SetAmmo(7, nails);
        weapon.Operator.AmmoStorage.SetAmmo(2, balls);
        gun.IsActive = true;
        weapon.OnFiredShot += () => shots++;
        weapon.OnFiredEmpty += () => clicks++;
        Pass(0.1);
    }

    [Fact]
    public void A_held_trigger_fires_at_its_rate_until_it_only_clicks()
    {
        weapon.SetFireInput(0, 1);
        Pass(1.1);
        // Five attempts fit into 1.1 seconds: two empty the magazine, three only click.
        Assert.Equal((2, 3), (shots, clicks));
        Assert.Equal(100 - 10 - 7, target.Health); // The second shot had two nails for three.
        weapon.SetFireInput(0, 0);
        weapon.ReloadAxis.Value = 1;
        Pass(0.1);
        weapon.ReloadAxis.Value = 0;
        Pass(0.5);
        // The reload is still under way here. When it ends, the magazine has the 2 nails that were
        // left of 7 after the first 5 were loaded.
        Assert.Equal(0, weapon.Magazine.Ammo);
        Pass(0.6);
        Assert.Equal((2, 0), (weapon.Magazine.Ammo, weapon.Operator!.AmmoStorage.GetTotalAmmo(nails)));
    }

    [Fact]
    public void What_is_loaded_counts_as_the_new_kind_in_a_mode_added_later()
    {
        weapon.AddFireMode(new() { MagazineCapacity = 6, AmmoPerShot = 6 }, 3);
        weapon.SetFireMode(2);
        // No mode has the index 2, so the request leaves mode 0 in force.
        Assert.Equal(0, weapon.FireModeId);
        weapon.SetFireMode(3);
        weapon.SwitchAmmoTypeImmediate(balls);
        // The 5 loaded nails count as balls, and one of the 2 stored balls fills the magazine to
        // 6, which leaves 1.
        Assert.Equal((balls, 6, 1), (weapon.Magazine.AmmoType, weapon.Magazine.Ammo, weapon.Operator!.AmmoStorage.GetTotalAmmo(balls)));
    }

    [Fact]
    public void A_ball_hurts_once_and_goes_back_to_its_pool()
    {
        weapon.Magazine.ConsumeAmmo(5);
        weapon.SetFireInput(1, 1);
        Pass(0.1);
        weapon.SetFireInput(1, 0);
        Pass(0.7);
        weapon.FireShot(new(1));
        Pass(0.9);
        Assert.Equal(80, target.Health);
        Assert.True(PoolingManager.Instance.TryGetPool(balls.ProjectileSettings.ProjectileTemplate!, out SceneObjectPool? pool));
        // The last ball was fired 0.9 seconds ago and lives for 1, so it is still counted.
        Assert.Equal(1, pool.Count);
        Pass(1.5);
        Assert.Equal(0, pool.Count);
    }
}
