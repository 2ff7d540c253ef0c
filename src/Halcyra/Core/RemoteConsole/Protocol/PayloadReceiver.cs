namespace Halcyra.Core.RemoteConsole;

/// <summary>Puts the messages of one connection together from bytes that arrive in pieces of any size. Its events come on worker threads.</summary>
public sealed class PayloadReceiver(Stream connection)
{
    readonly byte[] incoming = new byte[1024];
    readonly List<byte> pending = [];

    public event Action<NetworkMessage>? OnMessageReceived;

    /// <summary>The last event of all.</summary>
    public event Action? OnDisconnected;

    public void BeginReceive() => _ = Receive();

    async Task Receive()
    {
        try
        {
            for (int count; (count = await connection.ReadAsync(incoming).ConfigureAwait(false)) > 0;)
            {
                pending.AddRange(incoming.AsSpan(0, count));
                if (IsHttp())
                {
                    RcDebug.Log("Dropped a client: it speaks HTTP.");
                    break;
                }
                HandlePending();
            }
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException) { } // It is gone, which is all there is to know.
        OnDisconnected?.Invoke();
    }

    /// <summary>
    /// Any web page can make a browser connect to this machine. But a request opens with capital letters, and the
    /// header of a message never does.
    /// </summary>
    bool IsHttp() =>
        pending.Count >= NetworkMessage.HeaderSize
        && pending.Take(NetworkMessage.HeaderSize).All(letter => letter is >= (byte)'A' and <= (byte)'Z' or (byte)' ');

    void HandlePending()
    {
        ReadOnlyMemory<byte> left = pending.ToArray();
        foreach (var message in NetworkMessage.TakeAll(ref left)) Handle(message);
        pending.RemoveRange(0, pending.Count - left.Length);
    }

    /// <summary>One that fails takes the rest of its payload along, and nothing else.</summary>
    void Handle(NetworkMessage message)
    {
        try
        {
            foreach (var single in message.MessageType == MessageType.Payload ? Unpack(message.Body) : [message]) OnMessageReceived?.Invoke(single);
        }
        catch (Exception exception)
        {
            RcDebug.LogErrorFormat("Failed to process payload due to an unexpected {0}. Stack trace: {1}", exception.GetType().Name, exception.StackTrace);
        }
    }

    /// <summary>A payload that ends in the middle of a message counts for nothing.</summary>
    static List<NetworkMessage> Unpack(ReadOnlyMemory<byte> payload)
    {
        var messages = NetworkMessage.TakeAll(ref payload);
        if (payload.Length > 0) RcDebug.LogWarningFormat("Unexpected \"{0}\" whilst reading payload.", "end in the middle of a message");
        else if (messages.Count == 0) RcDebug.Log("Unpacked an empty payload.");
        return payload.Length > 0 ? [] : messages;
    }
}
