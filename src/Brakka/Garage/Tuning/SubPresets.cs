/*
 * Mixes two presets of a car, one group of settings to a class, and writes the outcome to the car.
 * LerpedApplyTo runs on the low preset and gets the high one as an argument; level 0 stands for
 * the low values and level 1 for the high ones. Which of the six levels counts is chosen for each
 * group, and in some groups for each value. Switches and types can't be mixed, so they are taken
 * over whole, mostly from the high preset. Where the car has to act on new values, its method is
 * called after they are written.
 */
using Brakka.World;
using Halcyra.World;

namespace Brakka.Garage;

/// <summary>
/// The levels play no part here, since there is nothing between two types: the car gets the high
/// preset's type even at level 0.
/// </summary>
public sealed class DifferentialPreset : CarSubPreset<DifferentialPreset>
{
    public DifferentialSetup DifferentialSetup = new();

    protected override void LerpedApplyTo(BrakkaCar car, DifferentialPreset high, StatLevels levels)
    {
        var (from, to, target) = (DifferentialSetup, high.DifferentialSetup, car.DifferentialSetup);
        // Must be asked before the type is overwritten below; afterwards the two would be equal
        // and ConfigureDifferential would never run.
        bool hasChanged = target.Type != to.Type;
        // One of the two presets is enough to turn this on, unlike the type, which the high one
        // decides alone.
        target.AutoConfigureDifferential = from.AutoConfigureDifferential || to.AutoConfigureDifferential;
        target.Type = to.Type;
        if (hasChanged) car.ConfigureDifferential();
        // A mismatch is only reported: the values above are already on the car by now.
        if (from.AutoConfigureDifferential != to.AutoConfigureDifferential)
            Log.Warning($"Differential preset lerping has a mismatched \"AutoConfigureDifferential\" setting for car \"{car.Id}\".");
        if (from.Type != to.Type) Log.Warning($"Differential preset lerping has a mismatched \"Type\" setting for car \"{car.Id}\".");
    }
}

/// <summary>The wheels take their lock when the car is made, so it stays with them.</summary>
public sealed class SteeringPreset : CarSubPreset<SteeringPreset>
{
    public SteeringSetup SteeringSetup = new();

    protected override void LerpedApplyTo(BrakkaCar car, SteeringPreset high, StatLevels levels)
    {
        // Handling moves all three numbers together: angles of 30 and 40 at a level of 0.25 give
        // 32.5.
        var (from, to, target, t) = (SteeringSetup, high.SteeringSetup, car.SteeringSetup, levels.Handling);
        target.MaxSteeringAngle = Maths.Lerp(from.MaxSteeringAngle, to.MaxSteeringAngle, t);
        target.SteeringFallRate = Maths.Lerp(from.SteeringFallRate, to.SteeringFallRate, t);
        target.SteeringRiseRate = Maths.Lerp(from.SteeringRiseRate, to.SteeringRiseRate, t);
        (target.OverrideMaxSteeringAngles, target.SteeringCurve) = (to.OverrideMaxSteeringAngles, to.SteeringCurve);
    }
}

public sealed class EnginePreset : CarSubPreset<EnginePreset>
{
    public EngineSetup EngineSetup = new();

    protected override void LerpedApplyTo(BrakkaCar car, EnginePreset high, StatLevels levels)
    {
        // Acceleration governs the torque both ways; how fast the car may get is set in
        // PhysicsPreset, by TopSpeed.
        var (from, to, target, t) = (EngineSetup, high.EngineSetup, car.EngineSetup, levels.Acceleration);
        target.AccelerationTorque = Maths.Lerp(from.AccelerationTorque, to.AccelerationTorque, t);
        target.ReverseAccelerationTorque = Maths.Lerp(from.ReverseAccelerationTorque, to.ReverseAccelerationTorque, t);
    }
}

public sealed class BrakePreset : CarSubPreset<BrakePreset>
{
    public BrakeSetup BrakeSetup = new();

    protected override void LerpedApplyTo(BrakkaCar car, BrakePreset high, StatLevels levels)
    {
        // Brakes have no level of their own, so a part that changes Handling changes braking too.
        var (from, to, target, t) = (BrakeSetup, high.BrakeSetup, car.BrakeSetup, levels.Handling);
        target.BrakeTorque = Maths.Lerp(from.BrakeTorque, to.BrakeTorque, t);
        target.HandbrakeTorque = Maths.Lerp(from.HandbrakeTorque, to.HandbrakeTorque, t);
        target.CoastingBrake = Maths.Lerp(from.CoastingBrake, to.CoastingBrake, t);
    }
}

public sealed class PhysicsPreset : CarSubPreset<PhysicsPreset>
{
    public PhysicsSetup PhysicsSetup = new();

    protected override void LerpedApplyTo(BrakkaCar car, PhysicsPreset high, StatLevels levels)
    {
        // Three levels meet here: Weight for the mass, Handling for drag and downforce, TopSpeed
        // for both speed limits.
        var (from, to, target) = (PhysicsSetup, high.PhysicsSetup, car.PhysicsSetup);
        target.Mass = Maths.Lerp(from.Mass, to.Mass, levels.Weight);
        target.Drag = Maths.Lerp(from.Drag, to.Drag, levels.Handling);
        target.DownforcePerMs = Maths.Lerp(from.DownforcePerMs, to.DownforcePerMs, levels.Handling);
        target.MaxReverseSpeedKmh = Maths.Lerp(from.MaxReverseSpeedKmh, to.MaxReverseSpeedKmh, levels.TopSpeed);
        target.MaxSpeedKmh = Maths.Lerp(from.MaxSpeedKmh, to.MaxSpeedKmh, levels.TopSpeed);
        // Comes last, so that the body is set up from the new values and not from those before.
        car.ConfigureRigidbody();
    }
}

public sealed class HandlingSystemPreset : CarSubPreset<HandlingSystemPreset>
{
    public HandlingSystemSetup HandlingSystemSetup = new();

    protected override void LerpedApplyTo(BrakkaCar car, HandlingSystemPreset high, StatLevels levels)
    {
        var (from, to, target, t) = (HandlingSystemSetup, high.HandlingSystemSetup, car.HandlingSystems, levels.Handling);
        target.SteeringHelper = Maths.Lerp(from.SteeringHelper, to.SteeringHelper, t);
        target.SlidePush = Maths.Lerp(from.SlidePush, to.SlidePush, t);
        target.SlideLimit = Maths.Lerp(from.SlideLimit, to.SlideLimit, t);
        // Traction control is an object within the set-up, so it needs its own three references;
        // the level is still Handling.
        var (fromControl, toControl, control) = (from.TractionControlSetup, to.TractionControlSetup, target.TractionControlSetup);
        control.SlipThreshold = Maths.Lerp(fromControl.SlipThreshold, toControl.SlipThreshold, t);
        control.CorrectionIntensity = Maths.Lerp(fromControl.CorrectionIntensity, toControl.CorrectionIntensity, t);
        // With the low preset off and the high one on, a car at level 0 has traction control too,
        // and the warning below tells of it.
        control.EnableTractionControl = toControl.EnableTractionControl;
        if (fromControl.EnableTractionControl != toControl.EnableTractionControl)
            Log.Warning($"Car \"{car.Id}\" traction control preset has a mismatched \"EnableTractionControl\" setting.");
    }
}

public sealed class MiscPreset : CarSubPreset<MiscPreset>
{
    public int Health = 100;

    /// <summary>Seconds.</summary>
    public float Nitro = 15;

    public float NitroTorqueRatio = 1.75f, AttackDamageMultiplier = 1;

    protected override void LerpedApplyTo(BrakkaCar car, MiscPreset high, StatLevels levels)
    {
        // Halves go to the even neighbour: 100 and 155 at a level of 0.5 make 127.5 and so 128,
        // while 100 and 145 make 122.5 and so 122.
        car.MaxHealth = (int)MathF.Round(Maths.Lerp(Health, high.Health, levels.Health));
        // Needs the new maximum, so it must stay below the line that sets it.
        car.ResetHealth();
        car.MaxNitroTime = Maths.Lerp(Nitro, high.Nitro, levels.Nitro);
        car.NitroTorqueRatio = Maths.Lerp(NitroTorqueRatio, high.NitroTorqueRatio, levels.Nitro);
        // Follows the new nitro time for the same reason as with health.
        car.ResetNitro();
        // Damage goes with Weight, so what makes a car heavier also moves this towards the high
        // preset.
        car.AttackDamageMultiplier = Maths.Lerp(AttackDamageMultiplier, high.AttackDamageMultiplier, levels.Weight);
    }
}
