using System.Net.Sockets;

namespace Halcyra.Core.RemoteConsole;

/// <summary>The connection of one tool.</summary>
sealed class ClientState : IDisposable
{
    /// <summary>A tool that doesn't read for so long must not hold up the others.</summary>
    const int WriteTimeout = 1000;

    readonly TcpClient connection;
    readonly NetworkStream stream;
    readonly PayloadSender sender = new();
    readonly PayloadReceiver receiver = new();

    public ClientState(TcpClient connection)
    {
        this.connection = connection;
        stream = connection.GetStream();
        stream.WriteTimeout = WriteTimeout;
    }

    /// <summary>Sent with the next flush; callable from any thread.</summary>
    public void AddMessageToPayload(NetworkMessage message) => sender.WriteMessageToPayload(message);

    /// <exception cref="IOException">The connection is gone, or the tool doesn't read.</exception>
    public void SendPayload()
    {
        if (sender.Take() is { Length: > 0 } payloads) stream.Write(payloads);
    }

    /// <summary>Hands over each message as it comes, until the connection ends.</summary>
    public async Task Receive(Action<ClientState, NetworkMessage> onMessage)
    {
        var buffer = new byte[1024];
        for (int count; (count = await stream.ReadAsync(buffer)) > 0;)
            foreach (var message in receiver.Receive(buffer.AsSpan(0, count)))
                onMessage(this, message);
    }

    public void Dispose() => connection.Dispose();
}
