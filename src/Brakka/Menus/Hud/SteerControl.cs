/*
 * Turns a finger on the wheel into a steering and a driving value. The pointer events store where
 * the finger is within the control, and Tick compares that direction with the heading of the local
 * car to get steerAngle and steerInput. The input system reads the result through two split
 * behaviours, one for each axis, which call GetHorizontal and GetVertical. Both give 0 while no
 * finger is down.
 */
using System.Numerics;
using Brakka.Rules;
using Halcyra.Controls;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// A steering wheel for a finger: the car turns to where the finger points, as seen from above with north at the top. The
/// controls know its two values by their names.
/// </summary>
[FindsParts]
public sealed class SteerControl : Component, IUiInputComponent, IPointerDown, IPointerUp, IPotentialDrag, IDrag
{
    /// <summary>Degrees from the nose of the car, beyond which it backs up.</summary>
    const float BackwardAngle = 135;

    public Image SteeringWheelImage = null!;
    public string HorizontalAxisId = "WheelSteer", VerticalAxisId = "WheelDrive";

    Vector2 localInputPosition;
    float steerAngle, steerInput;

    public bool IsDown { get; private set; }
    public bool IsDownFrame { get; private set; }
    public bool IsUpFrame { get; private set; }

    public string GetName() => Name;
    public float GetValue() => 0;
    public float GetHorizontal() => IsDown ? steerInput : 0;
    /// <summary>
    /// Either full ahead or full back, nothing between: an angle of 135 still drives forward, 136
    /// backs up.
    /// </summary>
    public float GetVertical() => !IsDown ? 0 : Math.Abs(steerAngle) > BackwardAngle ? -1 : 1;

    /// <summary>
    /// The two frame flags hold from their pointer event until this is called.
    /// </summary>
    public void UpdateInput() => IsDownFrame = IsUpFrame = false;

    public void UpdateSteerInput(Car car) => steerInput = GetSteerInput(car.Transform, car.MaxSteerAngle);

    public float GetSteerInput(Transform vehicleTransform, float maxSteeringAngle)
    {
        // The heading as a direction on the screen: 0 degrees gives (0, 1), up, and 90 gives (1,
        // 0), right.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(vehicleTransform.Angles.Y));
        steerAngle = CalculateAngle(new(sin, cos), localInputPosition);
        // With the car heading 90 and the finger straight up, the angle is -90; at a maximum of 30
        // that is -3, clamped to -1, full left.
        return Math.Clamp(steerAngle / maxSteeringAngle, -1, 1);
    }

    /// <summary>Degrees, clockwise.</summary>
    public static float CalculateAngle(Vector2 from, Vector2 to) =>
        float.RadiansToDegrees(MathF.Atan2(from.Y * to.X - from.X * to.Y, Vector2.Dot(from, to)));

    public void OnPointerDown(PointerEvent? pointer)
    {
        UpdateAngle(pointer);
        IsDown = IsDownFrame = true;
    }

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        // Without the threshold, small movements of the finger count as a drag too and reach
        // OnDrag.
        if (pointer is not null) pointer.HasDragThreshold = false;
    }

    public void OnDrag(PointerEvent? pointer) => UpdateAngle(pointer);

    public void OnPointerUp(PointerEvent? pointer) => (IsDown, IsUpFrame) = (false, true);

    protected override void OnCreate()
    {
        var controls = InputManager.Instance.UiInputProcessor;
        controls.AddComponent(this);
        controls.AddComponent(new UiSplitBehaviour(this, HorizontalAxisId, GetHorizontal));
        controls.AddComponent(new UiSplitBehaviour(this, VerticalAxisId, GetVertical));
    }

    protected override void Tick()
    {
        // Runs each tick and not only on a drag, because the angle changes as the car turns under
        // a resting finger.
        if (IsDown && (BrakkaGameState.Instance.OrNull()?.LocalCar).OrNull() is { } car) UpdateSteerInput(car);
    }

    void UpdateAngle(PointerEvent? pointer)
    {
        if (pointer is null || !Get<Rect>()!.FromScreen(pointer.Position, out localInputPosition)) return;
        // A finger pointing right is 90 degrees clockwise from the top, which gives the wheel a z
        // angle of -90.
        SteeringWheelImage.Transform.LocalAngles = new(0, 0, -CalculateAngle(Vector2.UnitY, localInputPosition));
    }
}
