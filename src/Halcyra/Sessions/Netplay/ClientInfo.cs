using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>The server's record of one connection, or of all bots together, which have none.</summary>
public sealed class ClientInfo(Connection? connection, int tickRate, ushort matchNodeId)
{
    public const int BotConnectionId = -2;
    public const int LocalHostId = Connection.OwnClientHostId;

    static readonly MessageWriter writer = new();

    readonly List<PlayerInfo> players = new(2);
    bool isBotReady;

    public Connection? Connection => connection;
    public int ConnectionId => connection?.Id ?? BotConnectionId;
    public int HostId => connection?.HostId ?? LocalHostId;

    /// <summary>The client's place in the match of the match service; 0 for none.</summary>
    public ushort MatchNodeId => matchNodeId;
    public int TickRate => tickRate;

    /// <summary>In the order in which they were added.</summary>
    public IReadOnlyList<PlayerInfo> Players => players;

    public bool IsLocalClient => HostId == LocalHostId;
    public bool IsBot => connection is null;
    public bool IsReady => connection?.IsReady ?? isBotReady;

    public void AddPlayerInfo(PlayerInfo player)
    {
        if (HasPlayerInfo(player)) HcDebug.LogWarning($"PlayerInfo for player \"{player.Name}\" already found in ClientInfo with connection ID \"{ConnectionId}\".");
        else players.Add(player);
        player.ClientInfo = this;
    }

    public void RemovePlayerInfo(PlayerInfo player) => players.Remove(player);
    public bool HasPlayerInfo(PlayerInfo player) => players.Contains(player);
    public PlayerInfo? GetPlayerInfoByControllerId(int controllerId) => players.Find(player => player.ControllerId == (short)controllerId);

    /// <summary>Bots hear messages in the client handlers of this process.</summary>
    public void Send(short id, INetworkMessage message, Channel channel = Channel.Reliable) => Send(writer.Frame(id, message), channel);

    /// <param name="frame">What <see cref="MessageWriter.Finish"/> returned.</param>
    public void Send(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable)
    {
        if (connection is not null) connection.Send(frame, channel);
        else NetworkTools.InvokeMessageHandler(frame, NetworkClient.Handlers);
    }

    /// <summary>A ready client gets the objects of the scene. One that no longer is gets told so, even if it never was.</summary>
    public void SetReady(bool isReady)
    {
        isBotReady = isReady;
        if (connection is null) return;
        if (isReady) NetworkServer.SetReady(connection);
        else NetworkServer.SetNotReady(connection);
    }
}
