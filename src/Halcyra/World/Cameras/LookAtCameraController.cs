namespace Halcyra.World;

/// <summary>Stays where it took the view, and turns after the pawn.</summary>
public class LookAtCameraController : CameraController
{
    public override string GetId() => "LOOK_AT";

    protected override void UpdatePose() => CameraRotation = Maths.LookRotation(Pawn.Transform.Position - CameraPosition);
}
