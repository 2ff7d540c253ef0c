using System.Numerics;
using Halcyra.World;
using Runtime.Devices;

namespace Brakka.World;

/// <summary>Moves the camera between fixed places around the podium.</summary>
[TickPlace(800)] // After all others who may have moved the camera.
public sealed class VictoryStageDolly : Component
{
    public Transform[] CameraPoses = [];

    /// <summary>The part of the way that the camera goes in a second.</summary>
    public float CameraMovementSpeed = 10, CameraRotationSpeed = 10;

    public int StartPoseIndex = 1;
    public float FieldOfView = 42;

    public event Action? OnCameraPoseChanged;

    public int PoseIndex { get; private set; }

    public void SetPose(int index)
    {
        if (index < 0 || index >= CameraPoses.Length || index == PoseIndex) return;
        PoseIndex = index;
        OnCameraPoseChanged.InvokeEach();
    }

    public void ResetPose() => SetPose(StartPoseIndex);

    public void MoveCamera(bool snap)
    {
        if (CameraManager.Instance.MainCamera.OrNull() is not { } camera || CameraPoses.Length == 0) return;
        var (pose, view) = (CameraPoses[PoseIndex], camera.Transform);
        float move = snap ? 1 : Math.Min(Clock.Delta * CameraMovementSpeed, 1), turn = snap ? 1 : Math.Min(Clock.Delta * CameraRotationSpeed, 1);
        view.SetPose(Vector3.Lerp(view.Position, pose.Position, move), Quaternion.Slerp(view.Rotation, pose.Rotation, turn));
        camera.FieldOfView = GetFieldOfView((float)Screen.Width / Screen.Height);
    }

    /// <summary>A screen that is narrower than the usual ones shows as much of the podium's width.</summary>
    float GetFieldOfView(float aspect)
    {
        float usual = aspect > 1 ? 16f / 9 : 9f / 16;
        return float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(FieldOfView / 2)) * Math.Max(usual / aspect, 1)));
    }

    protected override void LateTick() => MoveCamera(snap: false);
}
