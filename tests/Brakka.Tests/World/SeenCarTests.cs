/*
 * Compares a car that drives itself with a second one that knows it only from delayed network
 * frames. Every few steps Send puts a frame and the controls of that moment on a queue, unless
 * chance loses it. The driver of the shown car takes frames off the queue once they are due, feeds
 * them to the state processor and returns the last controls received. Both cars share one field,
 * and the shown one is offset by a fixed vector that is subtracted before comparing.
 */
using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;
using ProvingGround;
using Runtime.Networking;
using Runtime.Physics;

namespace Tests;

/// <summary>Another player's car, as it is shown over a road that takes 100 ms there and back and loses a twentieth.</summary>
public class SeenCarTests : DrivingTest
{
    /// <summary>
    /// One way, hence half of the 100 ms.
    /// </summary>
    const double Delay = 0.05;
    const float Loss = 0.05f;
    const int StepsPerUpdate = 3;

    static readonly Vector3 start = new(5000, 0, 0);

    /// <summary>The shown car drives beside the true one.</summary>
    static readonly Vector3 aside = new(1500, 0, 0);

    readonly Queue<(double Sent, byte[] Frame, Controls Controls)> road = [];
    readonly MessageWriter writer = new();

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void It_is_where_it_seems_and_never_jumps(string name)
    {
        var field = SceneObject.Create("Field");
        field.Transform.Position = new(5000, -0.5f, 0);
        // The top lies at height 0, and X reaches from 2000 to 8000, so both lanes, at 5000 and
        // 6500, have ground.
        field.Add<BoxCollider>().Size = new(6000, 1, 6000);
        (car, Car shown) = (NewCar(name, start, 0), NewCar(name, start + aside, 0));
        var processor = new StateProcessor<NetworkTransformState>(shown.Get<NetworkTransform>()!, shown.Get<StateSynchronizer>()!);
        Controls received = default;
        car.Object.Add<ScriptedDriver>().Controls = Slalom;
        shown.Object.Add<ScriptedDriver>().Controls = () =>
        {
            // Frames queue in the order of sending, so the first that isn't due ends the loop. If
            // several are due all are read, and the last controls win.
            for (; road.TryPeek(out var next) && next.Sent + Delay <= Clock.Time; road.Dequeue())
            {
                processor.ReadState(MessageReader.Of(next.Frame), (float)next.Sent, isInitialState: false, discardState: false);
                received = next.Controls;
            }
            processor.Update();
            return received;
        };

        float fastest = 0, farthest = 0, longestJump = 0;
        for (int step = 0; step < 30 / Clock.PhysicsStep; step++)
        {
            NetplayManager.Time = Clock.Time;
            if (step % StepsPerUpdate == 0 && !Chance.Is(Loss)) Send();
            Vector3 before = shown.Rigidbody!.Position;
            Pass(Clock.PhysicsStep);
            // What is left of the movement after taking off what the velocity accounts for: a
            // correction shows here, plain driving hardly does.
            Vector3 jump = shown.Rigidbody.Position - before - shown.Rigidbody.Velocity * Clock.PhysicsStep;
            fastest = MathF.Max(fastest, car.AbsSpeedKmh);
            farthest = MathF.Max(farthest, Vector3.Distance(shown.Rigidbody.Position - aside, car.Rigidbody!.Position));
            longestJump = MathF.Max(longestJump, jump.Length());
        }
        Assert.InRange(fastest, 95, 120);
        Assert.InRange(farthest, 0, 1.5f);
        Assert.InRange(longestJump, 0, 0.1f);
    }

    /// <summary>Around 100 km/h, with a stab at the brake now and then.</summary>
    Controls Slalom()
    {
        float now = (float)Clock.Time % 60;
        float steering = Math.Clamp(MathF.Sin(now * 2.2f) * 1.5f, -1, 1);
        // The brake comes in the last 0.4 seconds of every 6: at 5.8 the pedal is -1, at 6.1 it is
        // gas again. The first 5 seconds go straight.
        return new(now, now % 6 > 5.6f ? -1 : car.AbsSpeedKmh < 105 ? 1 : 0.2f, now < 5 ? 0 : steering, now % 7 > 6.7f ? 1 : 0);
    }

    void Send()
    {
        writer.Start(1);
        car.Get<NetworkTransform>()!.Serialize(writer);
        // A copy, because the one writer serves every frame while the queue still holds earlier
        // ones.
        byte[] frame = writer.Finish().ToArray();
        // The position comes first, and is that of the other lane.
        BitConverter.TryWriteBytes(frame.AsSpan(MessageWriter.HeaderSize), car.Rigidbody!.Position.X + aside.X);
        road.Enqueue((Clock.Time, frame, Slalom()));
    }
}
