using System.Numerics;
using Halcyra.World;

namespace Brakka.Garage;

/// <summary>How a place on the car makes way in the garage while its category is open, and how parts come and go there.</summary>
public sealed class EjectSettings
{
    /// <summary>The part of the way out at each moment of going out, and of coming back.</summary>
    public Curve EjectCurve = Curve.EaseInOut(0, 0, 1, 1), InsertCurve = Curve.EaseInOut(0, 1, 1, 0);

    /// <summary>Where it goes, after how many seconds, and how long that takes.</summary>
    public Vector3 AnchorEjectPosition = Vector3.UnitZ;
    public float AnchorEjectDelay = 1, AnchorEjectDuration = 0.2f;

    /// <summary>Parts come from one side and leave on the other, from so far away.</summary>
    public Vector3 PartAnimationDirection = Vector3.UnitX;
    public float PartAnimationSpeed = 12, PartDistance = 10;
}

/// <summary>
/// The place on a car where the parts of a category go. What the car has there of its own stays hidden meanwhile, and comes
/// back when the part is taken off.
/// </summary>
public class PartAnchor : Component
{
    public ModificationCategory? Category;

    /// <summary>What the car has there of its own, besides what lies below the anchor.</summary>
    public List<SceneObject> OwnParts = [];

    /// <summary>Instead of those of the category.</summary>
    public bool OverrideEjectSettings, OverrideCameraSetup;
    public EjectSettings EjectSettings = new();
    public CameraSetup? CameraSetup;

    readonly List<Transform> leaving = [];
    Routine? entering;
    Vector3 insertedPosition;
    bool? pendingEjection;
    double ejectionStartTime;
    float ejectT;
    bool isEjected, hasFoundOwnParts;

    public SceneObject? PartTemplate { get; private set; }
    public SceneObject? PartInstance { get; private set; }

    /// <summary>The body that has it.</summary>
    public Body? Body { get; internal set; }

    public bool IsMoving { get; private set; }

    public bool IsEjected { get => isEjected; set => SetPendingEjection(value); }

    // Making way

    public void Eject(EjectSettings ejectSettings)
    {
        if (!OverrideEjectSettings) EjectSettings = ejectSettings;
        SetPendingEjection(true);
    }

    public void Insert() => SetPendingEjection(false);

    /// <summary>While it moves, the last request waits.</summary>
    public void SetPendingEjection(bool eject)
    {
        pendingEjection = eject;
        EvaluatePendingEjection();
    }

    public void SkipEjectionAnimation()
    {
        if (IsMoving) EndEjection();
    }

    public float GetTargetEjectT() => isEjected ? 1 : 0;

    public void SetEjectT(float t)
    {
        ejectT = Math.Clamp(t, 0, 1);
        float share = isEjected ? EjectSettings.EjectCurve[ejectT] : EjectSettings.InsertCurve[1 - ejectT];
        Transform.LocalPosition = ejectT == 0 ? insertedPosition : insertedPosition + share * EjectSettings.AnchorEjectPosition;
    }

    protected override void Tick()
    {
        if (!IsMoving || isEjected && Clock.Time - ejectionStartTime < EjectSettings.AnchorEjectDelay) return;
        float next = Maths.MoveTowards(ejectT, GetTargetEjectT(), Clock.Delta / EjectSettings.AnchorEjectDuration);
        if (MathF.Abs(next - GetTargetEjectT()) < 0.01f) EndEjection();
        else SetEjectT(next);
    }

    void EvaluatePendingEjection()
    {
        if (IsMoving) return;
        if (pendingEjection is { } wanted && wanted != isEjected)
        {
            if (ejectT == 0) insertedPosition = Transform.LocalPosition; // Wheels hang where their springs let them.
            (isEjected, IsMoving, ejectionStartTime) = (wanted, true, Clock.Time);
        }
        pendingEjection = null;
    }

    void EndEjection()
    {
        SetEjectT(GetTargetEjectT());
        IsMoving = false;
        EvaluatePendingEjection();
    }

    // Parts

    /// <param name="template">None takes off what is there.</param>
    public void SetPart(SceneObject? template, bool animate)
    {
        if (template == PartTemplate) return;
        if (!hasFoundOwnParts) OwnParts.AddRange(Transform.Children.Select(child => child.Object));
        hasFoundOwnParts = true;
        var previous = PartInstance.OrNull();
        PartTemplate = template;
        PartInstance = template.Exists() ? SceneObject.Instantiate(template, Transform) : null;
        if (PartInstance.Exists()) PartInstance.Transform.LocalPosition = default;
        foreach (var own in OwnParts)
            if (own.Exists()) own.IsActive = !template.Exists();
        RoutineTools.StopRoutine(ref entering);
        if (!animate || IsMoving)
        {
            previous.OrNull()?.Destroy();
            return;
        }
        var way = EjectSettings.PartAnimationDirection * EjectSettings.PartDistance;
        if (previous.Exists()) StartRoutine(MoveOut(previous.Transform, way));
        if (!PartInstance.Exists()) return;
        PartInstance.Transform.LocalPosition = -way;
        entering = StartRoutine(Move(PartInstance.Transform, default));
    }

    /// <summary>Routines end here: nothing stays on its way.</summary>
    protected override void OnDeactivated()
    {
        foreach (var part in leaving) part.OrNull()?.Object.Destroy();
        leaving.Clear();
        if (PartInstance.Exists()) PartInstance.Transform.LocalPosition = default;
    }

    IEnumerator<Wait> MoveOut(Transform part, Vector3 end)
    {
        leaving.Add(part);
        yield return Wait.For(Move(part, end));
        leaving.Remove(part);
        part.OrNull()?.Object.Destroy();
    }

    IEnumerator<Wait> Move(Transform part, Vector3 end)
    {
        while (part.Exists() && Vector3.Distance(part.LocalPosition, end) > 0.001f)
        {
            part.LocalPosition = Vector3.Lerp(part.LocalPosition, end, MathF.Min(Clock.Delta * EjectSettings.PartAnimationSpeed, 1));
            yield return Wait.Frame;
        }
        if (part.Exists()) part.LocalPosition = end;
    }
}

/// <summary>The place of a wheel's model, which turns and steers with the wheel.</summary>
public sealed class WheelPartAnchor : PartAnchor
{
    public Wheel? Wheel;
}
