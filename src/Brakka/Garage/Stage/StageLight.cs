using System.Numerics;
using Runtime.Drawing;

namespace Brakka.Garage;

/// <summary>Turns the sun as far as it must shine on the side of the car that is looked at: from behind, everything lay in the shade.</summary>
[Needs(typeof(CarStageCameraManager))]
public sealed class StageLight : Component
{
    /// <summary>Degrees between the sun and the camera at most, and the part of the way that it makes in a second.</summary>
    const float WidestAngle = 48, Speed = 5;

    Light? sun;
    Vector3 ownAngles;
    float turn;

    protected override void LateTick()
    {
        float wanted = FindTurn();
        if (MathF.Abs(wanted - turn) < 0.1f) return;
        turn += (wanted - turn) * MathF.Min(Clock.UnscaledDelta * Speed, 1);
        sun.OrNull()?.Transform.Rotation = Maths.Rotation(ownAngles + new Vector3(0, turn, 0));
    }

    float FindTurn()
    {
        if (Get<CarStageCameraManager>()!.Controller.OrNull() is not { LightsCar: true } controller) return 0;
        if (!sun.Exists() && Light.Sun.OrNull() is { } found) (sun, ownAngles) = (found, found.Transform.Angles);
        float aside = Maths.DeltaAngle(Maths.Angles(controller.Pose.Rotation).Y, ownAngles.Y);
        return Math.Clamp(aside, -WidestAngle, WidestAngle) - aside;
    }

    protected override void OnDeactivated()
    {
        if (sun.Exists() && turn != 0) sun.Transform.Angles = ownAngles;
        turn = 0;
    }
}
