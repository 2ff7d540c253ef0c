namespace Halcyra.World;

/// <summary>How a chase camera follows a car. Dampings are parts of the way that are made up for in a second.</summary>
public class CarThirdPersonCameraSettings
{
    /// <summary>Metres behind the car, and above its origin.</summary>
    public float Distance = 5, Height = 2;

    /// <summary>The part of the height at which it looks.</summary>
    public float TargetHeightRatio = 0.5f;

    public float HeightDamping = 4.25f, RotationDamping = 3;

    /// <summary>Looks where the car goes, not where its nose points: one sees a drift from the side.</summary>
    public bool FollowVelocity = true;

    public float VelocityDamping = 8;

    /// <summary>Looks ahead for some seconds while the car moves backwards, which is more than so many degrees off its nose.</summary>
    public bool UseBackwardsDelay = true;
    public float BackwardsDelayAngle = 90, BackwardsDelay = 2;

    /// <summary>What comes between the car and the camera pulls it in.</summary>
    public LayerMask CollisionLayerMask = LayerMask.None;
}
