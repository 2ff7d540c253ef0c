using System.Numerics;
using Halcyra.Core;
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

    /// <summary>Slower hits, in metres per second, show nothing.</summary>
    public float MinImpactSpeed = 3;

    /// <summary>One for each wheel, by its index.</summary>
    SkidTrail?[] skidTrails = [];
    ParticleEffect[] tireSmokes = [];

    ParticleEffectPool? impactEffectPool;

    public Car Car { get; private set; } = null!;

    public override void AwakeComponent()
    {
        Car = (Car)Vehicle;
        Car.OnHit += OnCarHit;
        if (SkidTrailTemplate.Exists()) skidTrails = new SkidTrail?[Car.Wheels.Length];
        if (TireSmokeTemplate.Exists()) tireSmokes = [.. Car.Wheels.Select(wheel => SceneObject.Instantiate(TireSmokeTemplate, wheel.Transform))];
        if (ImpactEffectTemplate.Exists() && !PoolingManager.Instance.TryGetPool(ImpactEffectTemplate, out impactEffectPool))
            impactEffectPool = new(new(startingCapacity: 10, autoExpand: true), null, ImpactEffectTemplate);
        foreach (var wheel in Car.Wheels) UpdateWheelPose(wheel);
    }

    protected override void PhysicsTick()
    {
        foreach (var wheel in Car.Wheels)
        {
            UpdateWheelPose(wheel);
            if (skidTrails.Length > 0) UpdateSkidTrail(wheel);
            if (tireSmokes.Length > 0) UpdateTireSmoke(wheel);
        }
    }

    protected virtual void UpdateWheelPose(Wheel wheel)
    {
        if (UpdateWheelPoses) wheel.UpdatePose();
    }

    protected virtual void UpdateTireSmoke(Wheel wheel)
    {
        var smoke = tireSmokes[wheel.Index];
        if (wheel.IsSkidding) PlaceAtWheelBase(smoke, wheel);
        if (wheel.IsSkidding && !smoke.IsEmitting) smoke.Play();
        else if (!wheel.IsSkidding && smoke.IsEmitting) smoke.Stop();
    }

    /// <summary>Every skid has a trail of its own.</summary>
    void UpdateSkidTrail(Wheel wheel)
    {
        ref var trail = ref skidTrails[wheel.Index];
        if (wheel.IsSkidding)
        {
            if (!trail.Exists()) trail = SceneObject.Instantiate(SkidTrailTemplate!, wheel.Transform);
            PlaceAtWheelBase(trail, wheel);
        }
        else if (trail.Exists())
        {
            trail.Stop();
            trail = null;
        }
    }

    /// <summary>Where the tyre touches the ground, just above it.</summary>
    static void PlaceAtWheelBase(Component effect, Wheel wheel)
    {
        var contact = wheel.Collider.Contact;
        effect.Transform.Position = contact.Point + 0.02f * contact.Normal;
    }

    void OnCarHit(ContactPoint point, float speed)
    {
        if (speed < MinImpactSpeed || impactEffectPool is null) return;
        var effect = impactEffectPool.GetNextComponent();
        effect.Transform.SetPose(point.Position, Maths.LookRotation(point.Normal));
        effect.Play(); // Anew, from here.
    }
}
