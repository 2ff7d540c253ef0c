using System.Numerics;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A quarter of a dial: the angle at which the driver would leave his car now.</summary>
[FindsParts]
public sealed class DriverEjectionAnglePicker : Component
{
    const float SmallestChange = 0.001f;

    public Rect Needle = null!;

    /// <summary>The angle so far, what can be reached, and what can't.</summary>
    public Image FillImage = null!, AngleRangeImage = null!, IgnoredAngleRangeImage = null!;
    public Label AngleText = null!;

    /// <summary>Degrees at both ends, and how the needle stands there.</summary>
    public Vector2 SupportedAngleRange = new(0, 90), NeedleRotationRange = new(-90, 0);
    public string AngleTextFormat = "{0}°";

    DriverEjector? driverEjector;
    float needleRotation = float.NaN;
    int shownAngle = int.MinValue;

    protected override void OnCreate()
    {
        ShowAngle(0);
        if (BrakkaGameState.Instance.OrNull() is not { } match) return;
        match.OnLocalPlayerPawnChangedEvent += OnPawnChanged;
        Watch(match.LocalCar);
    }

    protected override void Tick()
    {
        if (driverEjector.OrNull() is { IsPickingAngle: true } ejector) ShowAngle(ejector.CurrentPickingAngle);
    }

    void OnPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn) => Watch(newPawn as BrakkaCar);

    void Watch(BrakkaCar? car)
    {
        driverEjector = car.OrNull()?.DriverEjector;
        if (!driverEjector.Exists()) return;
        ShowAngle(0);
        AngleRangeImage.FillAmount = FillOf(driverEjector.EjectionSettings.AngleRange.Y);
        IgnoredAngleRangeImage.FillAmount = FillOf(SupportedAngleRange.Y) - AngleRangeImage.FillAmount;
    }

    void ShowAngle(float angle)
    {
        float t = Maths.InverseLerp(SupportedAngleRange.X, SupportedAngleRange.Y, angle), rotation = Maths.Lerp(NeedleRotationRange.X, NeedleRotationRange.Y, t);
        if (!(MathF.Abs(rotation - needleRotation) <= SmallestChange))
        {
            needleRotation = rotation;
            Needle.Transform.LocalAngles = new(0, 0, rotation);
            FillImage.FillAmount = FillOf(angle);
        }
        if ((int)MathF.Round(angle) == shownAngle) return;
        shownAngle = (int)MathF.Round(angle);
        AngleText.Text = string.Format(AngleTextFormat, shownAngle);
    }

    /// <summary>Its rings are whole circles, of which the dial is a quarter.</summary>
    float FillOf(float angle) => Maths.InverseLerp(SupportedAngleRange.X, SupportedAngleRange.Y, angle) / 4;
}
