/*
 * Checks who may call which handler of a networked object, and where the object's own messages go.
 * The constructor spawns one object on the host and registers three handlers, one for each kind of
 * sender, that note their calls in heard. Send dispatches a message as if a guest had sent it,
 * while the SendMessage methods are called on the object itself.
 */
using Halcyra.Sessions;
using Runtime.Networking;

namespace Tests.Sessions;

/// <summary>Messages from an object to itself.</summary>
public class ObjectMessageTests : HostTest
{
    sealed class Thing : HcNetworkBehaviour;

    readonly HcNetworkIdentity thing = SceneObject.Create("Thing").Add<Thing>().HcNetworkIdentity;
    readonly Guest owner = new("owner"), other = new("other");
    readonly List<string> heard = [];

    public ObjectMessageTests()
    {
        NetworkServer.Spawn(thing.Object);
        thing.RegisterHandler<IntegerMessage>(1, AllowedSender.Server, message => heard.Add($"server {message.Value}"));
        thing.RegisterHandler<IntegerMessage>(2, AllowedSender.Owner, message => heard.Add($"owner {message.Value}"));
        thing.RegisterHandler<IntegerMessage>(3, AllowedSender.AnyClient, (message, from) => heard.Add($"{from?.Address} {message.Value}"));
    }

    /// <summary>What the object would send, but from a guest.</summary>
    void Send(short subId, Connection from)
    {
        // The frame holds the handler's id, the object's network id and the message body, here the
        // integer 7.
        var writer = new MessageWriter();
        writer.Start(MessageType.Rpc);
        writer.Write(subId);
        writer.WritePacked(thing.NetworkObject.NetworkId);
        writer.WritePacked(7);
        NetworkServer.Handlers.Dispatch(writer.Finish(), from);
    }

    [Fact]
    public void Guests_speak_only_for_their_own_objects_and_never_as_the_server()
    {
        NetworkServer.SetPlayerObject(owner, thing.NetworkObject);
        foreach (Guest guest in new[] { other, owner })
            for (short subId = 1; subId <= 4; subId++) Send(subId, guest);
        // Of eight messages three arrive. The other guest gets through to handler 3 only; the
        // owner to 2 and 3, which both note "owner 7", the second because that is also the guest's
        // address. Nothing is registered for 4.
        Assert.Equal(["other 7", "owner 7", "owner 7"], heard);
    }

    [Fact]
    public void The_server_reaches_the_owner_or_itself_for_what_nobody_owns()
    {
        // The object has no owner yet, so the host's own handler gets the message.
        thing.SendMessageToOwner(1, new IntegerMessage(4));
        Assert.Equal(["server 4"], heard);
        NetworkServer.SetPlayerObject(owner, thing.NetworkObject);
        thing.SendMessageToOwner(1, new IntegerMessage(5));
        // Still the one entry from before: the second message went to the owner's connection
        // instead.
        Assert.Single(heard);
        Assert.Single(owner.Received);
    }

    [Fact]
    public void The_first_handler_stays()
    {
        thing.RegisterHandler<IntegerMessage>(2, AllowedSender.AnyClient, _ => heard.Add("second"));
        Assert.Contains("ID 2 has already been registered on \"Thing\"", Assert.Single(Complaints));
        // Nobody owns the object, so the host itself passes as its owner, and the handler
        // registered first answers.
        thing.SendMessageToServer(2, new IntegerMessage(1));
        Assert.Equal(["owner 1"], heard);
    }

    [Fact]
    public void What_is_not_on_the_network_is_silent()
    {
        // Never spawned, so its message must reach neither the handler nor the complaints.
        var lonely = SceneObject.Create("Lonely").Add<Thing>().HcNetworkIdentity;
        lonely.RegisterHandler<IntegerMessage>(1, AllowedSender.Server, _ => heard.Add("lonely"));
        lonely.SendMessageToOwner(1, new IntegerMessage(1));
        Assert.Empty(heard);
        Assert.Empty(Complaints);
    }
}
