using System.Buffers.Binary;
using System.Text;

namespace Halcyra.Core.RemoteConsole;

enum MessageType : short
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
readonly record struct NetworkMessage(MessageType Type, ReadOnlyMemory<byte> Body)
{
    public const int HeaderSize = 4, MaxBodySize = ushort.MaxValue;

    const int MaxTextSize = 1024;

    public static NetworkMessage OfText(MessageType type, string text)
    {
        using var body = new MemoryStream();
        using var writer = new BinaryWriter(body);
        WriteText(writer, text);
        return new(type, body.ToArray());
    }

    public static void WriteText(BinaryWriter writer, string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text).AsSpan();
        if (bytes.Length > MaxTextSize) bytes = bytes[..StartOfCharacter(bytes, MaxTextSize)];
        writer.Write((ushort)bytes.Length);
        writer.Write(bytes);
    }

    /// <summary>The text in the body; of a broken one, as much as there is.</summary>
    public string ReadText()
    {
        if (Body.Length < sizeof(ushort)) return "";
        var text = Body.Span[sizeof(ushort)..];
        return Encoding.UTF8.GetString(text[..Math.Min(text.Length, BinaryPrimitives.ReadUInt16LittleEndian(Body.Span))]);
    }

    public void WriteTo(List<byte> frames)
    {
        Span<byte> header = stackalloc byte[HeaderSize];
        BinaryPrimitives.WriteInt16LittleEndian(header, (short)Type);
        BinaryPrimitives.WriteUInt16LittleEndian(header[2..], checked((ushort)Body.Length));
        frames.AddRange(header);
        frames.AddRange(Body.Span);
    }

    /// <summary>The first message of some bytes; false if they end before it does.</summary>
    public static bool TryRead(ReadOnlyMemory<byte> bytes, out NetworkMessage message)
    {
        message = default;
        if (bytes.Length < HeaderSize) return false;
        int size = BinaryPrimitives.ReadUInt16LittleEndian(bytes.Span[2..]);
        if (bytes.Length < HeaderSize + size) return false;
        message = new((MessageType)BinaryPrimitives.ReadInt16LittleEndian(bytes.Span), bytes.Slice(HeaderSize, size));
        return true;
    }

    public int FrameSize => HeaderSize + Body.Length;

    /// <summary>In UTF-8 only the first byte of a character doesn't begin with the bits 10.</summary>
    static int StartOfCharacter(ReadOnlySpan<byte> text, int at)
    {
        while ((text[at] & 0xC0) == 0x80) at--;
        return at;
    }
}
