using System.Globalization;
using System.Numerics;

namespace Halcyra.Storage;

/// <summary>
/// The layout of a saved file: a head, then the records of all nodes, then their heads as an index, with that of the
/// root at the end. The runtime's version in the head carries a checksum of all the rest, like "1.0.0+5F3A9C01".
/// </summary>
public sealed partial class HcFileSerializer
{
    const string WrittenVersionText = "2.0.0";
    internal const int WrittenVersion = 200, LegacyVersion = 100;
    const string RootName = "ROOT";
    const char ChecksumSign = '+';
    const int ChecksumLength = 8;

    /// <summary>Format version of the file that this thread reads, which tells how its records are laid out.</summary>
    [field: ThreadStatic]
    public static int CurrentVersion { get => field == 0 ? WrittenVersion : field; internal set; }

    /// <summary>Replaces what the stream holds.</summary>
    public static void Write(HcFile file, MemoryStream stream)
    {
        stream.SetLength(0);
        var writer = new BinaryWriter(stream);
        var (endOfChecksum, indexPointer) = WriteHead(writer);
        var root = WriteBody(file, writer);
        WriteIndex(root, indexPointer, writer);

        stream.Position = endOfChecksum - ChecksumLength;
        writer.Write(ChecksumOf(stream.GetBuffer().AsSpan(0, (int)stream.Length), endOfChecksum).AsSpan());
    }

    /// <summary>Leaves room for the checksum and the index pointer, and returns where they belong.</summary>
    static (int EndOfChecksum, int IndexPointer) WriteHead(BinaryWriter writer)
    {
        writer.Write(WrittenVersionText);
        writer.Write(App.RuntimeVersion + ChecksumSign + new string('0', ChecksumLength));
        int endOfChecksum = (int)writer.BaseStream.Position;
        writer.Write(App.Version);
        int indexPointer = (int)writer.BaseStream.Position;
        writer.Write(0u);
        return (endOfChecksum, indexPointer);
    }

    static Node WriteBody(HcFile file, BinaryWriter writer)
    {
        var root = new Node(RootName);
        file.Serialize(root);
        root.WriteBody(writer);
        return root;
    }

    static void WriteIndex(Node root, int indexPointer, BinaryWriter writer)
    {
        root.WriteHeadsOfChildren(writer);
        uint index = (uint)writer.BaseStream.Position;
        root.WriteHead(writer);
        writer.BaseStream.Position = indexPointer;
        writer.Write(index);
    }

    public static void Read(HcFile file, byte[] content)
    {
        using var reader = new HcReader(content);
        file.FileSystemVersion = reader.ReadString();
        file.EngineVersion = reader.ReadString();
        Check(file.EngineVersion, content, (int)reader.Position);
        file.GameVersion = reader.ReadString();
        CurrentVersion = reader.Version = ParseVersion(file.FileSystemVersion);
        file.Deserialize(ReadIndex(reader));
    }

    /// <summary>Older files have no checksum.</summary>
    static void Check(string engineVersion, byte[] content, int endOfChecksum)
    {
        int sign = engineVersion.Length - ChecksumLength - 1;
        if (sign >= 0 && engineVersion[sign] == ChecksumSign && !engineVersion.EndsWith(ChecksumOf(content, endOfChecksum), StringComparison.Ordinal))
            throw new InvalidDataException("The file was damaged: its checksum is wrong.");
    }

    /// <summary>Of all bytes but its own.</summary>
    static string ChecksumOf(ReadOnlySpan<byte> content, int endOfChecksum)
    {
        uint sum = uint.MaxValue;
        for (int i = 0; i < content.Length; i++)
            if (i < endOfChecksum - ChecksumLength || i >= endOfChecksum) sum = BitOperations.Crc32C(sum, content[i]);
        return sum.ToString($"X{ChecksumLength}");
    }

    static Node ReadIndex(HcReader reader)
    {
        reader.Position = reader.ReadUInt32();
        var root = new Node(reader);
        // Zeros that a broken disk left would pass for a file with nothing in it.
        if (root.Name != RootName && reader.Version != LegacyVersion) throw new InvalidDataException("The file has no root.");
        root.ReadHeadsOfChildren(reader);
        return root;
    }

    static int ParseVersion(string text) =>
        int.TryParse(text.Replace(".", ""), NumberStyles.None, CultureInfo.InvariantCulture, out int version) ? version : -1;
}
