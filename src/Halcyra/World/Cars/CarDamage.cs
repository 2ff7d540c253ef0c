namespace Halcyra.World;

/// <summary>Makes the wheels parts of a car's damage as well.</summary>
public class CarDamage : VehicleDamage
{
    public float WheelHealth = 10;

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
}
