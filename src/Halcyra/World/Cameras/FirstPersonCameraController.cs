using Halcyra.Devices;

namespace Halcyra.World;

/// <summary>On a component of a pawn that has eyes.</summary>
public interface IFirstPersonViewable
{
    ViewInfo GetEyesPose();
}

/// <summary>Looks through the pawn's eyes; one without eyes sees from its middle.</summary>
public class FirstPersonCameraController : CameraController
{
    public IFirstPersonViewable? FirstPersonViewable { get; private set; }

    public override string GetId() => "FIRST_PERSON";

    protected override void OnCreate()
    {
        base.OnCreate();
        FirstPersonViewable = Get<IFirstPersonViewable>();
    }

    protected override void UpdatePose()
    {
        var eyes = FirstPersonViewable?.GetEyesPose() ?? new(Pawn.Transform.Position, Pawn.Transform.Rotation);
        (CameraPosition, CameraRotation, GyroOffset, Fov) = (eyes.Position, eyes.Rotation, eyes.GyroOffset, GraphicsManager.Fov);
    }
}
