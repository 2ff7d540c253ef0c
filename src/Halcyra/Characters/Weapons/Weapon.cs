using Halcyra.Controls;

namespace Halcyra.Characters;

/// <summary>Fires as long as a trigger is held, and loads from the stock of its <see cref="WeaponOperator"/>.</summary>
public partial class Weapon : Component
{
    /// <summary>Where shots come from, unless they come from somewhere else.</summary>
    public Transform? Muzzle, CustomFireOrigin;

    /// <summary>Without one it is never loaded.</summary>
    public WeaponOperator? Operator;

    /// <summary>A trigger counts as pulled beyond this.</summary>
    public float TriggerSensitivity = 0.75f;
    public AmmoType? DefaultAmmoType;
    public FireMode[] FireModes = [];

    AmmoType? pendingAmmoType;
    InputAxis[] fireInputs = [];
    StateMachine<Weapon, WeaponState> stateMachine = null!;

    public event Action? OnFireStarted, OnFireEnded, OnFiredShot, OnFiredEmpty, OnReloading;

    public Magazine Magazine { get; } = new();
    public InputAxis ReloadAxis { get; } = new();

    /// <summary>Other ammunition comes with the next load.</summary>
    public bool HasPendingAmmoType => pendingAmmoType.Exists();

    /// <summary>Not while it is being loaded.</summary>
    public bool CanFire { get; set; } = true;

    public FireMode? FireMode { get; private set; }
    public int FireModeId { get; private set; } = -1;
    public bool IsFiring { get; private set; }
    public bool IsReloading { get; private set; }

    public WeaponState? CurrentState => stateMachine.CurrentState;
    public IdlingState IdlingState { get; } = new();
    public FiringState FiringState { get; } = new();
    public ReloadingState ReloadingState { get; } = new();

    public float ReloadDuration => FireMode?.ReloadDuration ?? 0;

    public float GetFireInput(int index) => (uint)index < fireInputs.Length ? fireInputs[index].Value : 0;
    public bool HasFireInput(int index) => GetFireInput(index) > TriggerSensitivity;
    public bool HasReloadInput() => ReloadAxis.Value >= 0.1f;

    public void SetFireInput(int index, float value)
    {
        if ((uint)index < fireInputs.Length) fireInputs[index].Value = value;
    }

    public void ChangeState(WeaponState state) => stateMachine.ChangeState(state);

    /// <summary>One that can't fire what is loaded gets something else, at once or with the next load.</summary>
    public void SetFireMode(int id)
    {
        if (id == FireModeId || !HasFireMode(id)) return;
        (FireModeId, FireMode) = (id, FireModes[id]);
        if (FireMode.SupportsAmmoType(Magazine.AmmoType)) return;
        if (FireMode.SupportedAmmoTypes is not [var first, ..])
        {
            Log.Warning($"FireMode \"{FireMode.Name}\" has restricted its ammo types but no supported ammo types are provided.", this);
            return;
        }
        SwitchAmmoType(first);
        if (!FireMode.RequireReloadOnAmmoTypeSwitch) ReloadImmediate();
    }

    public bool HasFireMode(int id) => (uint)id < FireModes.Length && FireModes[id] is not null;

    /// <summary>In the place of the one with that number. Beyond those that the weapon was made with it has no trigger: <see cref="SetFireMode"/> chooses it.</summary>
    public void AddFireMode(FireMode mode, int index)
    {
        if (index >= FireModes.Length) Array.Resize(ref FireModes, index + 1);
        FireModes[index] = mode;
        if (FireMode is null) SetFireMode(index);
    }

    /// <summary>With the next load.</summary>
    public void SwitchAmmoType(AmmoType type)
    {
        if (type != Magazine.AmmoType) pendingAmmoType = type;
    }

    public void SwitchAmmoTypeImmediate(AmmoType type)
    {
        SwitchAmmoType(type);
        ReloadImmediate();
    }

    /// <summary>What is still loaded counts as the new kind.</summary>
    public void ReloadImmediate()
    {
        if (!Operator.Exists() || FireMode is null) return;
        if (pendingAmmoType.Exists()) (Magazine.AmmoType, pendingAmmoType) = (pendingAmmoType, null);
        Magazine.Capacity = FireMode.MagazineCapacity;
        if (Magazine.AmmoType.Exists()) Magazine.ReplenishAmmo(Operator.AmmoStorage.ConsumeAmmo(Magazine.Capacity - Magazine.Ammo, Magazine.AmmoType));
    }

    internal void SetFiring(bool isFiring)
    {
        if (IsFiring == isFiring) return;
        IsFiring = isFiring;
        (isFiring ? OnFireStarted : OnFireEnded).InvokeEach();
    }

    internal void SetReloading(bool isReloading)
    {
        if (IsReloading == isReloading) return;
        (IsReloading, CanFire) = (isReloading, !isReloading);
        if (isReloading) OnReloading.InvokeEach();
        else ReloadImmediate();
    }

    protected override void OnCreate()
    {
        Magazine.AmmoType = DefaultAmmoType;
        fireInputs = [.. FireModes.Select(_ => new InputAxis())];
        SetFireMode(0);
        stateMachine = new(this, IdlingState);
        ReloadImmediate();
    }

    protected override void Tick()
    {
        stateMachine.Update();
        if (IsFiring) FireMode?.Update(this);
    }
}
