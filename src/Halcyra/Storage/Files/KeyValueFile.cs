/*
 * Holds the values of a record in memory and turns them into bytes and back. A write works out
 * from the maps which kinds are present, puts that down as flags and appends a section for each: a
 * count, then pairs of key and value. A read takes the flags first and then the sections in the
 * same order, or turns to ReadLegacy when the thread's current file version is below 200.
 * Subclasses supply the form of the keys: whole numbers, which can also carry lists, or strings.
 */
namespace Halcyra.Storage;

/// <summary>The kinds of value that a record holds, in the order in which they are written.</summary>
[Flags]
public enum ContentFlags : ushort
{
    None = 0,
    /// <summary>
    /// The bits are stored in the file, so their numbers must stay. A record with only bytes and
    /// strings starts with 1 + 64 = 65.
    /// </summary>
    UInt8 = 1,
    UInt16 = 2,
    UInt32 = 4,
    UInt64 = 8,
    Single = 16,
    Double = 32,
    String = 64,
    Blob = 128,
    PackedUInt32 = 256,
    PackedUInt64 = 512,
}

/// <summary>
/// A record of typed values under keys. There is one map for each kind of value, made when the first one comes, and
/// only those that hold something are written. The accessors for each kind stand in the other half of this class.
/// </summary>
public abstract partial class KeyValueFile<TKey> : HcInternalFile where TKey : notnull
{
    /// <summary>Files of older formats hold their records in one of two simpler layouts.</summary>
    const int FirstPlainVersion = 200;
    /// <summary>A key and a value take a byte each at least.</summary>
    const int SmallestEntry = 2;

    Dictionary<TKey, byte>? uint8S;
    Dictionary<TKey, ushort>? uint16S;
    Dictionary<TKey, uint>? uint32S;
    Dictionary<TKey, ulong>? uint64S;
    Dictionary<TKey, float>? singles;
    Dictionary<TKey, double>? doubles;
    Dictionary<TKey, string>? strings;
    Dictionary<TKey, byte[]>? blobs;
    Dictionary<TKey, uint>? packedUInt32S;
    Dictionary<TKey, ulong>? packedUInt64S;
    ContentFlags contentFlags;

    protected KeyValueFile() { }
    protected KeyValueFile(string? nodeName) : base(nodeName) { }
    protected KeyValueFile(Node node) : base(node) { }

    /// <summary>
    /// ReadKey must take exactly the bytes that WriteKey wrote, at least one, as nothing in the
    /// file separates a key from its value.
    /// </summary>
    protected abstract void WriteKey(TKey key, BinaryWriter writer);
    protected abstract TKey ReadKey(BinaryReader reader);

    public override void WriteInternal(BinaryWriter writer)
    {
        UpdateContentFlags();
        writer.Write((ushort)contentFlags);
        // The order is part of the format: a section carries no mark of its kind, so ReadInternal
        // must go through them in the same one.
        WriteSection(writer, uint8S, static (w, value) => w.Write(value));
        WriteSection(writer, uint16S, static (w, value) => w.Write(value));
        WriteSection(writer, uint32S, static (w, value) => w.Write(value));
        WriteSection(writer, uint64S, static (w, value) => w.Write(value));
        WriteSection(writer, singles, static (w, value) => w.Write(value));
        WriteSection(writer, doubles, static (w, value) => w.Write(value));
        WriteSection(writer, strings, static (w, value) => w.Write(value));
        WriteSection(writer, blobs, static (w, value) =>
        {
            w.WritePackedUInt32((uint)value.Length);
            w.Write(value);
        });
        WriteSection(writer, packedUInt32S, static (w, value) => w.WritePackedUInt32(value));
        WriteSection(writer, packedUInt64S, static (w, value) => w.WritePackedUInt64(value));
    }

    /// <summary>
    /// Meant for a record that is still empty: a kind that the file lacks keeps the map it had.
    /// </summary>
    public override void ReadInternal(BinaryReader reader)
    {
        // A version text that can't be parsed counts as -1, and so leads to the old layouts too.
        if (HcFileSerializer.CurrentVersion < FirstPlainVersion)
        {
            ReadLegacy(reader);
            return;
        }
        contentFlags = (ContentFlags)reader.ReadUInt16();
        ReadSection(reader, ContentFlags.UInt8, ref uint8S, static r => r.ReadByte());
        ReadSection(reader, ContentFlags.UInt16, ref uint16S, static r => r.ReadUInt16());
        ReadSection(reader, ContentFlags.UInt32, ref uint32S, static r => r.ReadUInt32());
        ReadSection(reader, ContentFlags.UInt64, ref uint64S, static r => r.ReadUInt64());
        ReadSection(reader, ContentFlags.Single, ref singles, static r => r.ReadSingle());
        ReadSection(reader, ContentFlags.Double, ref doubles, static r => r.ReadDouble());
        ReadSection(reader, ContentFlags.String, ref strings, static r => r.ReadString());
        // A blob's length is checked against the bytes left before ReadBytes makes room for it.
        ReadSection(reader, ContentFlags.Blob, ref blobs, static r => r.ReadBytes(r.ReadPackedCount(1)));
        ReadSection(reader, ContentFlags.PackedUInt32, ref packedUInt32S, static r => r.ReadPackedUInt32());
        ReadSection(reader, ContentFlags.PackedUInt64, ref packedUInt64S, static r => r.ReadPackedUInt64());
    }

    void UpdateContentFlags()
    {
        contentFlags = ContentFlags.None;
        UpdateContentFlag(uint8S, ContentFlags.UInt8);
        UpdateContentFlag(uint16S, ContentFlags.UInt16);
        UpdateContentFlag(uint32S, ContentFlags.UInt32);
        UpdateContentFlag(uint64S, ContentFlags.UInt64);
        UpdateContentFlag(singles, ContentFlags.Single);
        UpdateContentFlag(doubles, ContentFlags.Double);
        UpdateContentFlag(strings, ContentFlags.String);
        UpdateContentFlag(blobs, ContentFlags.Blob);
        UpdateContentFlag(packedUInt32S, ContentFlags.PackedUInt32);
        UpdateContentFlag(packedUInt64S, ContentFlags.PackedUInt64);
    }

    void UpdateContentFlag<T>(Dictionary<TKey, T>? map, ContentFlags flag)
    {
        if (map is { Count: > 0 }) contentFlags |= flag;
    }

    void WriteSection<T>(BinaryWriter writer, Dictionary<TKey, T>? map, Action<BinaryWriter, T> writeValue)
    {
        // Must skip just the maps that UpdateContentFlag skips: a section without its flag would
        // be read as the start of the next one.
        if (map is not { Count: > 0 }) return;
        writer.WritePackedUInt32((uint)map.Count);
        foreach (var (key, value) in map)
        {
            WriteKey(key, writer);
            writeValue(writer, value);
        }
    }

    void ReadSection<T>(BinaryReader reader, ContentFlags flag, ref Dictionary<TKey, T>? map, Func<BinaryReader, T> readValue)
    {
        // With 11 bytes left after the count, at most 5 entries are accepted; a count of 6 throws
        // before a map is made.
        if ((contentFlags & flag) != 0) ReadEntries(reader, reader.ReadPackedCount(SmallestEntry), ref map, readValue);
    }

    void ReadEntries<T>(BinaryReader reader, int count, ref Dictionary<TKey, T>? map, Func<BinaryReader, T> readValue)
    {
        if (count == 0) return;
        map = new(count);
        for (int i = 0; i < count; i++)
        {
            var key = ReadKey(reader);
            // The indexer lets a repeated key overwrite the earlier value, where Add would throw.
            map[key] = readValue(reader);
        }
    }

    // The old layouts begin with the number of strings, or with their version as a negative number.

    void ReadLegacy(BinaryReader reader)
    {
        int first = reader.ReadInt32();
        // A first number of 5 means version 1 with five strings, -1 means version 1 without any,
        // and -2 means version 2, whose string count follows.
        int version = first < 0 ? -first : 1;
        if (version is not (1 or 2))
        {
            Log.Warning($"Unsupported serialization version \"{version}\" for key value file \"{MetaNode?.Name}\".");
            return;
        }
        int stringCount = version == 2 ? ReadLegacyCount(reader) : first < 0 ? 0 : reader.Fitting(first, SmallestEntry);
        ReadEntries(reader, stringCount, ref strings, static r => r.ReadString());
        // There are no flags here, so each count is present even when it is zero. The integers
        // land where GetBool looks for old switches.
        ReadEntries(reader, ReadLegacyCount(reader), ref uint32S, static r => r.ReadUInt32());
        ReadEntries(reader, ReadLegacyCount(reader), ref singles, static r => r.ReadSingle());
        if (version == 2) ReadEntries(reader, ReadLegacyCount(reader), ref uint64S, static r => r.ReadUInt64());
    }

    static int ReadLegacyCount(BinaryReader reader) => reader.Fitting(reader.ReadInt32(), SmallestEntry);
}

/// <summary>Values under whole numbers, for small records that come in numbers.</summary>
public sealed class IntKeyValueFile : KeyValueFile<int>
{
    public IntKeyValueFile() { }
    public IntKeyValueFile(string? nodeName) : base(nodeName) { }
    public IntKeyValueFile(Node node) : base(node) { }

    /// <summary>
    /// A negative key survives the casts but takes five bytes: -1 is written as 4294967295. Keys
    /// from 0 to 240 take one.
    /// </summary>
    protected override void WriteKey(int key, BinaryWriter writer) => writer.WritePackedUInt32((uint)key);
    protected override int ReadKey(BinaryReader reader) => (int)reader.ReadPackedUInt32();

    /// <summary>A list: its length under the key, and the numbers under those that follow.</summary>
    public void SetPackedUInt32s(int countKey, params IEnumerable<int> values)
    {
        int count = 0;
        // For the key 10 and the values 7 and 9, key 11 holds 7, key 12 holds 9, and at the end
        // key 10 holds 2. The keys behind countKey must be free for this.
        foreach (int value in values) SetPackedUInt32(countKey + ++count, (uint)value);
        SetPackedUInt32(countKey, (uint)count);
    }

    /// <summary>Never more than there are, whatever the length says.</summary>
    public int[] GetPackedUInt32s(int countKey)
    {
        var values = new List<int>();
        // A missing length gives an empty array. A length of 1000 with only two entries gives two,
        // as the loop below stops at the first gap.
        uint count = GetPackedUInt32(countKey, 0);
        while (values.Count < count && HasPackedUInt32(countKey + values.Count + 1)) values.Add((int)GetPackedUInt32(countKey + values.Count + 1, 0));
        return [.. values];
    }
}

/// <summary>Values under names.</summary>
public class StringKeyValueFile : KeyValueFile<string>
{
    public StringKeyValueFile() { }
    public StringKeyValueFile(string? nodeName) : base(nodeName) { }
    public StringKeyValueFile(Node node) : base(node) { }

    /// <summary>
    /// BinaryWriter puts the length before the text, so even an empty name takes the one byte that
    /// SmallestEntry counts on.
    /// </summary>
    protected override void WriteKey(string key, BinaryWriter writer) => writer.Write(key);
    protected override string ReadKey(BinaryReader reader) => reader.ReadString();
}
