/*
 * Mixes the wheel settings of two presets by the Handling level and writes them to the colliders
 * of a car. For each wheel one WheelColliderPreset is picked from either side by the wheel's
 * index, and the pair goes to WheelColliderPreset.LerpedApplyTo, which sets size, suspension and
 * friction. The high preset alone decides the mode and whether the radius is left as it was; the
 * low one's own choice of these isn't read.
 */
using System.Numerics;
using Brakka.World;
using Runtime.Physics;

namespace Brakka.Garage;

public enum WheelConfigurationMode
{
    /// <summary>One set-up for each wheel, by its index.</summary>
    Single,

    /// <summary>One for the two front wheels, one for all others.</summary>
    Pairs,
}

public sealed class WheelsPreset : CarSubPreset<WheelsPreset>
{
    /// <summary>Each wheel is as large as its model, whatever the radius here.</summary>
    public bool AutoConfigureColliderRadius = true;

    public WheelConfigurationMode ConfigurationMode = WheelConfigurationMode.Pairs;
    /// <summary>
    /// Read only in Pairs mode, as the array below is only in Single mode.
    /// </summary>
    public WheelColliderPreset FrontWheels = new(), RearWheels = new();
    public WheelColliderPreset[] Wheels = [];

    protected override void LerpedApplyTo(BrakkaCar car, WheelsPreset high, StatLevels levels)
    {
        foreach (var wheel in car.Wheels)
        {
            // A shorter list leaves the last wheels as they are.
            if (For(wheel.Index, high.ConfigurationMode) is not { } from || high.For(wheel.Index, high.ConfigurationMode) is not { } to) continue;
            wheel.AutoAdjustColliderSize = high.AutoConfigureColliderRadius;
            // The mixing below overwrites the radius along with the rest, so it is kept here and
            // put back when the model decides the size.
            float radius = wheel.Collider.Radius;
            WheelColliderPreset.LerpedApplyTo(wheel.Collider, from, to, levels.Handling);
            if (high.AutoConfigureColliderRadius) wheel.Collider.Radius = radius;
        }
    }

    /// <summary>
    /// The mode is handed in, so that both presets are read in the same way. In Pairs mode indices
    /// 0 and 1 are the front, and a car with six wheels takes RearWheels for 2 to 5. In Single mode
    /// an index past the end gives null, and the caller skips that wheel.
    /// </summary>
    WheelColliderPreset? For(int index, WheelConfigurationMode mode) => mode switch
    {
        WheelConfigurationMode.Single => Wheels.ElementAtOrDefault(index),
        WheelConfigurationMode.Pairs => index < 2 ? FrontWheels : RearWheels,
        _ => null,
    };
}

/// <summary>Everything that a wheel is made of: what a file leaves out counts too.</summary>
public sealed class WheelColliderPreset
{
    public string Name = "Front Wheel";
    public float Mass = 20, Radius = 0.35f, WheelDampingRate = 0.25f, SuspensionDistance = 0.3f;

    /// <summary>Metres above the ground at which the tyre pushes the car: the higher, the less it leans.</summary>
    public float ForceAppPointDistance;

    public Vector3 Center;
    public WheelSuspensionPreset Suspension = new();
    public WheelFrictionPreset ForwardFriction = new(), SidewaysFriction = new();

    public static void LerpedApplyTo(WheelCollider collider, WheelColliderPreset low, WheelColliderPreset high, float t)
    {
        collider.Mass = Maths.Lerp(low.Mass, high.Mass, t);
        collider.Radius = Maths.Lerp(low.Radius, high.Radius, t);
        collider.DampingRate = Maths.Lerp(low.WheelDampingRate, high.WheelDampingRate, t);
        collider.SuspensionDistance = Maths.Lerp(low.SuspensionDistance, high.SuspensionDistance, t);
        collider.ForceHeight = Maths.Lerp(low.ForceAppPointDistance, high.ForceAppPointDistance, t);
        // Vector3.Lerp doesn't limit its factor: without the clamp, 1.2 would put the centre
        // beyond that of the high preset.
        collider.Center = Vector3.Lerp(low.Center, high.Center, Math.Clamp(t, 0, 1));
        collider.Spring = Maths.Lerp(low.Suspension.Spring, high.Suspension.Spring, t);
        collider.Damper = Maths.Lerp(low.Suspension.Damper, high.Suspension.Damper, t);
        collider.TargetPosition = Maths.Lerp(low.Suspension.TargetPosition, high.Suspension.TargetPosition, t);
        // The curve is replaced as a whole, so nothing of the collider's former friction remains.
        collider.ForwardFriction = WheelFrictionPreset.GetLerpedCurve(low.ForwardFriction, high.ForwardFriction, t);
        collider.SidewaysFriction = WheelFrictionPreset.GetLerpedCurve(low.SidewaysFriction, high.SidewaysFriction, t);
    }
}

public sealed class WheelSuspensionPreset
{
    public float Spring = 35000, Damper = 4500, TargetPosition = 0.5f;
}

public sealed class WheelFrictionPreset
{
    /// <summary>
    /// Grip peaks at the extremum and settles at the asymptote: by default 1.5 at a slip of 0.4,
    /// and 1 from 0.8 on.
    /// </summary>
    public float ExtremumSlip = 0.4f, ExtremumValue = 1.5f, AsymptoteSlip = 0.8f, AsymptoteValue = 1, Stiffness = 1;

    /// <summary>
    /// The points themselves are mixed, not the grip at a given slip: peaks at 0.4 and 0.2 give, at
    /// 0.5, one peak at 0.3.
    /// </summary>
    public static FrictionCurve GetLerpedCurve(WheelFrictionPreset low, WheelFrictionPreset high, float t) => new()
    {
        ExtremumSlip = Maths.Lerp(low.ExtremumSlip, high.ExtremumSlip, t),
        ExtremumValue = Maths.Lerp(low.ExtremumValue, high.ExtremumValue, t),
        AsymptoteSlip = Maths.Lerp(low.AsymptoteSlip, high.AsymptoteSlip, t),
        AsymptoteValue = Maths.Lerp(low.AsymptoteValue, high.AsymptoteValue, t),
        Stiffness = Maths.Lerp(low.Stiffness, high.Stiffness, t),
    };
}
