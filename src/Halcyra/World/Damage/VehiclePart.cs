using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>
/// A part of a vehicle that hits can dent and break off. While it is on the vehicle it isn't solid: the vehicle's own
/// colliders are.
/// </summary>
public abstract class VehiclePart : Component
{
    /// <summary>Solid once it has come off. When none are named, the one on its own object, or a box.</summary>
    public List<Collider> Colliders = [];

    public bool IsInvulnerable, CanDeform = true, CanDetach = true;

    /// <summary>Once it has come off it disappears after so many seconds: those that the vehicle says, unless it has its own.</summary>
    public bool DestroyAfterDetach = true, OverrideDestroyDelay;
    public float DestroyDelay = 3;

    /// <summary>Kilograms, once it has come off.</summary>
    public float Mass = 12;

    [Setting] float maxHealth = 100;
    float health;
    Renderer? renderer;

    public event Action<VehiclePart>? OnBroke, OnDestroyed;

    public Vehicle? Owner { get; private set; }
    public MeshDeformer? MeshDeformer { get; set; }
    public bool HasInitialized { get; private set; }
    public float Health { get => health; set => SetHealth(value); }

    /// <summary>Writing it also heals.</summary>
    public float MaxHealth { get => maxHealth; set => SetMaxHealth(value); }

    public bool IsBroken => MathF.Abs(health) < 0.0001f;

    /// <summary>The space that it takes in the world.</summary>
    public virtual Box Bounds => renderer.OrNull()?.Bounds ?? Box.Around(Transform.Position, default);

    public void SetMaxHealth(float newMaxHealth) => health = maxHealth = newMaxHealth;

    public void SetHealth(float newHealth)
    {
        if (newHealth < health && IsInvulnerable) return;
        bool wasBroken = HasInitialized && IsBroken;
        health = Math.Clamp(newHealth, 0, maxHealth);
        if (IsBroken && !wasBroken) Break();
    }

    public virtual void SetCollidersEnabled(bool areEnabled)
    {
        foreach (var collider in Colliders)
            if (collider.Exists()) collider.IsEnabled = areEnabled;
    }

    public virtual void Initialize()
    {
        if (HasInitialized) return;
        renderer = Get<Renderer>();
        if (Colliders.Count == 0) Colliders.Add(Get<Collider>().OrNull() ?? Object.Add<BoxCollider>());
        SetHealth(maxHealth);
        HasInitialized = true;
    }

    public virtual void SetOwner(Vehicle? owner)
    {
        Owner = owner;
        if (!owner.Exists()) return;
        SetCollidersEnabled(false);
        if (!OverrideDestroyDelay) DestroyDelay = owner.VehicleDamage!.PartDestroyDelay;
    }

    /// <param name="impactVelocity">How fast something came at it, straight into it.</param>
    public virtual void Hit(float damage, Vector3 impactPosition, Vector3 impactVelocity)
    {
        MeshDeformer.OrNull()?.DeformMeshGlobal(impactPosition, impactVelocity);
        if (!IsBroken) SetHealth(health - damage);
    }

    public virtual void Break()
    {
        if (CanDetach && Owner.OrNull()?.VehicleDamage.OrNull() is { LostPartsEarlier: true }) Remove();
        else if (CanDetach) Detach();
        OnBroke.InvokeEach(this);
    }

    /// <summary>Leaves the vehicle where it is, with all that is mounted on it.</summary>
    public virtual void Detach()
    {
        var carried = new List<VehiclePart>();
        Object.GetAll(carried);
        foreach (var part in carried)
            if (part != this) Owner.OrNull()?.VehicleDamage.OrNull()?.RemovePart(part);
        if (TagManager.Instance.OrNull() is { PropLayer: >= 0 } tags) Object.Layer = tags.PropLayer;
        Transform.SetParent(null, keepWorld: true);
        SetCollidersEnabled(true);
        if (DestroyAfterDetach) DestroyLater();
    }

    /// <summary>Gone at once, and nobody sees it fall.</summary>
    public virtual void Remove() => Object.Destroy();

    public virtual void DestroyLater() => Object.Destroy(DestroyDelay);

    protected override void OnCreate() => Initialize();

    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown) OnDestroyed.InvokeEach(this);
    }
}
