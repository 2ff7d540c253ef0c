/*
 * Builds a text about one car: its name, then a section for each switch that is on, in fixed
 * order.
 */
using System.Globalization;
using System.Text;

namespace Halcyra.World;

/// <summary>What stands on the screen about a car, for those who tune it.</summary>
public sealed class CarDebugOptions
{
    /// <summary>Off, nothing at all.</summary>
    public bool ShowDebug;

    public bool ShowMiscDebug, ShowGearsDebug, ShowInputDebug, ShowRigidbodyDebug, ShowWheelsDebug;

    internal string Describe(Car car)
    {
        var text = new StringBuilder(car.Name).AppendLine();
        if (ShowMiscDebug) Add($"{car.SignedSpeedKmh:0} km/h, health {car.Health}");
        // The gearbox writes into the same builder itself; a car without a drive system or gearbox
        // just gets no such lines.
        if (ShowGearsDebug) car.DriveSystem.OrNull()?.Gearbox.OrNull()?.AppendDebug(text);
        if (ShowInputDebug) Add($"accelerate {car.AccelInput:0.00}, brake {car.BrakeInput:0.00}, handbrake {car.HandbrakeInput:0.00}, steer {car.SteerInput:0.00}");
        if (ShowRigidbodyDebug) Add($"{car.Rigidbody!.Mass:0} kg, moves {car.Rigidbody.Velocity:0.0}, turns {car.Rigidbody.AngularVelocity:0.0}");
        if (ShowWheelsDebug)
            foreach (var wheel in car.Wheels) Add($"{wheel.Name}: {(wheel.Collider.Contact.IsGrounded ? "on the ground" : "in the air")}, steers {wheel.Collider.SteerAngle:0}");
        return text.ToString();

        // Takes the line unformatted, so that the invariant culture formats its numbers: a half
        // reads 0.50 even where the system writes a decimal comma.
        void Add(FormattableString line) => text.AppendLine(line.ToString(CultureInfo.InvariantCulture));
    }
}
