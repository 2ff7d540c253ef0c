using System.Numerics;

namespace Halcyra.World;

/// <summary>Makes the wheels parts of a car's damage as well, and throws up a car that explodes.</summary>
public class CarDamage : VehicleDamage
{
    public float WheelHealth = 10;

    /// <summary>How an explosion throws the car: metres per second upwards, and radians per second over the side that wasn't hit.</summary>
    public float WreckLeap = 5, WreckRoll = 2.5f;

    readonly List<WheelPart> wheelParts = [];

    /// <summary>Also for the wheels that are on the car already.</summary>
    public bool AreWheelsInvulnerable
    {
        get;
        set
        {
            field = value;
            foreach (var part in wheelParts) part.IsInvulnerable = value;
        }
    } = true;

    public Car? Car { get; private set; }

    public override void AwakeComponent()
    {
        base.AwakeComponent();
        Car = Vehicle as Car;
    }

    public WheelPart AddWheelPart(Wheel wheel)
    {
        var part = wheel.Collider.Object.Add<WheelPart>();
        (part.WheelData, part.MaxHealth, part.IsInvulnerable, part.DestroyAfterDetach) = (wheel, WheelHealth, AreWheelsInvulnerable, true);
        wheelParts.Add(part);
        AddPart(part);
        return part;
    }

    protected override void ConfigureParts()
    {
        base.ConfigureParts();
        if (!Car.Exists()) return;
        foreach (var wheel in Car.Wheels) AddWheelPart(wheel);
    }

    protected override void OnDeath(DamageEvent damageEvent)
    {
        base.OnDeath(damageEvent);
        if (!Vehicle.HasAuthority() || Vehicle.Rigidbody.OrNull() is not { IsKinematic: false } body) return;
        var hitFrom = damageEvent.Instigator.OrNull()?.Object.Transform.Position ?? body.Transform.ToWorld(Vector3.UnitZ);
        bool isFromRight = body.Transform.ToLocal(hitFrom).X > 0;
        body.Velocity += WreckLeap * Vector3.UnitY;
        body.AngularVelocity += (isFromRight ? WreckRoll : -WreckRoll) * body.Transform.Forward;
    }
}
