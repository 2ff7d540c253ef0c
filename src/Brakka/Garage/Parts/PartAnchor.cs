using System.Numerics;

namespace Brakka.Garage;

/// <summary>How a place on the car makes way in the garage while its category is open, and how parts come and go there.</summary>
public sealed class EjectSettings
{
    public Curve EjectCurve = Curve.EaseInOut(0, 0, 1, 1), InsertCurve = Curve.EaseInOut(0, 1, 1, 0);

    /// <summary>Where it goes, in its own space, after how many seconds, and how long that takes.</summary>
    public Vector3 AnchorEjectPosition = Vector3.UnitZ;

    public float AnchorEjectDelay = 1, AnchorEjectDuration = 0.2f;

    /// <summary>Parts come from one side and leave on the other, from so far away.</summary>
    public Vector3 PartAnimationDirection = Vector3.UnitX;

    public float PartAnimationSpeed = 12, PartDistance = 10;
}

/// <summary>The place on a car where the parts of a category go.</summary>
public class PartAnchor : Component
{
    public ModificationCategory? Category;

    public SceneObject? PartTemplate { get; private set; }
    public SceneObject? PartInstance { get; private set; }
}
