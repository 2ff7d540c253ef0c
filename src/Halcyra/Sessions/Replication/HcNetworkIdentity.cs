using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Typed messages from an object to itself on other peers, told apart by a number of their own.</summary>
public sealed class HcNetworkIdentity : Component
{
    static readonly MessageWriter writer = new();

    readonly Dictionary<short, (AllowedSender From, Action<MessageReader> Handle)> messageHandlers = [];

    static HcNetworkIdentity()
    {
        NetworkServer.Handlers.Set(MessageType.Rpc, message => OnMessageReceived(message, isServer: true));
        NetworkClient.Handlers.Set(MessageType.Rpc, message => OnMessageReceived(message, isServer: false));
    }

    public NetworkObject NetworkObject => field.Exists() ? field : field = Object.GetOrAdd<NetworkObject>();

    /// <summary>The callback also learns the connection; it is none for what was sent within this process.</summary>
    public void RegisterHandler<T>(short subId, AllowedSender from, Action<T, Connection?> callback) where T : INetworkMessage, new()
    {
        if (messageHandlers.ContainsKey(subId))
        {
            Log.Warning($"A message handler with ID {subId} has already been registered on \"{Name}\". Ignoring registration.", this);
            return;
        }
        messageHandlers.Add(subId, (from, received => callback(received.Read<T>(), received.Sender)));
    }

    public void RegisterHandler<T>(short subId, AllowedSender from, Action<T> callback) where T : INetworkMessage, new() =>
        RegisterHandler<T>(subId, from, (message, _) => callback(message));

    /// <summary>From a client, or from a server in the name of a bot.</summary>
    public void SendMessageToServer(short subId, INetworkMessage message, Channel channel = Channel.Reliable)
    {
        ReadOnlySpan<byte> frame = WriteMessage(subId, message);
        if (NetworkServer.IsActive) NetworkServer.Handlers.Dispatch(frame);
        else if (NetworkClient.IsReady) NetworkClient.Connection!.Send(frame, channel);
    }

    /// <summary>To the player whose object it is. What the server controls itself hears it on the server.</summary>
    public void SendMessageToOwner(short subId, INetworkMessage message, Channel channel = Channel.Reliable)
    {
        if (!NetworkServer.IsActive) return;
        SendMessageToClient(subId, message, NetworkObject.Owner, channel);
    }

    /// <param name="client">None for bots: their messages are handled here.</param>
    public void SendMessageToClient(short subId, INetworkMessage message, Connection? client, Channel channel = Channel.Reliable)
    {
        ReadOnlySpan<byte> frame = WriteMessage(subId, message);
        if (client is null or { IsLocal: true }) NetworkClient.Handlers.Dispatch(frame);
        else client.Send(frame, channel);
    }

    public void SendToObservers(short subId, INetworkMessage message, Channel channel = Channel.Reliable)
    {
        ReadOnlySpan<byte> frame = WriteMessage(subId, message);
        foreach (Connection observer in NetworkObject.Observers) observer.Send(frame, channel);
    }

    ReadOnlySpan<byte> WriteMessage(short subId, INetworkMessage message)
    {
        writer.Start(MessageType.Rpc);
        writer.Write(subId);
        writer.WritePacked(NetworkObject.NetworkId);
        message.Serialize(writer);
        return writer.Finish();
    }

    static void OnMessageReceived(MessageReader message, bool isServer)
    {
        short subId = message.ReadInt16();
        HcNetworkIdentity? target = NetworkTools.FindLocalObject<HcNetworkIdentity>(message.ReadPackedUInt32());
        if (!target.Exists()) return;
        if (target.messageHandlers.TryGetValue(subId, out var handler) && target.MaySend(message.Sender, handler.From, isServer)) handler.Handle(message);
    }

    bool MaySend(Connection? sender, AllowedSender from, bool isServer) => from switch
    {
        AllowedSender.Server => !isServer,
        AllowedSender.Owner => isServer && (sender is null or { IsLocal: true } || NetworkObject.Owner == sender),
        _ => isServer,
    };
}
