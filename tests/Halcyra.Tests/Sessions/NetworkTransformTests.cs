/*
 * Checks how a moving copy is brought in line with the states it hears. The constructor makes the
 * copy from a template with a body free of gravity, and a StateProcessor of the test's own works
 * on it. Hear feeds in a state as if it had come over the network, and processor.Update applies
 * it, so nothing changes between the two calls.
 */
using System.Numerics;
using Halcyra.Sessions;
using Runtime.Networking;
using Runtime.Physics;

namespace Tests.Sessions;

/// <summary>A copy that is told where its object truly is, with the settings that count unless a template has its own.</summary>
public class NetworkTransformTests : CoreTest
{
    readonly NetworkTransform copy;
    readonly RigidBody body;
    readonly StateProcessor<NetworkTransformState> processor;

    public NetworkTransformTests()
    {
        var template = new SceneObject("Thing");
        template.Add<RigidBody>().UsesGravity = false;
        template.Add<NetworkTransform>().SyncMode = SyncMode.Rigidbody;
        copy = SceneObject.Instantiate(template.Get<NetworkTransform>()!);
        body = copy.Get<RigidBody>()!;
        processor = new(copy, copy.Get<StateSynchronizer>()!);
    }

    /// <summary>
    /// Writes position, rotation, velocity and angular velocity in the order and compression in
    /// which the processor reads them; rotation and spin stay neutral.
    /// </summary>
    void Hear(Vector3 position, Vector3 velocity)
    {
        var writer = new MessageWriter();
        writer.Start(1);
        writer.Write(position);
        SerializationTools.SerializeRotation(Quaternion.Identity, writer, Compression.High);
        SerializationTools.SerializeVelocity(velocity, writer, Compression.High);
        SerializationTools.SerializeAngularVelocity(default, writer, Compression.High);
        processor.ReadState(MessageReader.Of(writer.Finish()), 0, isInitialState: false, discardState: false);
    }

    /// <summary>
    /// The part is the share of the offset made up in one update. At rest, 0.05 is ignored, 4 is
    /// corrected by 2 % or 0.08, and 6 is made up at once; at speed 20 even 7 gets only 2 %, or
    /// 0.14.
    /// </summary>
    [Theory]
    [InlineData(20, 3, 0)] // a moment's drive away: only the height matters
    [InlineData(20, 7, 0.02f)]
    [InlineData(0, 4, 0.02f)]
    [InlineData(0, 6, 1)]
    [InlineData(0, 0.05f, 0)]
    public void The_farther_it_is_off_for_its_speed_the_more_it_is_corrected(float speed, float offset, float part)
    {
        body.Velocity = new(0, 0, speed);
        Pass(0.02);
        // Taken after the step, since the body has moved by then. It moves along Z only, so X
        // shows nothing but the correction.
        Vector3 start = copy.Position;
        Hear(start + new Vector3(offset, 0, 0), body.Velocity);
        processor.Update();
        Assert.Equal(offset * part, copy.Position.X, 0.02f * 0.05f + 0.001f);
    }

    [Fact]
    public void Velocities_are_taken_over_once()
    {
        Hear(default, new(0, 0, 10));
        processor.Update();
        Assert.Equal(10, body.Velocity.Z, 0.4f);
        body.Velocity = default;
        // No new state was heard, so the velocity of the old one must not come back.
        processor.Update();
        Assert.Equal(0, body.Velocity.Z);
    }

    [Fact]
    public void After_a_crash_it_follows_nobody_for_a_moment()
    {
        Hear(new(4, 0, 0), default);
        processor.Pause(0.1f);
        Hear(new(4, 0, 0), new(0, 0, 10));
        // Four steps are 0.08 s, still within the pause of 0.1 s; neither the state heard before
        // it nor the one heard during it may show.
        Step(4);
        Assert.Equal((default, default), (copy.Position, body.Velocity));
        // Now 0.16 s have passed, and a fresh state counts again.
        Step(4);
        Hear(new(4, 0, 0), new(0, 0, 10));
        processor.Update();
        Assert.NotEqual(default, body.Velocity);

        void Step(int times)
        {
            for (; times > 0; times--)
            {
                Pass(0.02);
                processor.Update();
            }
        }
    }

    [Fact]
    public void The_console_changes_how_far_behind_the_others_are_shown()
    {
        HalcyraCore.KickStart();
        Console.Submit("cl_interp 0.25");
        Assert.Equal(0.25f, NetplayManager.Instance.InterpolationTime);
    }
}
