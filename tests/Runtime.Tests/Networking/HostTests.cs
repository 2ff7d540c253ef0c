/*
 * Runs a server and its own client in one process without a socket, and checks when objects get
 * their hooks, who owns them and how a game ends. The constructor starts the host, Spawn puts a
 * Counter on the server, and Pass lets the frames go by in which messages arrive. The tests then
 * compare the Counter's Diary, the static state of NetworkServer and NetworkObjects, and the
 * Complaints gathered on the way. Guest plays a remote player whose frames can be looked at. A
 * test that starts the manager in another way has to stop this host first.
 */
using Runtime.Networking;

namespace Tests;

/// <summary>A host without a socket: offline play takes this road.</summary>
public class HostTests : RuntimeTest
{
    readonly NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();

    public HostTests()
    {
        // Has to be set before StartHost, which then takes no port: Port stays 0.
        manager.IsOffline = true;
        Assert.True(manager.StartHost());
        Assert.Equal(0, NetworkServer.Port);
    }

    [Fact]
    public void Each_hook_of_an_object_runs_once_on_a_host()
    {
        Counter early = Spawn();
        Assert.Equal("server ", early.Diary);
        Pass(0.1); // its own client connects, asks and gets ready
        Assert.Equal("server pre client start ", early.Diary);

        // The client is ready by now, so Spawn runs its hooks at once; only start waits for the
        // next frame.
        Counter late = Spawn();
        Assert.Equal("server pre client ", late.Diary);
        // The Diary shows this call handled before start, so a handler can't count on what start
        // sets up.
        MessageWriter call = NetworkServer.StartCall(late.NetworkObject, 5);
        call.Write("hello");
        NetworkServer.SendCall();
        Assert.Equal("server pre client ", late.Diary); // it waits for the next frame, as any message does
        late.Set(3);
        Pass(0.1);
        Assert.Equal("server pre client call-5-hello start ", late.Diary);
        Assert.Equal(2, NetworkObjects.All.Count);
        Assert.Same(late.NetworkObject, NetworkObjects.Find(2));

        NetworkServer.Destroy(late.Object);
        early.Object.Destroy();
        Pass(0.02);
        Assert.EndsWith("destroyed ", late.Diary);
        Assert.EndsWith("destroyed ", early.Diary);
        Assert.Empty(NetworkObjects.All);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_owner_of_an_object_is_its_local_player()
    {
        Pass(0.1);
        Connection own = Assert.Single(NetworkServer.Connections);
        Assert.Equal((0, -1, 0), (own.Id, own.HostId, own.RoundTripMilliseconds));
        Counter first = Spawn(), second = Spawn();
        NetworkServer.SetPlayerObject(own, first.NetworkObject);
        Assert.True(first.NetworkObject.IsLocalPlayer && first.NetworkObject.HasAuthority);
        // Takes the first object's place at index 0. The first falls back to the server, which
        // runs in this same process, so HasAuthority stays true.
        NetworkServer.SetPlayerObject(own, second.NetworkObject);
        Assert.False(first.NetworkObject.IsLocalPlayer);
        Assert.True(first.NetworkObject.HasAuthority); // the server's again
        Assert.Same(second.NetworkObject, own.PlayerObjects[0]);
    }

    [Fact]
    public void A_game_outlives_attempts_to_throw_out_its_own_player()
    {
        Pass(0.1);
        Connection own = Assert.Single(NetworkServer.Connections);
        own.Close(atOnce: true);
        Pass(0.1);
        Assert.True(NetworkServer.IsActive && own.IsOpen);
    }

    [Fact]
    public void What_is_given_away_before_it_is_spawned_belongs_to_its_owner()
    {
        SceneObject made = SceneObject.Create("Counter");
        made.Add<Counter>();
        var guest = new Guest();
        // The owner is named before the object is spawned, and Spawn must keep him. Had the object
        // fallen to the server, HasAuthority would be true on this host.
        NetworkServer.SetPlayerObject(guest, made.Get<Counter>()!.NetworkObject);
        NetworkServer.Spawn(made);
        Assert.False(made.Get<NetworkObject>()!.HasAuthority);
    }

    [Fact]
    public void No_object_is_always_among_the_last_when_many_move()
    {
        var guest = new Guest();
        NetworkServer.SetReady(guest);
        var moving = Enumerable.Range(0, 200).Select(_ => Spawn()).ToList();
        moving.ForEach(counter => counter.IsSnapshot = true);
        var lastOnes = new HashSet<uint>();
        for (int round = 0; round < 30; round++)
        {
            // Leaves only this round's frames, so that snapshots[0] is the first of the round.
            guest.Received.Clear();
            moving.ForEach(counter => counter.Set(round));
            Pass(0.02);
            // A frame begins with two bytes of length and two of message type; type 6 marks the
            // snapshots.
            var snapshots = guest.Received.FindAll(frame => BitConverter.ToInt16(frame, 2) == 6);
            Assert.InRange(snapshots.Count, 2, 5);
            // Ids run from 1 to 200, so one byte tells the objects apart. Were the order of
            // sending fixed, each round would add the same id and the set would end with one
            // entry.
            lastOnes.Add(snapshots[0][5]); // the first object of the first packet, which the others may overtake
        }
        Assert.True(lastOnes.Count > 1);
    }

    [Fact]
    public void Stopping_inside_a_handler_ends_all_reading_and_removes_the_objects()
    {
        Pass(0.1);
        Counter left = Spawn();
        Pass(0.02);
        int handled = 0;
        NetworkClient.Handlers.Set(1000, _ => { handled++; manager.Stop(); });
        // Length 0 and type 0xE8 + 3 * 256 = 1000, the handler above. All three are sent before
        // the next Pass, and Stop in the first must keep the other two from being handled.
        for (int i = 0; i < 3; i++) NetworkServer.SendToAll([0, 0, 0xE8, 3]);
        Pass(0.02);
        Assert.Equal(1, handled);
        Assert.False(NetworkManager.IsActive);
        Assert.EndsWith("destroyed ", left.Diary);
        Assert.False(left.Exists());

        // A stop must leave the static state fit for another start: ids begin at 1 again.
        Assert.True(manager.StartHost());
        Assert.False(manager.StartClient("localhost", 1));
        Assert.Contains("a server is running already", Assert.Single(Complaints));
        Assert.Equal(1u, Spawn().NetworkObject.NetworkId);
    }

    [Fact]
    public void A_section_that_cant_be_read_never_shifts_the_next()
    {
        Pass(0.1);
        Counter first = Spawn(), second = Spawn();
        // After the header, each section holds an object's id, a 0, the length of its data and the
        // data.
        NetworkClient.Handlers.Dispatch([
            14, 0, 5, 0, // an update of 14 bytes
            99, 0, 1, 8, // of an object that nobody knows
            1, 0, 2, 7, 0, // of the first, too short
            2, 0, 4, 7, 0]); // of the second, cut off
        Assert.Equal((0, 0), (first.Value, second.Value));
        // The first section is still too short, but its length tells where the next begins. So the
        // second is read from the right place, and 7, 0, 0, 0 gives 7.
        NetworkClient.Handlers.Dispatch([12, 0, 5, 0, 1, 0, 2, 7, 0, 2, 0, 4, 7, 0, 0, 0]);
        Assert.Equal((0, 7), (first.Value, second.Value));
    }

    [Fact]
    public void A_state_too_long_to_send_costs_only_itself()
    {
        SceneObject made = SceneObject.Create("Ballast");
        made.Add<Ballast>();
        NetworkServer.Spawn(made);
        // The longest state that goes through, then one byte more. Assert.Single fails if the
        // shorter is refused too.
        foreach (int length in (int[])[65_524, 65_525])
        {
            made.Get<Ballast>()!.Load(length);
            Pass(0.02);
        }
        Assert.Contains("A state of 65525 bytes is too long to send.", Assert.Single(Complaints));
    }

    [Fact]
    public void A_taken_port_is_said_so()
    {
        manager.Stop();
        manager.IsOffline = false;
        // Port 0 lets the system choose a free port, and this socket holds it until the test ends.
        using var other = new System.Net.Sockets.UdpClient(0);
        manager.Port = ((System.Net.IPEndPoint)other.Client.LocalEndPoint!).Port;
        Assert.False(manager.StartHost());
        Assert.False(NetworkManager.IsActive);
        Assert.Contains($"UDP port {manager.Port} is taken", Assert.Single(Complaints));
    }

    [Fact]
    public void Released_objects_go_on_when_the_game_has_stopped()
    {
        Pass(0.1);
        Counter kept = Spawn();
        // Has to come before Stop, which destroys the objects it still finds in the list.
        NetworkObjects.Release();
        manager.Stop();
        kept.Set(7);
        Pass(0.1);
        Assert.True(kept.Exists() && kept.NetworkObject.HasAuthority);
        Assert.Equal("server pre client start ", kept.Diary);
    }

    [Fact]
    public void A_server_without_a_player_runs_the_destroy_hooks_only_when_told_to()
    {
        manager.Stop();
        manager.Port = 0;
        Assert.True(manager.StartServer());
        Counter spawned = Spawn();
        Pass(0.1);
        NetworkServer.Destroy(spawned.Object);
        Assert.Equal("server start ", spawned.Diary);
        // Destroy alone ran no destroy hook here. Called twice, this must still write "destroyed"
        // once.
        spawned.NetworkObject.RunDestroyHooks();
        spawned.NetworkObject.RunDestroyHooks();
        Assert.Equal("server start destroyed ", spawned.Diary);
    }

    static Counter Spawn()
    {
        SceneObject made = SceneObject.Create("Counter");
        made.Add<Counter>();
        NetworkServer.Spawn(made);
        return made.Get<Counter>()!;
    }

    /// <summary>Only counts what it is sent.</summary>
    sealed class Guest : Connection
    {
        public readonly List<byte[]> Received = [];

        public override bool IsLocal => false;
        public override bool IsOpen => true;
        public override string Address => "guest";
        public override int RoundTripMilliseconds => 0;

        /// <summary>
        /// The span is valid only during the call, so the frame is copied.
        /// </summary>
        public override void Send(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable) => Received.Add(frame.ToArray());
        public override void Close(bool atOnce = false) { }
    }

    sealed class Ballast : NetworkBehaviour
    {
        byte[] load = [];

        public void Load(int length)
        {
            load = new byte[length];
            // Marks the state as changed; the next frame then tries to send it.
            SetDirtyBit(1);
        }

        protected override bool OnSerialize(MessageWriter writer, bool isInitial)
        {
            // No length goes in front: the complaint names exactly the number of bytes loaded.
            writer.Write(load);
            return true;
        }
    }
}
