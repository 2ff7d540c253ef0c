/*
 * Feeds broken files to the storage reader and checks that each attempt ends, and ends cheaply.
 * CanRead opens a file, asks the nodes for their records through ReadRecords and turns any
 * exception into false, while it limits the memory used on the way. Some tests damage a file that
 * was written properly, others build one by hand whose offsets or counts lie. Endless recursion
 * couldn't be caught here: it would end the whole test run.
 */
using Halcyra.Storage;

namespace Tests.Storage;

/// <summary>Files come from outside too, so every damage must end in a plain refusal, soon and without eating up memory.</summary>
public class DamagedFileTests : RuntimeTest
{
    /// <summary>
    /// In bytes for one reading. All that is allocated counts, also what has been collected since.
    /// </summary>
    const long MostMemory = 4_000_000;

    [Fact]
    public void Cut_and_flipped_files_are_refused()
    {
        byte[] sound = TestFile.Bytes(root =>
        {
            for (int i = 0; i < 20; i++)
            {
                var file = root.CreateNode($"CARS/{i}/PARTS").GetIntAttributes();
                file.SetString(1, "Plank");
                file.SetBlob(2, new byte[10]);
                file.SetPackedUInt32(i, 100000);
            }
        });
        int checksum = Array.IndexOf(sound, (byte)'+'); // Without this sign nothing is checked.
        // One flipped bit anywhere must break the checksum. The sign itself is left out because
        // '+' would become '*', and the file would then be read unchecked.
        for (int i = 0; i < sound.Length; i++)
            if (i != checksum) Assert.False(CanRead(Flip(sound, i, 0)));

        // Files of older games have no checksum.
        sound[checksum] = (byte)'-';
        Assert.True(CanRead(sound));
        // Without a checksum the structure alone must give away each missing end, down to the
        // empty file.
        for (int length = 0; length < sound.Length; length++) Assert.False(CanRead(sound[..length]));
        foreach (int zeros in new[] { 20, sound.Length / 2, sound.Length }) Assert.False(CanRead([.. sound[..^zeros], .. new byte[zeros]]));
        // The fixed seed gives the same 5000 files in each run, so a failure can be repeated.
        var chance = new Random(1);
        for (int i = 0; i < 5000; i++)
        {
            byte[] flipped = sound;
            for (int bits = chance.Next(1, 4); bits > 0; bits--) flipped = Flip(flipped, chance.Next(flipped.Length), chance.Next(8));
            // The answer doesn't matter, since a flip inside a value may leave a readable file.
            // What counts is that reading ends within the memory limit.
            CanRead(flipped);
        }
    }

    static byte[] Flip(byte[] content, int index, int bit)
    {
        byte[] flipped = [.. content];
        flipped[index] ^= (byte)(1 << bit);
        return flipped;
    }

    /// <summary>All heads say that their children are the two heads of this very level.</summary>
    [Theory]
    [InlineData("\"A\" 01 01 {0}  \"ROOT\" 01 01 {0}")]
    [InlineData("\"A\" 01 02 {0}  \"B\" 01 02 {0}  \"ROOT\" 01 02 {0}")]
    [InlineData("\"ROOT\" 01 FBFFFFFF7F {0}")]
    [InlineData("\"A\" 02 {0}  \"ROOT\" 01 FBFFFFFFFF {0}")]
    public void Trees_without_end_are_refused(string heads)
    {
        // The three strings take 6 + 2 + 2 bytes and the root's offset 4, so the first head lies
        // at 14 and {0} becomes 0E. In the first case A's only child is then the head at 14, which
        // is A itself.
        byte[] start = TestFile.Hex("\"2.0.0\" \"1\" \"1\"");
        int first = start.Length + 4;
        byte[] tree = TestFile.Hex(string.Format(heads, first.ToString("X2")));
        // Latin1 makes one character of each byte, so the index in the text is also the offset in
        // the file. The 4 is the length byte before the name.
        int root = first + System.Text.Encoding.Latin1.GetString(tree).IndexOf("\u0004ROOT", StringComparison.Ordinal);
        Assert.False(CanRead([.. start, .. BitConverter.GetBytes(root), .. tree, .. new byte[1000]]));
    }

    /// <summary>A flat tree whose nodes all point to one long record.</summary>
    [Fact]
    public void Nodes_that_share_a_record_are_refused()
    {
        const int Nodes = 2000;
        byte[] start = TestFile.Hex("\"2.0.0\" \"1\" \"1\"");
        int record = start.Length + 4;
        // F93000 is the packed length 2288 + 0x3000 = 14576. Read once for each of the 2000 nodes
        // that makes 29 million bytes, far above MostMemory, from a file of about 21000.
        byte[] body = [.. TestFile.Hex("8000 01 05 F93000"), .. new byte[2288 + 0x3000]];
        int heads = record + body.Length, root = heads + Nodes * 3;
        byte[] tree = TestFile.Hex(string.Concat(Enumerable.Repeat($"00 02 {record:X2} ", Nodes)));
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write("ROOT");
        writer.Write((byte)1);
        writer.WritePackedUInt32(Nodes);
        writer.WritePackedUInt32((uint)heads);
        Assert.False(CanRead([.. start, .. BitConverter.GetBytes(root), .. body, .. tree, .. stream.ToArray()]));
    }

    /// <summary>
    /// A count of 2147483647 flags, a string of that length and a blob of 4294967295 bytes, each
    /// followed by only 100 bytes. Space reserved by the claimed size would go far beyond the limit
    /// below.
    /// </summary>
    [Theory]
    [InlineData("0100 FBFFFFFF7F")]
    [InlineData("4000 01 01 FFFFFFFF07")]
    [InlineData("8000 01 01 FBFFFFFFFF")]
    public void Records_with_counts_of_billions_are_refused(string record)
    {
        var reader = new BinaryReader(new MemoryStream([.. TestFile.Hex(record), .. new byte[100]]));
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.ThrowsAny<Exception>(() => new IntKeyValueFile().ReadInternal(reader));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }

    static bool CanRead(byte[] content)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        try
        {
            TestFile.Read(content, ReadRecords);
            // The memory is checked in the finally part, so it holds for refused files too, and a
            // failed check there isn't swallowed by the catch before it.
            return true;
        }
        catch (Exception) { return false; }
        finally { Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, MostMemory); }
    }

    static void ReadRecords(Node node)
    {
        // Opening the tree isn't enough: a record is asked for node by node, so damage inside one
        // shows as well.
        foreach (var child in node.ChildNodes)
        {
            child.ReadFile<IntKeyValueFile>();
            ReadRecords(child);
        }
    }
}
