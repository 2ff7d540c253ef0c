using System.Text;

namespace Halcyra.World;

public abstract class Engine : DriveComponent
{
    /// <summary>Newton metres at the top of the torque curve, and the speed that the gears share out. The car writes both.</summary>
    public float MaxTorque = 2000, MaxSpeedKmh = 150;

    public float IdleRpm = 800, MaxRpm = 7500;

    /// <summary>The part of the torque, 0 to 1, over the progress of the revolutions.</summary>
    public Curve? TorqueCurve;

    /// <summary>0 stands still, 1 turns as fast as it can.</summary>
    public float RpmProgress { get; set; }

    /// <summary>Where it turns when nothing asks for more.</summary>
    public float IdleProgress => IdleRpm / MaxRpm;

    public override void Tick() => UpdateRpmProgress();

    public override void ApplyDefaults() => CreateDefaultTorqueCurve();

    public float GetNormalizedTorque() => GetNormalizedTorque(RpmProgress);
    public float GetNormalizedTorque(float rpmProgress) => Math.Clamp(TorqueCurve?[rpmProgress] ?? 0, 0, 1);

    public float GetTorque() => GetTorque(RpmProgress);
    public float GetTorque(float rpmProgress) => GetNormalizedTorque(rpmProgress) * MaxTorque;

    public override void AppendDebug(StringBuilder text) => text
        .Append("RPM progress: ").Append(RpmProgress).Append('\n')
        .Append("Max torque: ").Append(MaxTorque).Append('\n')
        .Append("Max speed (km/h): ").Append(MaxSpeedKmh).Append('\n');

    protected abstract void UpdateRpmProgress();

    protected override void OnCreate()
    {
        if (TorqueCurve is null) CreateDefaultTorqueCurve();
    }

    /// <summary>Weak at idle, strong soon after, and out of breath at the top.</summary>
    void CreateDefaultTorqueCurve() =>
        TorqueCurve = new(new(0, 0.15f, 0, 5), new(0.18f, 1), new(0.43f, 1, 0, -0.5f), new(0.75f, 0.75f, -1, -2.5f), new(1, 0.15f, -3, 0));
}
