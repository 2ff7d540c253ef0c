/*
 * Pushes the loose bodies within a radius, and damages those that have health. Activation only
 * marks the explosion as pending; the next Tick runs Explode, which other code may also call
 * directly. Explode sets the time of disposal, and Tick destroys or disables the object once that
 * time has come. The list of reached bodies and the collider buffer are shared by all explosions.
 */
using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

public sealed class ExplosionDamageSettings
{
    /// <summary>0 only pushes.</summary>
    public int MaxDamage;

    public DamageType DamageType;

    /// <summary>The part of the damage that counts, from the rim at 0 to the centre at 1; otherwise all of it everywhere.</summary>
    public bool UseFallOffCurve;
    public Curve FallOffCurve = Curve.EaseInOut(0, 0.25f, 1, 1);

    /// <summary>Hurts other layers than it pushes.</summary>
    public bool OverrideLayerMask;
    public LayerMask CustomLayerMask = LayerMask.All;
}

public enum ExplosionDisposeMethod { None, Destroy, Disable }

public sealed class ExplosionDisposalSettings
{
    public ExplosionDisposeMethod Method;

    /// <summary>Seconds.</summary>
    public float Delay;
}

/// <summary>Pushes away and hurts what is around it: when its object is switched on, or when it is told to.</summary>
public class Explosion : Component
{
    static readonly List<RigidBody> reached = new(20);

    public LayerMask LayerMask = LayerMask.All;
    public float Radius = 5, Force = 10, UpwardsModifier = 1;
    public ForceMode ForceMode = ForceMode.Impulse;
    public bool PlayOnEnable = true;
    public ExplosionDamageSettings DamageSettings = new();
    public ExplosionDisposalSettings DisposalSettings = new();

    bool isExplosionPending;
    double disposeTime = double.PositiveInfinity;

    public virtual void Explode()
    {
        var detected = PhysicsManager.ColliderBuffer;
        int count = PhysicsWorld.OverlapSphere(Transform.Position, Radius, detected, LayerMask);
        reached.Clear();
        foreach (var collider in detected.AsSpan(0, count))
            if (collider.Body.OrNull() is { IsKinematic: false } body && !reached.Contains(body)) reached.Add(body); // Once, however many colliders it has.
        // Emptied before any body is hurt, because TakeDamage may lead to code that fills the
        // shared buffer again.
        PhysicsManager.ClearColliderBuffer(0, count);
        // Loops over a copy, since the list is static: an explosion set off by TakeDamage would
        // clear it midway.
        foreach (var body in reached.ToArray())
        {
            body.AddExplosion(Force, Transform.Position, Radius, UpwardsModifier, ForceMode);
            if (DamageSettings.MaxDamage > 0) Hurt(body);
        }
        // Exploding again before this time puts the disposal off. With a delay of 0, a pending
        // explosion is disposed of in the same Tick.
        disposeTime = Clock.Time + DisposalSettings.Delay;
    }

    protected override void OnActivated() => isExplosionPending = PlayOnEnable;

    /// <summary>
    /// Drops a disposal still to come, or an object switched on again later would go at the old
    /// time.
    /// </summary>
    protected override void OnDeactivated() => disposeTime = double.PositiveInfinity;

    protected override void Tick()
    {
        if (isExplosionPending) Explode();
        isExplosionPending = false;
        if (Clock.Time < disposeTime) return;
        disposeTime = double.PositiveInfinity;
        if (DisposalSettings.Method == ExplosionDisposeMethod.Destroy) Object.Destroy();
        else if (DisposalSettings.Method == ExplosionDisposeMethod.Disable) Object.IsActive = false;
    }

    void Hurt(RigidBody body)
    {
        var layers = DamageSettings.OverrideLayerMask ? DamageSettings.CustomLayerMask : LayerMask;
        if (!layers.Has(body.Object.Layer) || body.Get<IHealth>().OrNull() is not { } hurt) return;
        // Measured to the body's position, not to its nearest collider, so it can exceed the
        // radius; the clamp then gives 0. At distance 2 of radius 5 it is 0.6.
        float nearness = 1 - Math.Clamp(Vector3.Distance(Transform.Position, body.Transform.Position) / Radius, 0, 1);
        float part = DamageSettings.UseFallOffCurve ? DamageSettings.FallOffCurve[nearness] : 1;
        // Rounds halves to the even number: a part of 0.25 of 50 is 12.5 and deals 12.
        hurt.TakeDamage(new() { DamageType = DamageSettings.DamageType, Damage = (int)MathF.Round(part * DamageSettings.MaxDamage) });
    }
}
