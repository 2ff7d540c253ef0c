namespace Halcyra.World;

/// <summary>Turns as fast as the speed of the car lies in the band of its gear.</summary>
public sealed class SimulatedEngine : Engine
{
    /// <summary>How much of its whole range it speeds up or slows down in a second.</summary>
    public float RpmWindSpeed = 1;

    SimulatedGearbox? simulatedGearbox;
    float targetRpmProgress;

    /// <summary>It turns as the speed and the gear demand.</summary>
    public bool HasReachedTarget => RpmProgress == targetRpmProgress;

    public override void OnStart()
    {
        simulatedGearbox = DriveSystem.Gearbox.OrNull() as SimulatedGearbox;
        if (!simulatedGearbox.Exists())
            Log.Warning($"Can't use a simulated engine because a simulated gearbox isn't available on drive system \"{DriveSystem.Name}\".", this);
    }

    protected override void UpdateRpmProgress()
    {
        targetRpmProgress = MathF.Max(IdleProgress, PlaceInGear());
        RpmProgress = Maths.MoveTowards(RpmProgress, targetRpmProgress, RpmWindSpeed * Clock.Delta);
    }

    float PlaceInGear()
    {
        if (!simulatedGearbox.Exists() || simulatedGearbox.IsShifting) return 0;
        var (low, high) = simulatedGearbox.GetGearSpeedRangeKmh();
        return Maths.InverseLerp(low, high, DriveSystem.Car.SignedSpeedKmh);
    }
}
