namespace Brakka.World;

/// <summary>From where a player looks at his car.</summary>
public enum CameraViewpoint { FirstPerson, ThirdPerson }

/// <summary>On the camera controllers of a car that players can choose between.</summary>
public interface IBrakkaCameraController
{
    CameraViewpoint Viewpoint { get; }
}
