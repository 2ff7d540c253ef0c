namespace Brakka.World;

// Burns while the driver wants it, and comes back with the damage that he deals.
public partial class BrakkaCar
{
    /// <summary>Seconds that a full tank burns, and how much harder the engine pulls then.</summary>
    public float MaxNitroTime = 10, NitroTorqueRatio = 1.2f;

    public bool HasInfiniteNitro;

    /// <summary>Burns whenever the car speeds up.</summary>
    public bool ForceUseNitro;

    /// <summary>Seconds for each point of damage to another car.</summary>
    public float DamageToNitroRatio = 0.1f;

    float nitroTimeLeft;

    /// <summary>It burned in the last physics step.</summary>
    public bool IsNitroActive { get; private set; }

    public float NitroInput { get; private set; }
    public float NitroTimeLeft => HasInfiniteNitro ? float.PositiveInfinity : nitroTimeLeft;

    public void ResetNitro() => nitroTimeLeft = MaxNitroTime;
    public void SetNitro(float seconds) => nitroTimeLeft = Math.Clamp(seconds, 0, MaxNitroTime);
    public void AddNitro(float seconds) => SetNitro(nitroTimeLeft + seconds);

    /// <summary>Between the drive and the speed limit, which counts for nitro too.</summary>
    protected override void UpdateDrive()
    {
        base.UpdateDrive();
        UpdateNitro();
    }

    /// <summary>Even with an empty tank it skips the gearbox, but then without its push.</summary>
    void UpdateNitro()
    {
        bool isWanted = IsAlive && (NitroInput > 0 || ForceUseNitro && accelInput > 0);
        IsNitroActive = isWanted && NitroTimeLeft > 0;
        if (!isWanted) return;
        float torque = EngineSetup.AccelerationTorque * (IsNitroActive ? NitroTorqueRatio : 1) / TotalDriveWheels;
        foreach (var wheel in Wheels)
            if (wheel.IsDriveWheel) (wheel.Collider.MotorTorque, wheel.Collider.BrakeTorque) = (LimitRevolutions(wheel, torque), 0);
        SetNitro(nitroTimeLeft - Clock.Delta);
    }
}
