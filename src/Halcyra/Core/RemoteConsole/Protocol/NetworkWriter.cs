using System.Text;

namespace Halcyra.Core.RemoteConsole;

/// <summary>Writes messages, one at a time, as <see cref="NetworkMessage"/> describes them.</summary>
public sealed class NetworkWriter
{
    const int MaxTextSize = 1024;

    readonly NetworkBuffer buffer = new();

    /// <summary>The bytes of a whole message.</summary>
    public static byte[] GetMessageData(MessageType type, MessageBase message)
    {
        var writer = new NetworkWriter();
        writer.StartMessage(type);
        message.Serialize(writer);
        writer.FinishMessage();
        return writer.GetMessageData();
    }

    public void StartMessage(MessageType type)
    {
        buffer.SeekZero();
        Write((short)type);
        Write((ushort)0); // The size, once it is known.
    }

    /// <exception cref="OverflowException">It has become too large for its head.</exception>
    public void FinishMessage()
    {
        int end = buffer.Position;
        buffer.Position = sizeof(short);
        Write(checked((ushort)(end - NetworkMessage.HeaderSize)));
        buffer.Position = end;
    }

    public byte[] GetMessageData() => buffer.Copy();

    public void Write(ReadOnlySpan<byte> content) => buffer.Write(content);
    public void Write(byte value) => buffer.Write(value);
    public void Write(bool value) => buffer.Write(value);
    public void Write(short value) => buffer.Write(value);
    public void Write(ushort value) => buffer.Write(value);
    public void Write(long value) => buffer.Write(value);

    /// <summary>As much of a text as there is room for.</summary>
    public void Write(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text).AsSpan();
        if (bytes.Length > MaxTextSize) bytes = bytes[..StartOfCharacter(bytes, MaxTextSize)];
        Write((ushort)bytes.Length);
        Write(bytes);
    }

    /// <summary>In UTF-8 only the first byte of a character doesn't begin with the bits 10.</summary>
    static int StartOfCharacter(ReadOnlySpan<byte> text, int at)
    {
        while ((text[at] & 0xC0) == 0x80) at--;
        return at;
    }
}
