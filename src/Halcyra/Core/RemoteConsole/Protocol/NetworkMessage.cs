using System.Buffers.Binary;

namespace Halcyra.Core.RemoteConsole;

public enum MessageType : short
{
    /// <summary>Holds messages of the other types, one behind the other.</summary>
    Payload = 100,
    Text = 101,
    Command = 102,
    Ping = 103,

    /// <summary>What goes on in the game; from a tool, without content, the wish to know.</summary>
    GameState = 200,
}

/// <summary>
/// What the game and a tool send each other: two bytes of type, two for the size of the body, the body. All numbers
/// are little-endian; a text is its size in bytes, also as two bytes, and its UTF-8.
/// </summary>
public readonly record struct NetworkMessage(MessageType MessageType, ReadOnlyMemory<byte> Body)
{
    public const int HeaderSize = 4, MaxBodySize = ushort.MaxValue;

    /// <exception cref="EndOfStreamException">The body is shorter than such a message.</exception>
    public T ReadMessage<T>() where T : MessageBase, new()
    {
        var message = new T();
        message.Deserialize(new(Body.ToArray()));
        return message;
    }

    /// <summary>Takes the complete messages off the front of some bytes.</summary>
    public static List<NetworkMessage> TakeAll(ref ReadOnlyMemory<byte> bytes)
    {
        var messages = new List<NetworkMessage>();
        while (bytes.Length >= HeaderSize && BinaryPrimitives.ReadUInt16LittleEndian(bytes.Span[2..]) is var size && bytes.Length >= HeaderSize + size)
        {
            messages.Add(new((MessageType)BinaryPrimitives.ReadInt16LittleEndian(bytes.Span), bytes.Slice(HeaderSize, size)));
            bytes = bytes[(HeaderSize + size)..];
        }
        return messages;
    }
}
