using System.Numerics;
using Halcyra.Controls;

namespace Brakka.World;

/// <summary>How a driver leaves his car.</summary>
public sealed class DriverEjectionSettings
{
    /// <summary>Degrees upwards between which the angle swings, first this way.</summary>
    public Vector2 AngleRange = new(0, 50);

    /// <summary>How often in a second it gets from one end to the other, however slowly the game runs.</summary>
    public float AngleChangeSpeed = 1;

    /// <summary>The speed of the game meanwhile.</summary>
    public float AnglePickingTimeScale = 0.25f;

    /// <summary>Metres per second on top of the car's speed.</summary>
    public float EjectionForce = 10;

    /// <summary>How the driver lies in the air, against the way he sat.</summary>
    public Vector3 RagdollRotationOffset = new(90, 0, 0);
}

/// <summary>
/// Shoots the driver out of the car, once: while he holds Eject, time slows down and an angle swings, and letting go takes it.
/// A mode switches it on.
/// </summary>
public sealed class DriverEjector : Component
{
    const float PressedFrom = 0.1f, EffectDuration = 10;

    public DriverRagdoll DriverRagdollTemplate = null!;

    /// <summary>Smoke and noise at the seat.</summary>
    public SceneObject? EjectionEffect;

    public DriverEjectionSettings EjectionSettings = new();

    double anglePickingStartTime = -1;
    bool hasEjectedDriver;

    public event Action<DriverRagdoll>? OnDriverEjected;

    public BrakkaCar Car { get; set; } = null!;
    public bool IsPickingAngle => anglePickingStartTime >= 0;

    /// <summary>Where the swing is: 0 and 1 are its ends.</summary>
    public float AnglePickingT { get; private set; }

    public float CurrentPickingAngle => Maths.Lerp(EjectionSettings.AngleRange.X, EjectionSettings.AngleRange.Y, AnglePickingT);

    /// <summary>The driver has his hand on it, switched on or not.</summary>
    public bool IsHeld => Car.BrakkaCarInputSetup.OrNull()?.Eject.OrNull() is { } eject && Car.GetInput(eject) > PressedFrom;

    /// <summary>Only the first call counts.</summary>
    public void EjectDriver(float pitchAngle)
    {
        if (hasEjectedDriver) return;
        hasEjectedDriver = true;
        var seat = Car.Model!.DriverEjectionTransform.OrNull() ?? Car.Transform;
        var pitch = Maths.Rotation(-pitchAngle, 0, 0);
        var driver = SceneObject.Instantiate(DriverRagdollTemplate, seat.Position, seat.Rotation * Maths.Rotation(EjectionSettings.RagdollRotationOffset) * pitch);
        driver.Dress(Car);
        driver.Launch(GetLaunchVelocity(pitch));
        if (EjectionEffect.Exists()) SceneObject.Instantiate(EjectionEffect, seat.Position, seat.Rotation).Destroy(EffectDuration);
        Car.Controller.OrNull()?.Possess(driver);
        if (Car.Model.Driver.Exists()) Car.Model.Driver.IsActive = false;
        OnDriverEjected.InvokeEach(driver);
    }

    protected override void Tick()
    {
        if (hasEjectedDriver || !Car.IsAlive) IsEnabled = false;
        else if (!InputManager.ProcessPlayerInput || Car.Controller.OrNull() is not { IsInputEnabled: true }) StopPicking(); // Nobody throws from behind a menu.
        else if (!IsPickingAngle && IsHeld) StartPicking();
        else if (IsPickingAngle && !IsHeld)
        {
            StopPicking();
            EjectDriver(CurrentPickingAngle);
        }
        else if (IsPickingAngle) AnglePickingT = PingPong((float)(Clock.UnscaledTime - anglePickingStartTime) * EjectionSettings.AngleChangeSpeed);
    }

    protected override void OnDeactivated() => StopPicking();

    void StartPicking()
    {
        (anglePickingStartTime, AnglePickingT) = (Clock.UnscaledTime, 0);
        Restraint.Time.Hold(this, EjectionSettings.AnglePickingTimeScale);
    }

    void StopPicking()
    {
        if (!IsPickingAngle) return;
        anglePickingStartTime = -1;
        Restraint.Time.Release(this);
    }

    /// <summary>On along the car's way, or ahead if it stands, and up.</summary>
    Vector3 GetLaunchVelocity(Quaternion pitch)
    {
        var (velocity, rotation) = (Car.Rigidbody!.Velocity, Car.Rigidbody.Rotation);
        var way = velocity.LengthSquared() > 0.01f ? Vector3.Normalize(velocity) : Vector3.Transform(Vector3.UnitZ, rotation);
        var local = Vector3.Transform(velocity + way * EjectionSettings.EjectionForce, Quaternion.Inverse(rotation));
        return Vector3.Transform(Vector3.Transform(local, pitch), rotation);
    }

    static float PingPong(float way) => 1 - MathF.Abs(way % 2 - 1);
}
