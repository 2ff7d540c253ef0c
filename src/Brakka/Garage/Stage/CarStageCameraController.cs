using System.Numerics;
using Brakka.World;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Garage;

public readonly record struct CameraPose(Vector3 Position, Quaternion Rotation)
{
    public static CameraPose Lerp(CameraPose from, CameraPose to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new(Vector3.Lerp(from.Position, to.Position, t), Quaternion.Slerp(from.Rotation, to.Rotation, t));
    }
}

/// <summary>What the camera looks at, and from where.</summary>
public readonly record struct CameraPoseParameters(Transform? Target, bool UseTargetScale, CameraViewpoint Viewpoint, CameraAngleLimits AngleLimits, float FocusHeight = 0);

/// <summary>
/// A way to look at the car on the stage. This one circles the car, or a part of it, as its set-up says, and lets the player
/// turn the view; others override <see cref="UpdateTargetPose"/>.
/// </summary>
public class CarStageCameraController : Component, IBeginDrag, IDrag, IEndDrag
{
    public CameraSetup? CameraSetup, FallbackCameraSetup;

    /// <summary>The part of the way to where it should be that it goes in a second.</summary>
    public float CameraMovementSpeed = 8, CameraRotationSpeed = 8;

    /// <summary>Degrees for each pixel that the player drags.</summary>
    public Vector2 DragSensitivity = new(0.5f);

    /// <summary>Trembles a little, as if somebody held the camera.</summary>
    public bool UseNoise = true;
    public CameraNoiseSettings NoiseSettings = new();

    /// <summary>Also turns the view as the set-up says; otherwise it looks straight at the car.</summary>
    public bool ShowViewpointRotation;

    /// <summary>The sun shines on what it looks at.</summary>
    public bool LightsCar;

    /// <summary>Goes back when the player lets go.</summary>
    public bool AutoResetOffset;

    bool hasInitialized;

    public CarStage? CarStage { get; private set; }
    public CameraNoise Noise { get; private set; } = null!;

    /// <summary>How far the player has turned the view, in degrees.</summary>
    public Vector3 RotationOffset { get; protected set; }

    /// <summary>How many degrees above its target it looks.</summary>
    public float Tilt { get; private set; }

    public CameraPose TargetPose { get; protected set; }
    public CameraPose Pose { get; private set; }
    public bool IsDragging { get; private set; }
    public bool IsUserControlled { get; private set; }

    public event Action<bool>? OnUserControlChanged;

    public void TakeControl()
    {
        EnsureInitialized();
        CarStage.OrNull()?.CameraManager.OrNull()?.SetCameraController(this);
    }

    public void EnsureInitialized()
    {
        if (hasInitialized) return;
        hasInitialized = true;
        CarStage = CarStage.Instance;
        Noise = new(NoiseSettings);
        InitializeInternal();
        UpdateCamera(snap: true);
    }

    /// <param name="snap">Goes there at once.</param>
    public void UpdateCamera(bool snap)
    {
        if (!IsEnabled) return;
        UpdateTargetPose();
        var own = new CameraPose(Transform.Position, Transform.Rotation);
        own = snap ? TargetPose : new(
            CameraPose.Lerp(own, TargetPose, Clock.Delta * CameraMovementSpeed).Position,
            CameraPose.Lerp(own, TargetPose, Clock.Delta * CameraRotationSpeed).Rotation);
        Transform.SetPose(own.Position, own.Rotation);
        if (UseNoise) Noise.Update();
        else Noise.Clear();
        Pose = new(own.Position + Noise.Position, own.Rotation * Noise.Rotation);
    }

    public virtual void OnBeginDrag(PointerEvent? pointer)
    {
        if (IsDragging) return;
        IsDragging = true;
        SetUserControlEnabled(true);
    }

    public virtual void OnDrag(PointerEvent? pointer)
    {
        if (IsDragging && pointer is not null) RotationOffset += new Vector3(-pointer.Delta.Y * DragSensitivity.Y, pointer.Delta.X * DragSensitivity.X, 0);
    }

    public virtual void OnEndDrag(PointerEvent? pointer)
    {
        if (!IsDragging) return;
        IsDragging = false;
        SetUserControlEnabled(false);
        if (AutoResetOffset) ResetOffset();
    }

    public void SetUserControlEnabled(bool isEnabled)
    {
        if (IsUserControlled == isEnabled) return;
        IsUserControlled = isEnabled;
        UpdateViewpointRotationToggle();
        OnUserControlChanged.InvokeEach(isEnabled);
    }

    public virtual void ResetOffset() => RotationOffset = default;

    /// <summary>None until somebody has given it one.</summary>
    public CameraSetup? GetCameraSetup()
    {
        var setup = CameraSetup.OrNull() ?? FallbackCameraSetup;
        return IsDragging && setup.OrNull()?.FreeLookSetup.OrNull() is { } free ? free : setup;
    }

    public static CameraViewpoint GetCameraViewpoint(CameraSetup setup, BrakkaCar? car)
    {
        var settings = setup.ViewpointSettings;
        if (settings.UseCarBounds && car.OrNull()?.Model.OrNull() is { } model)
        {
            float nearest = settings.DistanceRange.X + model.Bounds.Size.Length() / 2 / car!.Transform.WorldScale.X;
            settings.DistanceRange = new(nearest, MathF.Max(nearest, settings.DistanceRange.Y));
        }
        return settings.ToViewpoint();
    }

    protected override void OnCreate() => EnsureInitialized();
    protected override void OnStart() => UpdateViewpointRotationToggle();
    protected override void OnDeactivated() => OnEndDrag(null);

    protected virtual void InitializeInternal() { }

    /// <summary>For those that turn the view only while the player does, or only while he doesn't.</summary>
    protected virtual void UpdateViewpointRotationToggle() { }

    protected virtual CameraPoseParameters GetCameraPoseParameters()
    {
        if (GetCameraSetup().OrNull() is not { } setup) return default;
        var display = CarStage.OrNull()?.CarDisplay;
        var car = display.OrNull()?.Car;
        var target = car.Exists() ? car.Transform : display.OrNull()?.SpawnPoint;
        if (car.Exists() && setup.FocusCategory.OrNull()?.GetCameraFocusAnchor(car).OrNull() is { } anchor) target = anchor.Transform;
        return new(target, setup.UseTargetScale, GetCameraViewpoint(setup, car), setup.AngleLimits, setup.FocusHeight);
    }

    protected virtual void UpdateTargetPose()
    {
        var (target, useTargetScale, viewpoint, limits, focusHeight) = GetCameraPoseParameters();
        if (!target.Exists()) return;
        var around = Maths.Angles(Maths.LookRotation(viewpoint.Position));
        var angles = LimitAngles(limits, around + RotationOffset * new Vector3(-1, 1, 1));
        var offset = Vector3.Transform(new(0, 0, viewpoint.Position.Length()), Maths.Rotation(angles));
        if (!useTargetScale) offset = Maths.Divide(offset, target.WorldScale);
        var lift = Vector3.UnitY * focusHeight;
        var position = target.ToWorld(offset) + lift;
        var look = Maths.LookRotation(target.Position + lift - position);
        Tilt = ShowViewpointRotation ? -viewpoint.Rotation.X : 0;
        if (ShowViewpointRotation) look = Maths.Rotation(0, viewpoint.Rotation.Y, 0) * look * Maths.Rotation(viewpoint.Rotation.X, 0, viewpoint.Rotation.Z);
        TargetPose = new(position, look);
    }

    /// <summary>What the player dragged beyond a limit is forgotten, so that dragging back works at once. A full circle has no limit.</summary>
    protected Vector3 LimitAngles(CameraAngleLimits limits, Vector3 angles)
    {
        var (low, high) = (limits.MinimumAngles, limits.MaximumAngles);
        var wanted = angles + limits.Offset;
        wanted = new(Maths.DeltaAngle(0, wanted.X), Maths.DeltaAngle(0, wanted.Y), Maths.DeltaAngle(0, wanted.Z));
        // Seen from the car, a camera above looks down: the angles about x are turned round.
        var allowed = Vector3.Clamp(wanted, low with { X = -high.X }, high with { X = -low.X });
        RotationOffset += new Vector3(wanted.X - allowed.X, allowed.Y - wanted.Y, 0);
        return allowed - limits.Offset;
    }
}
