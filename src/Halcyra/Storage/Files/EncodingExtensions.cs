using System.Numerics;

namespace Halcyra.Storage;

/// <summary>Unsigned integers that take fewer bytes the smaller they are. Both widths share one form.</summary>
public static class EncodingExtensions
{
    // The first byte is the value itself up to 240. Above, it tells how many bytes follow.
    const byte OneByte = 241, TwoBytes = 249, ThreeBytes = 250;
    const uint FirstOfOneByte = 240, FirstOfTwoBytes = 2288, FirstOfThreeBytes = 67824;

    public static void WritePackedUInt32(this BinaryWriter writer, uint value) => writer.WritePackedUInt64(value);

    public static void WritePackedUInt64(this BinaryWriter writer, ulong value)
    {
        if (value <= FirstOfOneByte) writer.Write((byte)value);
        else if (value < FirstOfTwoBytes)
        {
            value -= FirstOfOneByte;
            writer.Write((byte)(OneByte + (value >> 8)));
            writer.Write((byte)value);
        }
        else if (value < FirstOfThreeBytes)
        {
            value -= FirstOfTwoBytes;
            writer.Write(TwoBytes);
            writer.Write((byte)(value >> 8));
            writer.Write((byte)value);
        }
        else
        {
            int length = BitOperations.Log2(value) / 8 + 1;
            writer.Write((byte)(ThreeBytes - 3 + length));
            for (; length > 0; length--, value >>= 8) writer.Write((byte)value);
        }
    }

    public static uint ReadPackedUInt32(this BinaryReader reader) => (uint)reader.ReadPacked(4);

    public static ulong ReadPackedUInt64(this BinaryReader reader) => reader.ReadPacked(8);

    /// <summary>A packed count of entries, refused when that many can't follow.</summary>
    public static int ReadPackedCount(this BinaryReader reader, int smallestEntry) =>
        reader.Fitting(reader.ReadPackedUInt32(), smallestEntry);

    /// <summary>Files come from outside too: nothing is made room for that the rest of the file can't hold.</summary>
    internal static int Fitting(this BinaryReader reader, long count, int smallestEntry)
    {
        long left = reader.BaseStream.Length - reader.BaseStream.Position;
        if (count < 0 || count > left / smallestEntry)
            throw new InvalidDataException($"{count} entries can't follow: {left} bytes are left.");
        return (int)count;
    }

    /// <summary>The date that <see cref="DateTime.ToBinary"/> gave, none if it is no such number.</summary>
    internal static DateTime? ToDate(long binary)
    {
        try { return DateTime.FromBinary(binary); }
        catch (ArgumentException) { return null; }
    }

    static ulong ReadPacked(this BinaryReader reader, int longest)
    {
        byte first = reader.ReadByte();
        if (first <= FirstOfOneByte) return first;
        if (first < TwoBytes) return FirstOfOneByte + (uint)(first - OneByte << 8) + reader.ReadByte();
        if (first == TwoBytes) return FirstOfTwoBytes + (uint)(reader.ReadByte() << 8) + reader.ReadByte();
        int length = Math.Min(first - ThreeBytes + 3, longest);
        ulong value = 0;
        for (int i = 0; i < length; i++) value |= (ulong)reader.ReadByte() << 8 * i;
        return value;
    }
}
