using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace Runtime.Networking;

/// <summary>Thrown for content that no honest peer sends. It ends the handling of the message.</summary>
public sealed class BadMessageException(string problem) : Exception(problem);

/// <summary>A received message. It trusts nothing in it, and is reused: don't keep it after the handler returns.</summary>
public sealed class MessageReader
{
    byte[] data = [];
    int position;
    int end;

    public short Id { get; private set; }

    /// <summary>None for a message that was dispatched within this process.</summary>
    public Connection? Sender { get; private set; }

    public int Remaining => end - position;

    /// <summary>Reads a finished message that never left this process.</summary>
    public static MessageReader Of(ReadOnlySpan<byte> frame)
    {
        var reader = new MessageReader();
        reader.Open(frame, sender: null);
        return reader;
    }

    /// <summary>What is left to read, to be read later.</summary>
    internal MessageReader Rest() => new() { Id = Id, Sender = Sender, end = Remaining, data = ReadBytes(Remaining).ToArray() };

    /// <summary>Takes its own copy of a whole message and stands at the start of its body.</summary>
    internal void Open(ReadOnlySpan<byte> frame, Connection? sender)
    {
        if (data.Length < frame.Length) data = new byte[Math.Max(256, frame.Length * 2)];
        frame.CopyTo(data);
        (Id, Sender, position, end) = (0, sender, 0, frame.Length);
        int size = ReadUInt16();
        Id = ReadInt16();
        if (size != Remaining) throw new BadMessageException("its length is wrong");
    }

    public byte ReadByte() => Take(1)[0];
    public sbyte ReadSByte() => (sbyte)Take(1)[0];
    public bool ReadBool() => Take(1)[0] == 1;
    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));
    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));
    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));
    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));
    public ulong ReadUInt64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));
    public ReadOnlySpan<byte> ReadBytes(int count) => Take(count);

    public float ReadFloat()
    {
        float value = BinaryPrimitives.ReadSingleLittleEndian(Take(4));
        return float.IsFinite(value) ? value : throw new BadMessageException("a number is not finite");
    }

    public Vector3 ReadVector3() => new(ReadFloat(), ReadFloat(), ReadFloat());

    public Quaternion ReadQuaternion()
    {
        var read = new Quaternion(ReadFloat(), ReadFloat(), ReadFloat(), ReadFloat());
        float length = read.Length();
        return length is > 0.5f and < 2 ? read : throw new BadMessageException("a rotation is none");
    }

    /// <summary>A choice that takes one byte.</summary>
    public T ReadEnum<T>() where T : struct, Enum
    {
        T read = Unsafe.BitCast<byte, T>(ReadByte());
        return Enum.IsDefined(read) ? read : throw new BadMessageException("a choice is none");
    }

    /// <param name="longest">In characters: the rest is cut off. For names and chat, which others will see.</param>
    public string ReadString(int longest = MessageWriter.LongestText)
    {
        int length = ReadUInt16();
        if (length > MessageWriter.LongestText) throw new BadMessageException("a text is too long");
        string text = Encoding.UTF8.GetString(Take(length));
        if (text.Length <= longest) return text;
        return text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)]; // half a character is no text
    }

    public ulong ReadPackedUInt64()
    {
        byte first = ReadByte();
        return first switch
        {
            <= 240 => first,
            <= 248 => 240 + 256ul * (first - 241u) + ReadByte(),
            249 => 2288ul + BinaryPrimitives.ReadUInt16BigEndian(Take(2)),
            _ => ReadPlain(first - 247),
        };
    }

    public uint ReadPackedUInt32()
    {
        ulong value = ReadPackedUInt64();
        return value <= uint.MaxValue ? (uint)value : throw new BadMessageException("a number is too large");
    }

    /// <summary>The number of items that follow; each takes at least a byte, so a larger number is a lie.</summary>
    public int ReadCount()
    {
        uint count = ReadPackedUInt32();
        return count <= Remaining ? (int)count : throw new BadMessageException("it has fewer items than it claims");
    }

    /// <summary>Limits reading to the next part of a known length; returns what <see cref="EndSection"/> needs.</summary>
    public int BeginSection(int length)
    {
        if (length > Remaining) throw new BadMessageException("a section is longer than the message");
        int outerEnd = end;
        end = position + length;
        return outerEnd;
    }

    /// <summary>Goes on behind the section, however much of it was read.</summary>
    public void EndSection(int outerEnd) => (position, end) = (end, outerEnd);

    ulong ReadPlain(int size)
    {
        ulong value = 0;
        for (int i = 0; i < size; i++) value |= (ulong)ReadByte() << i * 8;
        return value;
    }

    ReadOnlySpan<byte> Take(int count)
    {
        if (count > Remaining) throw new BadMessageException("it ends too early");
        position += count;
        return data.AsSpan(position - count, count);
    }
}
