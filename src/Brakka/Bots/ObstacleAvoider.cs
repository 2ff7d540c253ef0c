using System.Numerics;

namespace Brakka.Bots;

/// <summary>Looks along the way of the car, and steers it hard away from what stands there.</summary>
public sealed class ObstacleAvoider(BrakkaAiPlayer owner)
{
    /// <summary>A surface that points up further than this can be driven on.</summary>
    const float SteepestNormal = 0.1f;

    public bool IsEnabled = true;
    public LayerMask ObstacleLayerMask = LayerMask.All;

    /// <summary>Metres that it looks at least, and seconds of driving otherwise.</summary>
    public float MinCheckDistance = 3, ReflexTime = 1.5f;

    /// <summary>Brakes when it would be there in so many seconds.</summary>
    public float BrakeAtCollisionEta = 1;

    public bool AvoidCars = true;

    public LookResult LookResult { get; private set; }
    public bool IsAvoidingObstacle { get; private set; }
    public float CollisionDistance { get; private set; }
    public float CollisionEta { get; private set; }
    public float SteerInput { get; private set; }
    public bool ShouldBrake { get; private set; }

    /// <param name="accelerationSign">Below 0 it looks backwards.</param>
    /// <param name="autoApplyCarInput">Moves wheel and pedal at once.</param>
    public void Update(float accelerationSign, bool autoApplyCarInput = true)
    {
        if (!IsEnabled) return;
        (ShouldBrake, SteerInput) = (false, 0);
        var car = owner.Car!;
        var direction = car.Transform.Forward * accelerationSign;
        LookResult = owner.Look(direction, MathF.Max(car.AbsSpeedMs * ReflexTime, MinCheckDistance), ObstacleLayerMask, carsBlockLook: true);
        var hit = LookResult.Hit;
        IsAvoidingObstacle = LookResult.HasRaycastHit && (AvoidCars || !LookResult.Car.Exists()) && MathF.Abs(hit.Normal.Y) < SteepestNormal;
        if (IsAvoidingObstacle)
        {
            // Who rolls away from it turns the other way, and won't hit it.
            float approach = car.SignedSpeedMs * accelerationSign;
            SteerInput = AiTools.GetAvoidanceSteerSign(hit.Normal, direction) * (approach < 0 ? -1 : 1);
            CollisionDistance = Vector3.Distance(car.Transform.Position, hit.Point);
            CollisionEta = approach > 0 ? CollisionDistance / approach : float.PositiveInfinity;
            ShouldBrake = CollisionEta < BrakeAtCollisionEta;
        }
        if (autoApplyCarInput) ApplyInputToCar();
    }

    public void ApplyInputToCar()
    {
        owner.SetSteerInput(SteerInput);
        if (!ShouldBrake) return;
        owner.SetBrake(1);
        owner.SetNitroEnabled(false);
    }
}

public static class AiTools
{
    /// <summary>To the side to which the surface leans: 1 is right, -1 left. Head-on it is left.</summary>
    public static float GetAvoidanceSteerSign(Vector3 colliderNormal, Vector3 raycastDirection) =>
        Vector3.Cross(colliderNormal, raycastDirection).Y >= 0 ? -1 : 1;
}
