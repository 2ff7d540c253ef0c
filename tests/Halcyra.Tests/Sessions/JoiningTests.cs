/*
 * Plays the server's side of joining against the real client and checks what the client sends and
 * creates. The constructor starts the game, registers the templates that spawn messages name, and
 * only then lets the client connect. From there each test calls Accept and SpawnObject in the
 * order it wants to examine, and reads server.Heard or NetworkObjects for the result.
 */
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Drawing;
using Runtime.Networking;

namespace Tests.Sessions;

/// <summary>The client's half of joining a game, with a server that takes its time.</summary>
public sealed class JoiningTests : StorageTest
{
    const uint State = 1, Player = 2;

    readonly PretendedServer server;

    public JoiningTests()
    {
        Start();
        Register<TrialState>("State");
        Register<PlayerState>("Player");
        server = new();
        server.Invite();
    }

    sealed class TrialState : GameState
    {
        /// <summary>
        /// Asks for a car as soon as the local player has finished joining, which makes that moment
        /// visible to the server as a RequestSpawn.
        /// </summary>
        protected override void OnLocalPlayerFinishedJoining(PlayerState player) => RequestSpawn();
    }

    /// <summary>Its state names another object, as that of a match names the winners.</summary>
    sealed class Friend : NetworkBehaviour
    {
        public NetworkObject? Other { get; private set; }

        /// <summary>
        /// The other object is looked up only while the state is read, so it is found only if it
        /// exists by then.
        /// </summary>
        protected override void OnDeserialize(MessageReader reader, bool isInitial) => Other = NetworkObjects.Find(reader.ReadPackedUInt32());
    }

    [Theory]
    [InlineData("ready state player")]
    [InlineData("state ready player")]
    [InlineData("state player ready")]
    public void Whatever_comes_last_the_profile_and_the_request_for_a_car_go_out_once(string order)
    {
        foreach (string next in order.Split(' '))
        {
            // Looked at before each of the three steps, so a profile that goes out after one or
            // two of them is caught.
            Assert.DoesNotContain(MessageType.PlayerProfile, server.Heard);
            if (next == "ready") server.Accept();
            else if (next == "state") server.SpawnObject(State, "State");
            else server.SpawnObject(Player, "Player", WritePlayer);
            server.Wait();
        }
        Assert.Single(server.Heard, MessageType.PlayerProfile);
        Assert.DoesNotContain(MessageType.RequestSpawn, server.Heard);
        // The second update repeats the flag that is already set and must not lead to a second
        // request.
        for (int i = 0; i < 2; i++) server.UpdateObject(Player, WriteFinishedJoining);
        server.Wait();
        Assert.Single(server.Heard, MessageType.PlayerProfile);
        Assert.Single(server.Heard, MessageType.RequestSpawn);
    }

    [Fact]
    public void Objects_that_arrive_together_know_each_other()
    {
        Register<Friend>("Friend");
        server.Accept();
        // Object 7 names 8, which has not been sent yet. With isLast false the start message is
        // held back until both are there, and their states can find each other.
        server.SpawnObject(7, "Friend", state => state.WritePacked(8), isLast: false);
        server.SpawnObject(8, "Friend", state => state.WritePacked(7));
        server.PassUntil(() => NetworkObjects.Find(8).Exists());
        Assert.Equal([8u, 7u], NetworkObjects.All.Select(one => one.Get<Friend>()!.Other!.NetworkId));
    }

    /// <summary>Or a host could make anything appear, down to what runs the program.</summary>
    [Fact]
    public void A_host_makes_only_what_is_made_for_the_network()
    {
        Register<Camera>("Plain");
        Register<Friend>("Friend");
        server.Accept();
        server.SpawnObject(7, "Plain");
        server.SpawnObject(8, "Friend", state => state.WritePacked(0));
        // Object 8 is sent after 7, so its arrival is the sign that the client has dealt with 7
        // too.
        server.PassUntil(() => NetworkObjects.Find(8).Exists());
        Assert.False(NetworkObjects.Find(7).Exists());
        var made = new List<Camera>();
        // An object could exist without being known by its network id, so the scene itself is
        // searched as well.
        Scenes.Active.FindAll(made);
        Assert.DoesNotContain(made, camera => camera.Name == "Plain");
        Assert.Contains(Complaints, complaint => complaint.Contains("there is no template Plain"));
    }

    static void Register<T>(string name) where T : Component, new()
    {
        var template = new SceneObject(name);
        template.Add<T>();
        NetworkObjects.Register(template);
    }

    /// <summary>
    /// Writes the full first state of a player in the order in which PlayerState reads it. The id
    /// is that of this process's own profile, so the client meets itself.
    /// </summary>
    static void WritePlayer(MessageWriter state)
    {
        state.WritePacked(0);
        state.Write(PlayerProfile.Main!.PlayerId);
        state.WritePacked(1);
        state.Write((short)0);
        state.Write("Ada");
        foreach (bool isSo in (bool[])[false, false, false]) state.Write(isSo); // a bot, the host, known to the server
        state.WritePacked(0);
    }

    /// <summary>
    /// An update starts with a mask of the fields that follow; here that is one field, and so one
    /// bool.
    /// </summary>
    static void WriteFinishedJoining(MessageWriter state)
    {
        state.WritePacked(PlayerState.HasFinishedJoiningBitMask);
        state.Write(true);
    }
}
