using System.Numerics;
using Halcyra.World;

namespace Brakka.World;

/// <summary>Looks down on the pawn.</summary>
public sealed class TopDownCameraController : CameraController
{
    /// <summary>Degrees that the view leans about the axes x and z of the world.</summary>
    public Vector2 Rotation;

    /// <summary>Metres.</summary>
    public float Distance = 20;

    public override string GetId() => "TOP_DOWN";

    protected override void UpdatePose()
    {
        var up = Vector3.Transform(Vector3.UnitY, Maths.Rotation(Rotation.X, 0, Rotation.Y));
        CameraPosition = Pawn.Transform.Position + Distance * up;
        CameraRotation = Maths.LookRotation(-up);
    }
}
