using System.Numerics;
using Runtime.Devices;

namespace Halcyra.World;

/// <summary>Is pushed away from its rest, slows down, and is drawn back.</summary>
public class ImpactShaker : Shaker
{
    /// <summary>The parts of its speed that it loses in a second.</summary>
    public float VelocityDrag = 10, AngularVelocityDrag = 10;

    /// <summary>The parts of the way back that it makes in a second.</summary>
    public float PositionReturnSpeed = 15, RotationReturnSpeed = 15;

    /// <summary>Degrees that a rumble turns it for each metre that it moves it.</summary>
    public float AngularMagnitudeRatio = 10;

    /// <summary>Lets designers try it: Q pushes while it is held, E starts a rumble.</summary>
    public bool EnableTesting;
    public Vector2 TestVelocityMagnitude = new(2, 3);
    public float TestForceInterval = 0.05f, TestRumbleDuration = 0.2f;

    readonly List<ImpactRumble> rumbles = [];
    double lastTestForceTime = double.MinValue;

    public Vector3 Velocity { get; set; }

    /// <summary>Degrees per second.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>Those under way, the oldest first.</summary>
    public IReadOnlyList<ImpactRumble> Rumbles => rumbles;

    public void AddForce(Vector3 force, Vector3 angularForce = default)
    {
        Velocity += force * PositionMask;
        AngularVelocity += angularForce * RotationMask;
    }

    public void AddForce(ImpactRumble rumble) => AddRandomForce(rumble.MagnitudeRange);

    public void StartRumble(ImpactRumble rumble)
    {
        rumble.StartTime = Clock.Time;
        rumbles.Add(rumble);
    }

    public void StopRumble(ImpactRumble rumble) => rumbles.Remove(rumble);

    protected override void PhysicsTick()
    {
        Velocity *= MathF.Max(1 - VelocityDrag * Clock.Delta, 0);
        AngularVelocity *= MathF.Max(1 - AngularVelocityDrag * Clock.Delta, 0);
    }

    protected override void UpdateShake()
    {
        if (EnableTesting) Test();
        rumbles.RemoveAll(static rumble => Clock.Time - rumble.StartTime >= rumble.Duration);
        foreach (var rumble in rumbles)
        {
            if (Clock.Time - rumble.LastForceTime < rumble.ForceInterval) continue;
            rumble.LastForceTime = Clock.Time;
            AddForce(rumble);
        }
        Position = Maths.Lerp(Position + Velocity * Clock.Delta, default, PositionReturnSpeed * Clock.Delta);
        EulerRotation = Maths.Lerp(EulerRotation + AngularVelocity * Clock.Delta, default, RotationReturnSpeed * Clock.Delta);
    }

    void Test()
    {
        if (Input.Keyboard.IsDown(Key.E)) StartRumble(new(TestRumbleDuration, TestVelocityMagnitude, TestForceInterval));
        if (!Input.Keyboard.IsHeld(Key.Q) || Clock.Time - lastTestForceTime <= TestForceInterval) return;
        lastTestForceTime = Clock.Time;
        AddRandomForce(TestVelocityMagnitude);
    }

    void AddRandomForce(Vector2 range) => AddForce(RandomVelocity(range), RandomVelocity(range * AngularMagnitudeRatio));

    static Vector3 RandomVelocity(Vector2 range) => new(RandomSpeed(range), RandomSpeed(range), RandomSpeed(range));

    static float RandomSpeed(Vector2 range) => Chance.Float(range.X, range.Y) * (Chance.Is(0.5f) ? 1 : -1);
}
