namespace Halcyra.Core.RemoteConsole;

/// <summary>Puts messages together from bytes that arrive in pieces of any size.</summary>
sealed class PayloadReceiver
{
    readonly List<byte> pending = [];

    /// <summary>The messages that are complete now, those within payloads included.</summary>
    /// <exception cref="InvalidDataException">The other side speaks another language.</exception>
    public List<NetworkMessage> Receive(ReadOnlySpan<byte> bytes)
    {
        pending.AddRange(bytes);
        if (IsHttp()) throw new InvalidDataException("it speaks HTTP");
        ReadOnlyMemory<byte> left = pending.ToArray();
        var messages = new List<NetworkMessage>();
        foreach (var message in ReadAll(ref left))
            if (message.Type == MessageType.Payload) messages.AddRange(Unpack(message.Body));
            else messages.Add(message);
        pending.RemoveRange(0, pending.Count - left.Length);
        return messages;
    }

    /// <summary>
    /// Any web page can make a browser connect to this machine. But a request opens with capital letters, and the
    /// header of a message never does.
    /// </summary>
    bool IsHttp() =>
        pending.Count >= NetworkMessage.HeaderSize
        && pending.Take(NetworkMessage.HeaderSize).All(letter => letter is >= (byte)'A' and <= (byte)'Z' or (byte)' ');

    /// <summary>A payload that ends in the middle of a message counts for nothing.</summary>
    static List<NetworkMessage> Unpack(ReadOnlyMemory<byte> payload)
    {
        var messages = ReadAll(ref payload);
        if (payload.Length == 0) return messages;
        HcDebug.LogWarning(RemoteConsoleManager.Lc, "Unexpected \"end in the middle of a message\" whilst reading payload.");
        return [];
    }

    /// <summary>Takes the complete messages off the front of some bytes.</summary>
    static List<NetworkMessage> ReadAll(ref ReadOnlyMemory<byte> bytes)
    {
        var messages = new List<NetworkMessage>();
        while (NetworkMessage.TryRead(bytes, out var message))
        {
            messages.Add(message);
            bytes = bytes[message.FrameSize..];
        }
        return messages;
    }
}
