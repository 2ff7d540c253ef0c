using System.Numerics;

namespace Brakka.Garage;

public enum CameraViewpointMode { Configurated, Direct }

/// <summary>Where a camera is, seen from what it looks at.</summary>
public record struct CameraViewpoint
{
    public Vector3 Position, Rotation;
}

/// <summary>A place on a circle round a car: how far away, how high, and from which side.</summary>
public record struct CameraViewpointSettings()
{
    /// <summary>The nearest and the farthest, and where between the two it is.</summary>
    public Vector2 DistanceRange = new(5, 15);
    public float DistanceT;

    public float Height = 1.5f;

    /// <summary>Keeps so much further away as the car is large.</summary>
    public bool UseCarBounds;

    /// <summary>Turns the place about the car, and the view about itself, in degrees.</summary>
    public Vector3 PivotalRotation = new(0, -35, 0), Rotation = new(-5, -5, 0);

    public static CameraViewpointSettings Default => new();

    public readonly CameraViewpoint ToViewpoint() => new()
    {
        Position = Vector3.Transform(new(0, Height, Maths.Lerp(DistanceRange.X, DistanceRange.Y, DistanceT)), Maths.Rotation(PivotalRotation)),
        Rotation = Rotation,
    };
}

/// <summary>How far players can turn the view. Above the car is 90, level with it 0.</summary>
public sealed class CameraAngleLimits
{
    public Vector3 Offset, MinimumAngles = new(-10, -180, 0), MaximumAngles = new(89, 180, 0);
}

/// <summary>How the garage looks at a car, or at a part of it.</summary>
public sealed class CameraSetup : DataAsset
{
    public CameraViewpointMode ViewpointMode;
    public CameraViewpointSettings ViewpointSettings = new();
    public CameraViewpoint Viewpoint;

    /// <summary>Looks at a point so many metres above its target: a car's own place is on the ground.</summary>
    public float FocusHeight;

    /// <summary>Looks at a larger car from further away.</summary>
    public bool UseTargetScale = true;

    public CameraAngleLimits AngleLimits = new();

    /// <summary>Looks at the car's place for it, not at the car.</summary>
    public ModificationCategory? FocusCategory;

    /// <summary>Used while the player turns the view.</summary>
    public CameraSetup? FreeLookSetup;

    public CameraViewpoint GetViewpoint() => ViewpointMode == CameraViewpointMode.Direct ? Viewpoint : ViewpointSettings.ToViewpoint();
}
