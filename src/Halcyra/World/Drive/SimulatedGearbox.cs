using System.Globalization;
using System.Numerics;
using System.Text;

namespace Halcyra.World;

/// <summary>Good for a band of speeds, given in parts of the car's top speed.</summary>
public sealed class SimulatedGear : Gear
{
    public Vector2 SpeedRange = new(0, 0.2f);
    public float TorqueMultiplier = 1;
}

/// <summary>Shifts by itself: up when the engine turns fast, down when it turns slowly.</summary>
public sealed class SimulatedGearbox : DynamicGearbox<SimulatedGear>
{
    /// <summary>The progress of the engine's revolutions at which it shifts.</summary>
    public float ShiftDownThreshold = 0.2f, ShiftUpThreshold = 0.7f;

    /// <summary>
    /// The engine slows down during a shift. Until it turns as the new gear demands, that isn't judged, or one shift
    /// down would set off the next.
    /// </summary>
    bool isCatchingUp;

    public (float Low, float High) GetGearSpeedRangeKmh() => GetGearSpeedRangeKmh(Gear!);

    public (float Low, float High) GetGearSpeedRangeKmh(SimulatedGear gear)
    {
        float top = DriveSystem.Engine!.MaxSpeedKmh;
        return (gear.SpeedRange.X * top, gear.SpeedRange.Y * top);
    }

    public override void Tick()
    {
        bool wasShifting = IsShifting;
        base.Tick();
        if (!wasShifting) UpdateAutoShifting(); // The engine hasn't seen the new gear yet.
    }

    public override void AppendDebug(StringBuilder text)
    {
        base.AppendDebug(text);
        var (low, high) = GetGearSpeedRangeKmh();
        var culture = CultureInfo.CurrentCulture;
        text.AppendFormat(culture, "{0} ({1} km/h to {2} km/h)\n", Gear!.Name, low, high);
        text.AppendFormat(culture, "Shift down at {0} km/h.\nShift up at {1} km/h.\n\n",
            MathF.Round(Maths.Lerp(low, high, ShiftDownThreshold)), MathF.Round(Maths.Lerp(low, high, ShiftUpThreshold)));
        foreach (var gear in Gears)
        {
            (low, high) = GetGearSpeedRangeKmh(gear);
            text.AppendFormat(culture, "{0}\t{1:n0} km/h to {2:n0} km/h\ttorque x{3:0.00}\n", gear.Name, low, high, gear.TorqueMultiplier);
        }
    }

    protected override bool GetIsAutomatic() => true;

    protected override float GetTorqueInternal() => DriveSystem.Engine!.GetTorque() * Gear!.TorqueMultiplier;

    protected override void OnShiftCompletedInternal(int gearIndex)
    {
        base.OnShiftCompletedInternal(gearIndex);
        isCatchingUp = true;
    }

    protected override void CreateDefaultGears()
    {
        Gears =
        [
            MakeGear("Gear 1", 0, 0.2f, 1),
            MakeGear("Gear 2", 0.033f, 0.4f, 0.85f),
            MakeGear("Gear 3", 0.067f, 0.533f, 0.8f),
            MakeGear("Gear 4", 0.133f, 0.8f, 0.75f),
            MakeGear("Gear 5", 0.267f, 1, 0.7f),
        ];
        ReverseGear = MakeGear("Reverse", 0, -1, -1);
    }

    static SimulatedGear MakeGear(string name, float low, float high, float torque) =>
        new() { Name = name, SpeedRange = new(low, high), TorqueMultiplier = torque };

    void UpdateAutoShifting()
    {
        var engine = DriveSystem.Engine!;
        isCatchingUp &= engine is SimulatedEngine { HasReachedTarget: false };
        if (isCatchingUp) return;
        if (engine.RpmProgress < ShiftDownThreshold && CanShift(-1, false)) ShiftTo(GearIndex - 1);
        else if (engine.RpmProgress > ShiftUpThreshold && CanShift(1, false)) ShiftTo(GearIndex + 1);
    }
}
