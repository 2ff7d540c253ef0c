namespace Halcyra.World;

/// <summary>Makes the wheels parts of a car's damage as well.</summary>
public class CarDamage : VehicleDamage
{
    public bool AreWheelsInvulnerable = true;
    public float WheelHealth = 10;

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
        AddPart(part);
        return part;
    }

    protected override void ConfigureParts()
    {
        base.ConfigureParts();
        if (!Car.Exists()) return;
        foreach (var wheel in Car.Wheels) AddWheelPart(wheel);
    }
}
