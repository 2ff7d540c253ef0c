namespace Halcyra.Core.RemoteConsole;

/// <summary>Gathers messages for one connection from any thread, to be sent together.</summary>
public sealed class PayloadSender(Stream connection)
{
    readonly Lock guard = new();
    readonly NetworkBuffer payloads = new(), open = new();

    public void WriteMessageToPayload(MessageType type, MessageBase message) => WriteToPayload(NetworkWriter.GetMessageData(type, message));

    /// <param name="messages">The bytes of one or more whole messages, fewer than a payload holds.</param>
    public void WriteToPayload(ReadOnlySpan<byte> messages)
    {
        lock (guard)
        {
            if (open.Position + messages.Length > NetworkMessage.MaxBodySize) ClosePayload();
            open.Write(messages);
        }
    }

    /// <summary>Sends what was added since the last time. Nobody who adds more has to wait for a slow connection.</summary>
    public void SendPayload()
    {
        byte[] ready;
        lock (guard)
        {
            if (open.Position > 0) ClosePayload();
            ready = payloads.Copy();
            payloads.SeekZero();
        }
        if (ready.Length > 0) connection.Write(ready);
    }

    void ClosePayload()
    {
        payloads.Write((short)MessageType.Payload);
        payloads.Write((ushort)open.Position);
        payloads.Write(open.Copy());
        open.SeekZero();
    }
}
