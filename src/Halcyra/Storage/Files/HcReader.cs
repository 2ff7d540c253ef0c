namespace Halcyra.Storage;

/// <summary>
/// Reads one file from memory. It keeps an account of what was read, so that a damaged or forged tree, whose nodes
/// share heads, records or themselves, ends early instead of growing without end.
/// </summary>
public sealed class HcReader(byte[] file) : BinaryReader(new MemoryStream(file, writable: false))
{
    const int SmallestHead = 2;

    long headsLeft = file.Length / SmallestHead;
    // Some records are read twice: for their first field, then whole.
    long recordBytesLeft = 4L * file.Length;

    /// <summary>Records lie one behind the other, and the first head behind the last of them.</summary>
    readonly SortedSet<uint> recordEnds = [];

    /// <summary>Format version of this file as a number: 200 for "2.0.0".</summary>
    public int Version { get; internal set; } = HcFileSerializer.WrittenVersion;

    public uint Position
    {
        get => (uint)BaseStream.Position;
        set => BaseStream.Position = value;
    }

    internal void CountHeads(uint heads)
    {
        headsLeft -= heads;
        if (headsLeft < 0) throw new InvalidDataException("The file has more nodes than it can hold.");
    }

    internal void CountRecord(uint start)
    {
        recordBytesLeft -= BaseStream.Position - start;
        if (recordBytesLeft < 0) throw new InvalidDataException("Too many nodes share their records.");
    }

    internal void NoteHead(uint head, uint record)
    {
        recordEnds.Add(head);
        if (record > 0) recordEnds.Add(record);
    }

    internal uint EndOfRecord(uint start) => recordEnds.GetViewBetween(start + 1, uint.MaxValue).Min;
}
