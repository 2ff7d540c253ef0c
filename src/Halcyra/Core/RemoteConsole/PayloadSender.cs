namespace Halcyra.Core.RemoteConsole;

/// <summary>Gathers messages for one connection from any thread, to be sent together.</summary>
sealed class PayloadSender
{
    readonly Lock guard = new();
    readonly List<byte> payloads = [];
    readonly List<byte> open = [];

    /// <summary>One that no payload could hold, such as a game full of endless names, is left out.</summary>
    public void WriteMessageToPayload(NetworkMessage message)
    {
        if (message.FrameSize > NetworkMessage.MaxBodySize) return;
        lock (guard)
        {
            if (open.Count + message.FrameSize > NetworkMessage.MaxBodySize) Close();
            message.WriteTo(open);
        }
    }

    /// <summary>The bytes of all payloads since the last call; none if nothing was added.</summary>
    public byte[] Take()
    {
        lock (guard)
        {
            if (open.Count > 0) Close();
            byte[] taken = [.. payloads];
            payloads.Clear();
            return taken;
        }
    }

    void Close()
    {
        new NetworkMessage(MessageType.Payload, open.ToArray()).WriteTo(payloads);
        open.Clear();
    }
}
