/*
 * Polls the car each tick and shows its engine speed with a needle, its road speed and its gear as
 * text. Car may be null or change at any time; missing parts read as zero. The texts are rewritten
 * when their value changes.
 */
using Brakka.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Speed, gear, and how fast the engine turns.</summary>
[FindsParts]
public sealed class SpeedDial : Component
{
    const float NeedleDeadzone = 0.001f;

    public Transform Needle = null!;
    public Label SpeedText = null!, GearText = null!;

    /// <summary>Degrees at rest and at full speed.</summary>
    public float MinNeedleAngle = 40, MaxNeedleAngle = -40;

    /// <summary>The part of the way that the needle makes in a second.</summary>
    public float NeedleSpeed = 5;

    /// <summary>
    /// Where the needle is now, on the scale of RpmProgress.
    /// </summary>
    float needle;
    int shownSpeed = int.MinValue, shownGear = int.MinValue;

    public BrakkaCar? Car { get; set; }

    protected override void OnCreate() => PlaceNeedle();

    protected override void Tick()
    {
        var drive = (Car.OrNull()?.DriveSystem).OrNull();
        float rpm = (drive.OrNull()?.Engine).OrNull()?.RpmProgress ?? 0;
        if (Math.Abs(rpm - needle) > NeedleDeadzone)
        {
            // Covers a share of the remaining gap, so the needle slows as it gets near: a frame of
            // 0.02 s at speed 5 closes a tenth. The deadzone ends the approach.
            needle = Maths.Lerp(needle, rpm, Clock.Delta * NeedleSpeed);
            PlaceNeedle();
        }
        int speed = (int)MathF.Round(Car.OrNull()?.AbsSpeedKmh ?? 0), gear = (drive.OrNull()?.Gearbox).OrNull()?.GearIndex ?? 0;
        if (speed != shownSpeed) SpeedText.Text = NumberText.Of(shownSpeed = speed);
        if (gear == shownGear) return;
        shownGear = gear;
        // Gear index 0 reads 1, and a negative one is reverse.
        GearText.Text = gear < 0 ? "R" : NumberText.Of(gear + 1);
    }

    void PlaceNeedle() => Needle.LocalAngles = new(0, 0, Maths.Lerp(MinNeedleAngle, MaxNeedleAngle, needle));
}
