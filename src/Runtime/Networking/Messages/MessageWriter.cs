using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Runtime.Networking;

/// <summary>
/// Writes messages, little-endian. Reused: what <see cref="Finish"/> returns must be sent before the next message is
/// started.
/// </summary>
public sealed class MessageWriter
{
    /// <summary>The length of the body and the id.</summary>
    public const int HeaderSize = 4;

    internal const int LongestBody = ushort.MaxValue, LongestText = short.MaxValue;

    byte[] buffer = new byte[256];

    public int Length { get; private set; }
    public ReadOnlySpan<byte> Bytes => buffer.AsSpan(0, Length);

    /// <summary>How many more bytes the message can take.</summary>
    internal int Room => HeaderSize + LongestBody - Length;

    public void Clear() => Length = 0;

    public void Start(short messageId)
    {
        Clear();
        Write((ushort)0); // the length of the body, filled in by Finish
        Write(messageId);
    }

    public ReadOnlySpan<byte> Finish()
    {
        int body = Length - HeaderSize;
        if (body > LongestBody) throw new InvalidOperationException($"A message of {body} bytes is too long to send.");
        BinaryPrimitives.WriteUInt16LittleEndian(buffer, (ushort)body);
        return Bytes;
    }

    public void Write(byte value) => Add(1)[0] = value;
    public void Write(sbyte value) => Add(1)[0] = (byte)value;
    public void Write(bool value) => Add(1)[0] = value ? (byte)1 : (byte)0;
    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Add(2), value);
    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Add(2), value);
    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Add(4), value);
    public void Write(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Add(4), value);
    public void Write(long value) => BinaryPrimitives.WriteInt64LittleEndian(Add(8), value);
    public void Write(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Add(8), value);
    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Add(4), value);
    public void Write(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Add(bytes.Length));

    public void Write(Vector3 value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
    }

    public void Write(Quaternion value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
        Write(value.W);
    }

    /// <summary>Its length in UTF-8 as 16 bits, then the bytes. No text is written as an empty one.</summary>
    public void Write(string? text)
    {
        int length = Encoding.UTF8.GetByteCount(text ?? "");
        if (length > LongestText) throw new ArgumentException($"A text of {length} bytes is too long to send.", nameof(text));
        Write((ushort)length);
        Encoding.UTF8.GetBytes(text ?? "", Add(length));
    }

    /// <summary>Writes small numbers short: 1 byte up to 240, 2 up to 2287, 9 at the most.</summary>
    public void WritePacked(ulong value)
    {
        switch (value)
        {
            case <= 240:
                Write((byte)value);
                break;
            case <= 2287:
                Write((byte)((value - 240) / 256 + 241));
                Write((byte)(value - 240));
                break;
            case <= 67823:
                Write((byte)249);
                BinaryPrimitives.WriteUInt16BigEndian(Add(2), (ushort)(value - 2288));
                break;
            default:
                int size = (BitOperations.Log2(value) >> 3) + 1;
                Write((byte)(247 + size));
                for (int i = 0; i < size; i++) Write((byte)(value >> i * 8));
                break;
        }
    }

    Span<byte> Add(int count)
    {
        if (Length + count > buffer.Length)
            Array.Resize(ref buffer, Math.Max(buffer.Length * 2, Length + count));
        Length += count;
        return buffer.AsSpan(Length - count, count);
    }
}
