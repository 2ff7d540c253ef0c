using System.Net.Sockets;

namespace Halcyra.Core.RemoteConsole;

/// <summary>The connection of one tool.</summary>
public sealed class ClientState
{
    /// <summary>A tool that doesn't read for so long must not hold up the others.</summary>
    const int WriteTimeout = 1000;

    readonly PayloadSender sender;
    readonly PayloadReceiver receiver;

    public ClientState(TcpClient client)
    {
        Client = client;
        var stream = client.GetStream();
        stream.WriteTimeout = WriteTimeout;
        sender = new(stream);
        receiver = new(stream);
        receiver.OnMessageReceived += message => OnMessageReceived?.Invoke(this, message);
        receiver.OnDisconnected += Close;
    }

    public event Action<ClientState, NetworkMessage>? OnMessageReceived;
    public event Action<ClientState>? OnClosed;

    public TcpClient Client { get; }

    public void Start() => receiver.BeginReceive();

    public void Close()
    {
        Client.Dispose();
        OnClosed?.Invoke(this);
    }

    /// <summary>Sent with the next flush; callable from any thread, like the others here.</summary>
    public void AddMessageToPayload(MessageType type, MessageBase message) => sender.WriteMessageToPayload(type, message);

    public void WriteToPayload(ReadOnlySpan<byte> messages) => sender.WriteToPayload(messages);

    /// <summary>Closes a connection that is gone, or a tool that doesn't read.</summary>
    public void SendPayload()
    {
        try { sender.SendPayload(); }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException) { Close(); }
    }
}
