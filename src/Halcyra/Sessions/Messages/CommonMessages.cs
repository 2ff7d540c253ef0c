/*
 * Holds messages with no content or a single value, and the two helpers that turn messages into
 * frames and back. Frame writes the id and then lets the message write itself; Read creates a
 * message and lets it fill itself.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>For messages whose id says it all.</summary>
public sealed class EmptyMessage : INetworkMessage
{
    public void Serialize(MessageWriter writer) { }
    public void Deserialize(MessageReader reader) { }
}

public sealed class StringMessage(string value) : INetworkMessage
{
    /// <summary>
    /// Read needs a constructor without parameters; Deserialize then sets the value.
    /// </summary>
    public StringMessage() : this("") { }

    public string Value { get; private set; } = value;

    public void Serialize(MessageWriter writer) => writer.Write(Value);
    public void Deserialize(MessageReader reader) => Value = reader.ReadString();
}

public sealed class IntegerMessage(int value) : INetworkMessage
{
    public IntegerMessage() : this(0) { }

    public int Value { get; private set; } = value;

    /// <summary>
    /// The cast keeps the bits, so negative numbers survive: -1 travels as 4294967295 and is -1
    /// again after the cast in Deserialize.
    /// </summary>
    public void Serialize(MessageWriter writer) => writer.WritePacked((uint)Value);
    public void Deserialize(MessageReader reader) => Value = (int)reader.ReadPackedUInt32();
}

public static class NetworkMessageExtensions
{
    /// <summary>A whole message, to be sent before the writer is used again.</summary>
    public static ReadOnlySpan<byte> Frame(this MessageWriter writer, short id, INetworkMessage message)
    {
        writer.Start(id);
        message.Serialize(writer);
        return writer.Finish();
    }

    public static T Read<T>(this MessageReader reader) where T : INetworkMessage, new()
    {
        var message = new T();
        message.Deserialize(reader);
        return message;
    }
}
