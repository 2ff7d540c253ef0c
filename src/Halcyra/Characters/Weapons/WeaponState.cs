/*
 * Decides when a Weapon fires and loads, as three states that its Tick updates. Idling leads to
 * reloading or firing, and both lead back to idling. The shots themselves come from Weapon.Tick
 * while SetFiring holds IsFiring true.
 */
namespace Halcyra.Characters;

public abstract class WeaponState : State<Weapon, WeaponState>;

/// <summary>Waits for a trigger. Of several, the first one counts.</summary>
public sealed class IdlingState : WeaponState
{
    public override void Update()
    {
        if (Owner.HasPendingAmmoType || Owner.HasReloadInput())
        {
            Owner.ChangeState(Owner.ReloadingState);
            return;
        }
        int pulled = 0;
        while (pulled < Owner.FireModes.Length && !Owner.HasFireInput(pulled)) pulled++;
        if (pulled == Owner.FireModes.Length) return;
        // The mode is set first because FiringState watches the trigger of FireModeId.
        Owner.SetFireMode(pulled);
        if (Owner.CanFire) Owner.ChangeState(Owner.FiringState);
    }
}

public sealed class FiringState : WeaponState
{
    public override void Enter() => Owner.SetFiring(true);

    public override void Update()
    {
        if (!Owner.CanFire || !Owner.HasFireInput(Owner.FireModeId)) Owner.ChangeState(Owner.IdlingState);
    }

    public override void Exit() => Owner.SetFiring(false);
}

public sealed class ReloadingState : WeaponState
{
    double reloadStartTime;

    public override void Enter()
    {
        reloadStartTime = Clock.Time;
        Owner.SetReloading(true);
    }

    public override void Update()
    {
        if (Clock.Time - reloadStartTime >= Owner.ReloadDuration) Owner.ChangeState(Owner.IdlingState);
    }

    /// <summary>
    /// The magazine is filled here, on leaving, since SetReloading(false) calls ReloadImmediate and
    /// lets the weapon fire again.
    /// </summary>
    public override void Exit() => Owner.SetReloading(false);
}
