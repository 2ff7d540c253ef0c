/*
 * Simulates ten cars on a bumpy mesh and prints step times, speed against real time, garbage and
 * crashes. Run builds the arena and the cars, then calls Drive three times: a short run for the
 * first crashes, one to warm up, and one for the main figures. Each car is steered by its Rammer,
 * which heads for the centre and puts the car back on its starting circle when it gets stuck or
 * falls. So crashes keep coming however long the run is.
 */
using System.Diagnostics;
using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Benchmarks;

/// <summary>Ten cars that keep ramming each other in the middle of an arena of 20,000 triangles.</summary>
static class Physics
{
    const int Cells = 100, Steps = 3000;

    public static void Run()
    {
        var level = SceneObject.Create("Level").Add<MeshCollider>();
        level.Mesh = Bumps();
        string[] models = ["Crumb", "Auntie"];
        // Spaces the cars 36 degrees apart and alternates the two models.
        var rammers = Enumerable.Range(0, 10).Select(i => Car(Assets.Find<Model>("Models/Cars/" + models[i % 2])!, i * MathF.Tau / 10)).ToArray();
        FrameLoop.Step(Clock.PhysicsStep); // Loads the level.
        Thread.Sleep(3000); // Nobody is in a match sooner after the start.

        var times = new double[Steps];
        // Fills only the first 500 entries; the rest are still zero and do not affect the maximum.
        Drive(times.AsSpan(0, 500));
        Measure.Print("The longest step with the first crashes", times.Max(), "ms", "under 7");
        // Warm-up: the next call overwrites all of these times.
        Drive(times);
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        Drive(times);
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        // Simulated seconds over seconds spent: with a step of 0.02 s, 3000 steps are 60 s, and
        // 1.5 s of computing would give 40.
        Measure.Print("Ten cars that ram each other", Steps * Clock.PhysicsStep / (times.Sum() / 1000), "times real time", "at least 39");
        Measure.Print("The longest step once warm", times.Max(), "ms", "under 7");
        Measure.Print("Garbage of a step", (double)garbage / Steps, "bytes", "0");
        // Covers all three drives. Each car counts for itself, so one hit between two cars can add
        // two.
        Measure.Print("Crashes on the way", rammers.Sum(rammer => rammer.Crashes), "", "many");
    }

    /// <summary>Notes the milliseconds of each step.</summary>
    static void Drive(Span<double> times)
    {
        // Iterates by reference, so the times land in the caller's array.
        foreach (ref double time in times)
        {
            long start = Stopwatch.GetTimestamp();
            FrameLoop.Step(Clock.PhysicsStep);
            time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }

    /// <summary>
    /// Builds a square grid of 101 by 101 vertices, 2 units apart, from -100 to 100 on both axes,
    /// with low waves as height.
    /// </summary>
    static Mesh Bumps()
    {
        const int side = Cells + 1;
        var vertices = Enumerable.Range(0, side * side).Select(i => (X: 2 * (i % side) - Cells, Z: 2 * (i / side) - Cells))
            .Select(at => new Vertex { Position = new(at.X, 0.15f * MathF.Sin(at.X * 0.5f) * MathF.Sin(at.Z * 0.5f), at.Z) });
        // Picks the first corner of each cell. The last vertex of a row has none: 100 is skipped,
        // as 101 already begins the next row. That leaves 100 × 100 cells.
        var corners = Enumerable.Range(0, side * Cells).Where(i => i % side < Cells);
        // Two triangles per cell, wound the same way: cell 0 gives 0, 102, 101 and 0, 1, 102.
        // Turning one around would make it face the other side.
        return new([.. vertices], [.. corners.SelectMany(i => new[] { i, i + side + 1, i + side, i, i + 1, i + side + 1 }).Select(i => (uint)i)]);
    }

    /// <summary>
    /// Wheels 0 and 1 are the front pair (z = 1.2). Rammer steers the first two children, so this
    /// order must stay. Home lies on a circle of radius 40.
    /// </summary>
    static Rammer Car(Model model, float direction)
    {
        var made = SceneObject.Create("Car");
        made.Add<ModelCollider>().Model = model;
        for (int i = 0; i < 4; i++)
            SceneObject.Create("Wheel", made.Transform).Add<WheelCollider>().Transform.LocalPosition = new(i % 2 == 0 ? -0.8f : 0.8f, 0.5f, i < 2 ? 1.2f : -1.2f);
        made.Add<RigidBody>().Mass = 1200;
        var rammer = made.Add<Rammer>();
        rammer.Home = new(40 * MathF.Sin(direction), 0, 40 * MathF.Cos(direction));
        rammer.Return();
        return rammer;
    }
}

/// <summary>Races to the middle, and once it is stuck or has rolled over, begins again at the rim.</summary>
sealed class Rammer : Component, ICollisionListener
{
    WheelCollider[] wheels = [];
    RigidBody body = null!;
    /// <summary>
    /// Physics steps in a row at a speed below 2.
    /// </summary>
    int stuckSteps;

    public Vector3 Home { get; set; }
    public int Crashes { get; private set; }

    /// <summary>
    /// Faces the centre, so Home must not be zero. Car calls this while body may not be set yet,
    /// hence the check; later it also stops the car.
    /// </summary>
    public void Return()
    {
        Transform.SetPose(Home + Vector3.UnitY * 0.3f, Maths.LookRotation(-Home));
        if (body.Exists()) body.Velocity = body.AngularVelocity = default;
    }

    /// <summary>
    /// Contact with the arena has no other body and does not count, nor do touches at a speed of 3
    /// or less.
    /// </summary>
    public void OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        if (collision.OtherBody.Exists() && collision.RelativeVelocity.Length() > 3) Crashes++;
    }

    protected override void OnStart() =>
        (body, wheels) = (Get<RigidBody>()!, [.. Transform.Children.Select(child => child.Object.Get<WheelCollider>()!)]);

    protected override void PhysicsTick()
    {
        var goal = Transform.DirectionToLocal(-Transform.Position);
        foreach (var wheel in wheels) wheel.MotorTorque = 600;
        // The angle to the centre, in radians, times 60: 0.25 gives 15, and from 0.5 on the wheels
        // are at their limit of 30.
        wheels[0].SteerAngle = wheels[1].SteerAngle = Math.Clamp(MathF.Atan2(goal.X, goal.Z) * 60, -30, 30);
        // One faster step sets the count back to zero, so only 150 slow steps in a row send the
        // car back. A fall below -5 does so at once.
        stuckSteps = body.Velocity.Length() < 2 ? stuckSteps + 1 : 0;
        if (stuckSteps < 150 && Transform.Position.Y > -5) return;
        stuckSteps = 0;
        Return();
    }
}
