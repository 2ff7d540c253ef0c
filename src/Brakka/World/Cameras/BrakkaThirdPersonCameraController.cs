using Halcyra.Devices;
using Halcyra.World;

namespace Brakka.World;

/// <summary>How the chase view fits a size of car.</summary>
public sealed class BrakkaThirdPersonCameraPreset : CarThirdPersonCameraPreset
{
    /// <summary>Degrees that the view is wider while nitro burns.</summary>
    public float NitroFovIncrease = 14;
}

/// <summary>The chase view, which opens up under nitro.</summary>
public sealed class BrakkaThirdPersonCameraController : CarThirdPersonCameraController, IBrakkaCameraController
{
    /// <summary>Slower cars don't open it.</summary>
    public float MinKmh = 30;

    /// <summary>The part of the way that it opens and closes in a second.</summary>
    public float FovIncreaseSpeed = 1, FovDecreaseSpeed = 3;

    public CameraViewpoint Viewpoint => CameraViewpoint.ThirdPerson;

    protected override void UpdatePose()
    {
        base.UpdatePose();
        bool isWide = Pawn is BrakkaCar { IsNitroActive: true } car && car.SignedSpeedKmh > MinKmh;
        float wanted = GraphicsManager.Fov + (isWide ? (Preset as BrakkaThirdPersonCameraPreset).OrNull()?.NitroFovIncrease ?? 0 : 0);
        Fov = Maths.Lerp(Fov, wanted, (isWide ? FovIncreaseSpeed : FovDecreaseSpeed) * Clock.Delta);
    }
}

/// <summary>Through the driver's eyes.</summary>
public sealed class BrakkaFirstPersonCameraController : FirstPersonCameraController, IBrakkaCameraController
{
    public CameraViewpoint Viewpoint => CameraViewpoint.FirstPerson;
}
