using System.Buffers.Binary;

namespace Halcyra.Core.RemoteConsole;

/// <summary>Bytes with a place to write or read at. They grow as needed; all numbers are little-endian.</summary>
public sealed class NetworkBuffer
{
    byte[] bytes;

    public NetworkBuffer(int capacity = 64) => bytes = new byte[capacity];

    /// <summary>To read what is there.</summary>
    public NetworkBuffer(byte[] content) => bytes = content;

    public int Position { get; set; }

    public void SeekZero() => Position = 0;

    /// <summary>The bytes before the present place.</summary>
    public byte[] Copy() => bytes[..Position];

    public void Write(ReadOnlySpan<byte> content) => content.CopyTo(Extend(content.Length));
    public void Write(byte value) => Extend(1)[0] = value;
    public void Write(bool value) => Write(value ? (byte)1 : (byte)0);
    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Extend(sizeof(short)), value);
    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Extend(sizeof(ushort)), value);
    public void Write(long value) => BinaryPrimitives.WriteInt64LittleEndian(Extend(sizeof(long)), value);

    public byte ReadByte() => Read(1)[0];
    public bool ReadBool() => ReadByte() != 0;
    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Read(sizeof(short)));
    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Read(sizeof(ushort)));
    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(Read(sizeof(long)));

    /// <exception cref="EndOfStreamException">There are not so many left.</exception>
    public ReadOnlySpan<byte> Read(int count)
    {
        if (count > bytes.Length - Position) throw new EndOfStreamException();
        Position += count;
        return bytes.AsSpan(Position - count, count);
    }

    Span<byte> Extend(int count)
    {
        if (count > bytes.Length - Position) Array.Resize(ref bytes, Math.Max(2 * bytes.Length, Position + count));
        Position += count;
        return bytes.AsSpan(Position - count, count);
    }
}
