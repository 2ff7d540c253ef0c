/*
 * Plays two guests who report crashes to a server and checks which reports it believes. Say,
 * Report and Drive build the messages that a guest's machine would send and hand them straight to
 * the server's handlers, while Answers reads and empties what a guest got back. Health shows
 * whether a crash counted, since one at 10 m/s costs both cars 10 points. The last test has no
 * guests in it: there the server's own physics makes the crash.
 */
using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;
using Runtime.Physics;

namespace Tests.World;

/// <summary>What a server makes of the crashes that guests report, and of its own.</summary>
public class CrashReportTests : HostTest
{
    sealed class Cart : Vehicle
    {
        /// <summary>
        /// Bounds what the server believes in the speed test below.
        /// </summary>
        protected override float TopSpeed => 20;
    }

    readonly Guest alice = new("Alice"), bob = new("Bob");
    readonly Cart alices, bobs;

    public CrashReportTests()
    {
        (alices, bobs) = (Make("Alice's", 0), Make("Bob's", 5));
        // The carts live through a step before they are handed to their guests.
        Pass(0.02);
        // Makes the cart the guest's own, which decides whose reports on it are heard.
        NetworkServer.SetPlayerObject(alice, alices.NetworkObject);
        NetworkServer.SetPlayerObject(bob, bobs.NetworkObject);
        SceneObject.Create("Bob").Add<Controller>().Possess(bobs);
        SceneObject.Create("Alice").Add<Controller>().Possess(alices);
    }

    static Cart Make(string name, float z)
    {
        // The carts are 4 long and start 5 apart, so there is 1 m of air between them. They are
        // near enough for a report to be believed, yet never touch by themselves.
        SceneObject made = SceneObject.Create(name);
        made.Transform.Position = new(0, 0, z);
        made.Add<RigidBody>().UsesGravity = false;
        made.Add<BoxCollider>().Size = new(2, 1, 4);
        made.Add<NetworkTransform>().SyncMode = SyncMode.Rigidbody;
        var cart = made.Add<Cart>();
        // With this factor the damage is the square of the speed divided by ten: 10 m/s cost 10,
        // and 22 m/s cost 48.4.
        cart.ImpactDamageMultiplier = 100;
        return cart;
    }

    /// <summary>Sends a message on a car, as the machine of a guest would.</summary>
    static void Say(Guest from, Cart on, short subId, INetworkMessage message)
    {
        var writer = new MessageWriter();
        writer.Start(MessageType.Rpc);
        // The sub id follows the header directly, which is where Answers looks for it in the
        // frames that come back.
        writer.Write(subId);
        writer.WritePacked(on.NetworkObject.NetworkId);
        message.Serialize(writer);
        NetworkServer.Handlers.Dispatch(writer.Finish(), from);
    }

    static void Report(Guest from, Cart own, Cart hit, float speed = 10) =>
        Say(from, own, 0, new CollisionReplicationMessage { VehicleNetId = hit.NetworkObject.NetworkId, LocalImpactVelocity = new(0, 0, speed), Velocity = new(0, 0, speed) });

    /// <summary>Twenty times a second, as a guest's machine does.</summary>
    static void Drive(Guest from, Cart own, Vector3 start, Vector3 velocity, double seconds)
    {
        var writer = new MessageWriter();
        for (double time = 0; time < seconds; time += 0.04)
        {
            // One writer serves for all the states; Start begins a new message in it each time.
            // The fields must come in the order and compression in which the server reads them.
            writer.Start(MessageType.State);
            writer.WritePacked(own.NetworkObject.NetworkId);
            writer.Write((float)NetplayManager.Time);
            writer.Write(start + velocity * (float)time);
            SerializationTools.SerializeRotation(Quaternion.Identity, writer, Compression.High);
            SerializationTools.SerializeVelocity(velocity, writer, Compression.High);
            SerializationTools.SerializeAngularVelocity(default, writer, Compression.High);
            NetworkServer.Handlers.Dispatch(writer.Finish(), from);
            // The clock moves on as far as the stated position does, so the server sees the speed
            // that the guest claims.
            Pass(0.04);
        }
    }

    /// <summary>The kinds of answers that a guest has got on the cars' channels.</summary>
    static string Answers(Guest guest)
    {
        // Bytes 2 and 3 of a frame hold the message type and bytes 4 and 5 the sub id. States and
        // other traffic are left out.
        var kinds = guest.Received.Where(frame => BitConverter.ToInt16(frame, 2) == MessageType.Rpc).Select(frame => BitConverter.ToInt16(frame, 4));
        string all = string.Join(' ', kinds);
        guest.Received.Clear();
        return all;
    }

    [Fact]
    public void The_first_report_hurts_both_and_tells_the_other()
    {
        Report(alice, alices, bobs);
        Assert.Equal((90, 90), (alices.Health, bobs.Health));
        // A report that counts brings its sender nothing, while the other driver is told with a 2.
        Assert.Equal(("", "2"), (Answers(alice), Answers(bob)));

        // Bob's 3 on Alice's car is passed on to her as a 4.
        Say(bob, alices, 3, new CollisionProcessedMessage { VehicleNetId = bobs.NetworkObject.NetworkId });
        Assert.Equal("4", Answers(alice));

        // This is the same crash seen from the other car. It costs nothing more, and Bob gets a 1
        // for it.
        Report(bob, bobs, alices);
        Assert.Equal((90, "1"), (alices.Health, Answers(bob)));
        // After this pause a report between the same two cars is a new crash.
        Pass(0.6);
        Report(bob, bobs, alices);
        Assert.Equal((80, 80), (alices.Health, bobs.Health));
    }

    [Fact]
    public void Nobody_wrecks_cars_from_afar_or_for_others()
    {
        // Alice reports for Bob's car, then sends the messages 2 and 3 on her own without a crash
        // before them. None of it may do damage or reach Bob.
        Report(alice, bobs, alices);
        Say(alice, alices, 2, new CollisionReplicationMessage { VehicleNetId = bobs.NetworkObject.NetworkId, Damage = 50, Velocity = new(0, 90, 0) });
        Say(alice, alices, 3, new CollisionProcessedMessage { VehicleNetId = bobs.NetworkObject.NetworkId });
        // At 50 m even a report on her own car is too far from the other one to count.
        bobs.Transform.Position = new(0, 0, 50);
        Report(alice, alices, bobs);
        Assert.Equal((100, 100), (alices.Health, bobs.Health));
        // Four messages bring Alice one answer in all, and Bob hears of none.
        Assert.Equal(("1", ""), (Answers(alice), Answers(bob)));
    }

    /// <summary>Whatever the guest says: 5 m/s more than was seen of each car, and never more than they can do.</summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(12, 22)]
    [InlineData(19, 25)]
    public void No_hit_is_faster_than_the_server_saw_the_cars_come(float speed, float counted)
    {
        (alices.MaxHealth, bobs.MaxHealth) = (1000, 1000);
        // A higher maximum needs a reset to fill the health up to it.
        alices.ResetHealth();
        bobs.ResetHealth();
        // She comes along beside Bob's car, 6 m to the side, and is about level with z = 0 at the
        // end, so the cars don't touch.
        Drive(alice, alices, new(6, 0, -speed), new(0, 0, speed), seconds: 1);
        Report(alice, alices, bobs, speed: 100);
        // At 12 m/s the limit is 12 + 5 for her and 0 + 5 for Bob, who stands still: 22, whatever
        // the 100 says. At 19 it would be 29, but 25 is the most.
        Assert.Equal(1000 - counted * counted / 10, bobs.Health, 3f);
    }

    [Fact]
    public void Who_jumps_beside_another_hits_nobody_for_a_second_unless_the_server_put_him_there()
    {
        Drive(alice, alices, new(80, 0, 0), default, 0.1);
        // From 80 m away to Bob's side between two states is a jump, and 0.2 s later it still
        // spoils the report.
        Drive(alice, alices, new(5, 0, 5), default, 0.2);
        Report(alice, alices, bobs);
        Assert.Equal((100, "1"), (bobs.Health, Answers(alice)));
        // With another second in the same place the jump is old enough.
        Drive(alice, alices, new(5, 0, 5), default, 1);
        Report(alice, alices, bobs);
        Assert.Equal(90, bobs.Health);

        alices.RpcMove(new(80, 0, 0), Quaternion.Identity);
        // This also leaves time since the last crash, so that the next report isn't taken for the
        // same one.
        Drive(alice, alices, new(80, 0, 0), default, 0.6);
        // The same jump as before, but ordered by the server, so the report counts after only 0.1
        // s.
        alices.RpcMove(new(5, 0, 5), Quaternion.Identity);
        Drive(alice, alices, new(5, 0, 5), default, 0.1);
        Report(alice, alices, bobs);
        Assert.Equal(80, bobs.Health);
    }

    [Fact]
    public void Two_cars_of_the_server_hurt_each_other_once_and_bang_once()
    {
        // Six metres lie between their ends, which 10 m/s cover well within the second, far away
        // from the guests' carts.
        Cart first = Make("First", 40), second = Make("Second", 50);
        int bangs = 0, crashes = 0;
        first.OnHit += _ => bangs++;
        second.OnHit += _ => bangs++;
        first.OnServerVehicleCollision += (_, _, _, _) => crashes++;
        second.OnServerVehicleCollision += (_, _, _, _) => crashes++;
        Pass(0.02);
        first.Rigidbody!.Velocity = new(0, 0, 10);
        Pass(1);
        // Both cars feel the hit, but only one of them may raise the crash, or the damage would be
        // doubled. The shared counter leaves open which one it is.
        Assert.Equal((2, 1), (bangs, crashes));
        Assert.Equal((90, 90), (first.Health, second.Health));
    }
}
