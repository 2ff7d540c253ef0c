namespace Halcyra.World;

/// <summary>Newton metres, before the gears and shared out over the drive wheels.</summary>
public sealed class EngineSetup
{
    public float AccelerationTorque = 2300, ReverseAccelerationTorque = 2000;
}

/// <summary>Newton metres, for as many wheels as the car drives with.</summary>
public sealed class BrakeSetup
{
    public float BrakeTorque = 20000, HandbrakeTorque = 20000;

    /// <summary>How fast it slows down without a pedal, in metres per second squared.</summary>
    public float CoastingBrake;
}

public sealed class PhysicsSetup
{
    public float Mass = 1500, Drag = 0.05f;

    /// <summary>Newtons for each metre per second.</summary>
    public float DownforcePerMs = 150;

    public float MaxSpeedKmh = 120, MaxReverseSpeedKmh = 60;
}

public sealed class HandlingSystemSetup
{
    public TractionControlSetup TractionControlSetup = new();

    /// <summary>How far the car's motion follows its nose when it turns: 0 not at all, 1 completely.</summary>
    public float SteeringHelper;

    /// <summary>How hard the engine keeps up a slide that is square to the car's way, in metres per second squared.</summary>
    public float SlidePush;

    /// <summary>Degrees off its way at which the car is held on the gas, so that it doesn't spin.</summary>
    public float SlideLimit = 42;
}

public sealed class TractionControlSetup
{
    public bool EnableTractionControl;

    /// <summary>The sideways slip from which on a tyre smokes and screeches.</summary>
    public float SlipThreshold = 0.45f;

    public float CorrectionIntensity = 1;
}

public enum DifferentialType { FrontWheelDrive, RearWheelDrive, FourWheelDrive }

public sealed class DifferentialSetup
{
    /// <summary>Off, each wheel decides for itself whether it drives.</summary>
    public bool AutoConfigureDifferential = true;

    public DifferentialType Type;
}

public sealed class SteeringSetup
{
    /// <summary>The part of the lock that is left at a speed in km/h.</summary>
    public Curve SteeringCurve = new(new(0, 1, 0, -0.005f), new(20, 0.9f, -0.005f, -0.003f), new(60, 0.8f, -0.003f, -0.002f), new(120, 0.7f, -0.001f, 0));

    public bool OverrideMaxSteeringAngles;
    public float MaxSteeringAngle = 30;

    /// <summary>The part of the way to where they should be that the wheels turn in a second, steering and let go.</summary>
    public float SteeringRiseRate = 2.5f, SteeringFallRate = 5;
}

/// <summary>The visible wheels of each side.</summary>
public sealed class WheelModelSetup
{
    public bool AutoConfigureWheelTemplates = true;
    public SceneObject? LeftWheelTemplate, RightWheelTemplate;
}
