/*
 * Records a drive as comma-separated text: the constructor starts the file with the column names,
 * Write adds the car's state as it is at the call, and Dispose closes the file.
 */
using System.Globalization;
using Halcyra.World;

namespace ProvingGround;

/// <summary>Writes a line for each physics step of a car.</summary>
sealed class Telemetry : IDisposable
{
    readonly StreamWriter file;

    public Telemetry(string path)
    {
        file = new(path);
        file.WriteLine("time,x,y,z,speed_kmh,gear,rpm,torque,steer_deg,wheels_down,slip_forward,slip_sideways,up_y,yaw,ground_kmh,asleep");
    }

    public void Write(Car car)
    {
        var (position, engine, gearbox) = (car.Transform.Position, car.DriveSystem!.Engine!, car.DriveSystem.Gearbox!);
        var velocity = car.Rigidbody!.Velocity;
        // The order has to match the header. For slip, the wheel with the largest magnitude counts
        // and keeps its sign: 0.2 and -0.5 give -0.5. Ground speed leaves out Y, and 3.6 turns m/s
        // into km/h.
        object[] values =
        [
            Clock.Time, position.X, position.Y, position.Z, car.SignedSpeedKmh, gearbox.GearIndex + 1, engine.RpmProgress * engine.MaxRpm,
            car.DriveSystem.GetTorque(), car.Wheels.Max(wheel => MathF.Abs(wheel.SteerAngle)) * MathF.Sign(car.Wheels[0].SteerAngle),
            car.Wheels.Count(wheel => wheel.Collider.Contact.IsGrounded),
            car.Wheels.MaxBy(wheel => MathF.Abs(wheel.ForwardSlip))!.ForwardSlip, car.Wheels.MaxBy(wheel => MathF.Abs(wheel.SidewaysSlip))!.SidewaysSlip,
            car.Transform.Up.Y, car.Transform.Angles.Y, MathF.Sqrt(velocity.X * velocity.X + velocity.Z * velocity.Z) * 3.6f, car.Rigidbody.IsAsleep ? 1 : 0,
        ];
        // A culture with decimal commas would split one number into two columns.
        file.WriteLine(string.Join(',', values.Select(value => string.Format(CultureInfo.InvariantCulture, "{0:0.####}", value))));
    }

    public void Dispose() => file.Dispose();
}
