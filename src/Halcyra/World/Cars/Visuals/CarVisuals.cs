using System.Numerics;
using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>
/// What one sees of a car: its wheels turn, skids leave marks and smoke, sparks fly from hits. Nearly wrecked it smokes, and a
/// wreck explodes and burns.
/// </summary>
public class CarVisuals : VehicleVisuals
{
    const string EngineSmokePath = "FX/car_smoke";

    /// <summary>Without one of them there is no such effect.</summary>
    public ParticleEffect? ImpactEffectTemplate, TireSmokeTemplate, ExplosionTemplate, WreckFireTemplate;
    public SkidTrail? SkidTrailTemplate;

    /// <summary>The engine smokes below this part of the car's health.</summary>
    public float ShowEngineSmokeAtHealth = 0.2f;

    /// <summary>Moves the visible wheels with the sprung ones.</summary>
    public bool UpdateWheelPoses = true;

    /// <summary>Slower hits, in metres per second, show nothing; only hard ones show what lies below the effect's own object.</summary>
    public float MinImpactSpeed = 3, HardImpactSpeed = 8;

    /// <summary>Metres per second of a hit that looks as its effect says; slower and faster ones are smaller and larger, within these bounds.</summary>
    public float FullImpactSpeed = 16;
    public Vector2 ImpactSizeRange = new(0.7f, 1.5f);

    /// <summary>Seconds that an explosion is to be seen, and smoke where a wreck was taken away.</summary>
    const float ExplosionTime = 5, SmokeTime = 3.5f;

    /// <summary>One for each wheel, by its index.</summary>
    SkidTrail?[] skidTrails = [];
    ParticleEffect[] tireSmokes = [];

    /// <summary>Shared by all cars with the same effects.</summary>
    ParticleEffectPool? impactEffectPool;
    WrappedComponentPool<SkidTrail>? skidTrailPool;

    public Car Car { get; private set; } = null!;

    /// <summary>Hangs on the engine.</summary>
    public ParticleEffect? EngineSmoke { get; set; }

    /// <summary>Burns until the wreck is taken away. It goes along, yet flames rise however the wreck lies.</summary>
    public ParticleEffect? WreckFire { get; private set; }
    ParticleEffect? explosion;

    public override void AwakeComponent()
    {
        base.AwakeComponent();
        Car = (Car)Vehicle;
        Car.OnDeath += OnDeath;
        CreateEngineSmokeEffect();
        skidTrails = new SkidTrail?[Car.Wheels.Length];
        if (TireSmokeTemplate.Exists()) tireSmokes = [.. Car.Wheels.Select(wheel => SceneObject.Instantiate(TireSmokeTemplate, wheel.Transform))];
        CreatePools();
        foreach (var wheel in Car.Wheels) UpdateWheelPose(wheel);
    }

    /// <summary>One that comes as a wreck burns without a bang.</summary>
    protected override void OnStart()
    {
        if (!Car.IsAlive) Burn();
    }

    protected override void PhysicsTick()
    {
        SetSmokeEnabled(Car.IsAlive && Car.Health < Car.MaxHealth * ShowEngineSmokeAtHealth);
        foreach (var wheel in Car.Wheels)
        {
            UpdateWheelPose(wheel);
            UpdateSkidTrail(wheel);
            if (tireSmokes.Length > 0) UpdateTireSmoke(wheel);
        }
    }

    /// <summary>Here the car stands where it is drawn.</summary>
    protected override void LateTick()
    {
        foreach (var wheel in Car.Wheels)
        {
            if (!wheel.IsSkidding) continue;
            if (skidTrails[wheel.Index].OrNull() is { } trail) trail.Transform.Position = BaseOf(wheel);
            if (tireSmokes.Length > 0) tireSmokes[wheel.Index].Transform.Position = BaseOf(wheel);
        }
        if (WreckFire.Exists()) WreckFire.Transform.Position = Hearth.Position;
        if (explosion.Exists()) explosion.Transform.Position = Hearth.Position;
    }

    protected override void OnDeactivated()
    {
        foreach (var wheel in Car.Wheels) EndSkidTrail(wheel);
    }

    /// <summary>The smoke drifts off.</summary>
    protected override void OnRemoved()
    {
        if (!WreckFire.Exists()) return;
        WreckFire.Stop();
        WreckFire.Object.Destroy(SmokeTime);
    }

    protected virtual void UpdateWheelPose(Wheel wheel)
    {
        if (UpdateWheelPoses) wheel.UpdatePose();
    }

    protected virtual void UpdateTireSmoke(Wheel wheel)
    {
        var smoke = tireSmokes[wheel.Index];
        if (wheel.IsSkidding && !smoke.IsEmitting) smoke.Play();
        else if (!wheel.IsSkidding && smoke.IsEmitting) smoke.Stop();
    }

    protected virtual void SetSmokeEnabled(bool isEnabled)
    {
        if (!EngineSmoke.Exists() || EngineSmoke.IsEmitting == isEnabled) return;
        if (isEnabled) EngineSmoke.Play();
        else EngineSmoke.Stop();
    }

    protected virtual void CreateEngineSmokeEffect()
    {
        if (Car.Model.OrNull()?.EngineTransform.OrNull() is not { } engine)
        {
            Log.Warning($"No engine transform set for car \"{Name}\".", this);
            return;
        }
        if (ResourcesManager.Load<ParticleEffect>(EngineSmokePath, ResourcesManager.LoadMode.GameAssetsOnly).OrNull() is not { } template)
        {
            Log.Warning($"Could not find car smoke effect at path \"{EngineSmokePath}\".", this);
            return;
        }
        EngineSmoke = SceneObject.Instantiate(template, engine);
        EngineSmoke.Stop();
    }

    protected virtual void OnDeath(DamageEvent damageEvent)
    {
        if (ExplosionTemplate.Exists())
        {
            explosion = SceneObject.Instantiate(ExplosionTemplate, Hearth.Position, Quaternion.Identity);
            explosion.Object.Destroy(ExplosionTime);
        }
        Burn();
    }

    Transform Hearth => Car.Model.OrNull()?.EngineTransform.OrNull() ?? Car.Transform;

    void Burn()
    {
        if (WreckFire.Exists()) return;
        if (WreckFireTemplate.Exists()) WreckFire = SceneObject.Instantiate(WreckFireTemplate, Hearth.Position, Maths.LookRotation(Vector3.UnitY, Vector3.UnitZ));
        StartRoutine(Char());
    }

    /// <summary>The fire spreads from part to part. All of them at once would take too long for one step.</summary>
    IEnumerator<Wait> Char()
    {
        foreach (var part in Car.Model.OrNull()?.Parts ?? [])
        {
            part.OrNull()?.MeshDeformer.OrNull()?.Char();
            yield return Wait.PhysicsStep;
        }
    }

    void CreatePools()
    {
        var pools = PoolingManager.Instance;
        if (ImpactEffectTemplate.Exists() && !pools.TryGetPool(ImpactEffectTemplate, out impactEffectPool))
            impactEffectPool = new(new(startingCapacity: 10, autoExpand: true), null, ImpactEffectTemplate);
        if (!SkidTrailTemplate.Exists() || pools.TryGetPool(SkidTrailTemplate, out skidTrailPool)) return;
        var profile = new PoolingProfile(startingCapacity: 20, autoExpand: true);
        (profile.CapacitySettings.LimitCapacity, profile.CapacitySettings.MaxCapacity) = (true, 200);
        skidTrailPool = new(profile, null, SkidTrailTemplate);
    }

    /// <summary>Every skid has a trail of its own.</summary>
    void UpdateSkidTrail(Wheel wheel)
    {
        if (!wheel.IsSkidding) EndSkidTrail(wheel);
        else if (!skidTrails[wheel.Index].Exists()) skidTrails[wheel.Index] = BeginSkidTrail(wheel);
    }

    SkidTrail? BeginSkidTrail(Wheel wheel)
    {
        var trail = skidTrailPool?.GetNextComponent();
        if (trail.Exists()) trail.Transform.Position = BaseOf(wheel);
        return trail;
    }

    void EndSkidTrail(Wheel wheel)
    {
        skidTrails[wheel.Index].OrNull()?.Stop();
        skidTrails[wheel.Index] = null;
    }

    /// <summary>Where the tyre touches the ground, just above it.</summary>
    static Vector3 BaseOf(Wheel wheel)
    {
        var (contact, up, hub) = (wheel.Collider.Contact, wheel.Transform.Up, wheel.Transform.Position);
        return hub - up * (Vector3.Dot(hub - contact.Point, contact.Normal) / Vector3.Dot(up, contact.Normal)) + 0.02f * contact.Normal;
    }

    protected override void OnHit(CollisionDamageEvent hit)
    {
        float speed = hit.Velocity.Length();
        if (speed < MinImpactSpeed || impactEffectPool is null) return;
        var effect = impactEffectPool.GetNextComponent();
        effect.Stop(clear: true);
        effect.Transform.SetPose(hit.Point, Maths.LookRotation(hit.Velocity));
        effect.Play(withChildren: speed >= HardImpactSpeed, Math.Clamp(speed / FullImpactSpeed, ImpactSizeRange.X, ImpactSizeRange.Y));
    }
}
