using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// Sends to the server from wherever the caller is: over the client's connection, or straight to the handlers when the
/// server runs in this process without a client.
/// </summary>
public static class ServerTransport
{
    static readonly MessageWriter message = new();

    public static void Send(short id, INetworkMessage body, Channel channel = Channel.Reliable) => SendWriter(message.Frame(id, body), channel);

    /// <param name="frame">What <see cref="MessageWriter.Finish"/> returned.</param>
    public static void SendWriter(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable)
    {
        if (NetworkClient.IsReady) NetworkClient.Connection!.Send(frame, channel);
        else if (NetworkServer.IsActive) SendWriterLocal(frame);
    }

    /// <summary>For bots: they live on the server and have no connection.</summary>
    public static void SendLocal(short id, INetworkMessage body) => SendWriterLocal(message.Frame(id, body));

    public static void SendWriterLocal(ReadOnlySpan<byte> frame) => NetworkTools.InvokeMessageHandler(frame, NetworkServer.Handlers);
}
