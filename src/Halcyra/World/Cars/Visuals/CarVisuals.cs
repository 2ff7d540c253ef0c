using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>What one sees of a car that moves: its wheels turn, skids leave marks and smoke, and sparks fly from hits.</summary>
public class CarVisuals : VehicleComponent
{
    /// <summary>Without one of them there is no such effect.</summary>
    public ParticleEffect? ImpactEffectTemplate, TireSmokeTemplate;
    public SkidTrail? SkidTrailTemplate;

    /// <summary>Moves the visible wheels with the sprung ones.</summary>
    public bool UpdateWheelPoses = true;

    /// <summary>Slower hits, in metres per second, show nothing; only hard ones show what lies below the effect's own object.</summary>
    public float MinImpactSpeed = 3, HardImpactSpeed = 8;

    /// <summary>One for each wheel, by its index.</summary>
    SkidTrail?[] skidTrails = [];
    ParticleEffect[] tireSmokes = [];

    /// <summary>Shared by all cars with the same effects.</summary>
    ParticleEffectPool? impactEffectPool;
    WrappedComponentPool<SkidTrail>? skidTrailPool;

    public Car Car { get; private set; } = null!;

    public override void AwakeComponent()
    {
        Car = (Car)Vehicle;
        Car.OnHit += OnCarHit;
        skidTrails = new SkidTrail?[Car.Wheels.Length];
        if (TireSmokeTemplate.Exists()) tireSmokes = [.. Car.Wheels.Select(wheel => SceneObject.Instantiate(TireSmokeTemplate, wheel.Transform))];
        CreatePools();
        foreach (var wheel in Car.Wheels) UpdateWheelPose(wheel);
    }

    protected override void PhysicsTick()
    {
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
    }

    protected override void OnDeactivated()
    {
        foreach (var wheel in Car.Wheels) EndSkidTrail(wheel);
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

    void OnCarHit(ContactPoint point, float speed)
    {
        if (speed < MinImpactSpeed || impactEffectPool is null) return;
        var effect = impactEffectPool.GetNextComponent();
        effect.Stop(clear: true);
        effect.Transform.SetPose(point.Position, Maths.LookRotation(point.Normal));
        effect.Play(withChildren: speed >= HardImpactSpeed);
    }
}
