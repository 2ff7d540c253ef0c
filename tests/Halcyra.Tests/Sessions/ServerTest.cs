using Halcyra.Sessions;
using Runtime.Networking;
using SessionPeer;

namespace Tests.Sessions;

/// <summary>A server of the trial game without a player of its own; guests come as a test wants them to.</summary>
public abstract class ServerTest : StorageTest
{
    const int Places = 4;

    readonly MessageWriter writer = new();
    int lastId;

    protected ServerTest()
    {
        Assets.Mount(Trial.Resources);
        Start();
        Scenes.Load("FirstTrial");
        Pass(0.1);
        var settings = NetplayManager.GenerateTestServerSettings();
        settings.MaxPlayers = Places;
        NetplayManager.Instance.StartDedicatedServer(settings);
        Pass(0.1);
    }

    protected static Server Server => Server.Instance!;
    protected static string[] Players => [.. Server.PlayerInfos.Select(player => player.Id)];

    /// <summary>One who says who he is, and is ready at once if he is let in.</summary>
    private protected Guest Come(string playerId)
    {
        var guest = new Guest(playerId) { Id = ++lastId };
        Say(guest, MessageType.ClientInfo, new ClientInfoMessage { Players = { (0, playerId, playerId) } });
        if (Server.GetClientInfo(guest) is { } client) Server.SetClientReady(client);
        return guest;
    }

    /// <summary>What a guest was told who has to go.</summary>
    private protected static DisconnectReason ReasonOf(Guest refused) =>
        refused.Heard(MessageType.ClientDisconnected).Select(message => (DisconnectReason)message.Read<IntegerMessage>().Value).SingleOrDefault();

    private protected void Say(Guest guest, short id, INetworkMessage message) => NetworkServer.Handlers.Dispatch(writer.Frame(id, message), guest);
}
