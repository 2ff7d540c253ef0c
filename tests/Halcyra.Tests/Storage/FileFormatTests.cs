/*
 * Pins down the storage format byte by byte, so that files already written stay readable. Some
 * tests compare written bytes with expected ones, others read handmade files, among them three
 * layouts of the first format. TestFile.Hex builds the bytes from hex digits and quoted strings,
 * which get their length in front, and TestFile.Bytes and TestFile.Read write and read a whole
 * tree. A file is a head of three strings, the root's offset, the records and then the node heads,
 * with the root's last.
 */
using Halcyra.Storage;

namespace Tests.Storage;

public class FileFormatTests : RuntimeTest
{
    /// <summary>
    /// Up to 240 the byte is the number. Up to 2287 the first byte is 241 plus the high part of
    /// value - 240, so 241 gives F1 01. F9 precedes two bytes of value - 2288, high byte first:
    /// 67823 - 2288 = 65535. From FA on the first byte tells how many bytes follow, three to eight,
    /// low byte first: 67824 is 0x0108F0 and gives F0 08 01.
    /// </summary>
    [Theory]
    [InlineData(240, "F0")]
    [InlineData(241, "F101")]
    [InlineData(2287, "F8FF")]
    [InlineData(2288, "F90000")]
    [InlineData(67823, "F9FFFF")]
    [InlineData(67824, "FAF00801")]
    [InlineData(16777215, "FAFFFFFF")]
    [InlineData(16777216, "FB00000001")]
    [InlineData(uint.MaxValue, "FBFFFFFFFF")]
    [InlineData(1ul << 32, "FC0000000001")]
    [InlineData(1ul << 40, "FD000000000001")]
    [InlineData(1ul << 48, "FE00000000000001")]
    [InlineData(1ul << 56, "FF0000000000000001")]
    [InlineData(ulong.MaxValue, "FFFFFFFFFFFFFFFFFF")]
    public void Packed_numbers_have_their_bytes(ulong value, string bytes)
    {
        var stream = new MemoryStream();
        new BinaryWriter(stream).WritePackedUInt64(value);
        Assert.Equal(bytes, Convert.ToHexString(stream.ToArray()));

        stream.Position = 0;
        Assert.Equal(value, new BinaryReader(stream).ReadPackedUInt64());
        stream.Position = 0;
        // The short reader must understand the same bytes as long as the number fits into 32 bits.
        if (value <= uint.MaxValue) Assert.Equal(value, new BinaryReader(stream).ReadPackedUInt32());
    }

    [Fact]
    public void A_longer_number_read_as_a_short_one_takes_four_bytes()
    {
        // FC announces five bytes, but only four are taken. The fifth stays in the stream, so
        // whatever is read next begins with it.
        var reader = new BinaryReader(new MemoryStream([0xFC, 1, 2, 3, 4, 5]));
        Assert.Equal(0x04030201u, reader.ReadPackedUInt32());
        Assert.Equal(5, reader.BaseStream.Position);
    }

    /// <summary>A root with the child A, whose record holds K = V.</summary>
    [Fact]
    public void A_small_file_has_exactly_these_bytes()
    {
        // The head takes 10 bytes and the root's offset 4. The record follows at 14 (0E), A's head
        // at 21 (15) and the root's at 25 (19), which is the offset written in front. A's 02
        // stands before the offset of a record, the root's 01 before the number and place of its
        // children.
        byte[] example = TestFile.Hex("05322E302E30 0145 0147 19000000  40000101 4B0156  0141020E  04524F4F54010115");
        Assert.Equal(33, example.Length);
        TestFile.Read(example, root => Assert.Equal("V", root.FindNode("A")!.GetStringAttributes().GetString("K", "")));

        byte[] written = TestFile.Bytes(root => root.CreateNode("A").GetStringAttributes().SetString("K", "V"));
        // The 8 is made of six bytes for 2.0.0 with its length, the length byte of the second
        // string and the plus sign. The checksum is eight characters long.
        string checksum = System.Text.Encoding.ASCII.GetString(written, 8 + App.RuntimeVersion.Length, 8);
        byte[] head = TestFile.Hex($"\"2.0.0\" \"{App.RuntimeVersion}+{checksum}\" \"{App.Version}\"");
        int record = head.Length + 4;
        // The record takes 7 bytes and A's head 4, so the root lies 11 behind the record. Offsets
        // within the heads are packed numbers, and two hex digits are right only up to 240: much
        // longer version strings would need another form here.
        Assert.Equal([.. head, .. BitConverter.GetBytes(record + 11),
            .. TestFile.Hex("4000 01 \"K\" \"V\""),
            .. TestFile.Hex($"\"A\" 02 {record:X2}"),
            .. TestFile.Hex($"\"ROOT\" 01 01 {record + 7:X2}")], written);
    }

    [Fact]
    public void Records_lie_level_by_level_and_heads_below_their_parents_first()
    {
        var order = new List<string>();
        byte[] content = TestFile.Bytes(root =>
        {
            foreach (string path in new[] { "A", "A/A1", "A/A2", "B", "B/B1" }) root.CreateNode(path).SetFile(new Noting(path, order));
        });
        // A whole level is written before the next one begins, so A/A1 comes after B although it
        // was created earlier.
        Assert.Equal(["A", "B", "A/A1", "A/A2", "B/B1"], order);

        var root = TestFile.Read(content);
        string text = System.Text.Encoding.Latin1.GetString(content);
        string[] heads = ["\x2A1\x2", "\x2A2\x2", "\x2B1\x2", "\x1A\x3", "\x1B\x3", "\x4ROOT\x1"];
        Assert.Equal(heads.Order(Comparer<string>.Create((a, b) => text.IndexOf(a, StringComparison.Ordinal) - text.IndexOf(b, StringComparison.Ordinal))), heads);
        // Children come back in the order in which they were created.
        Assert.Equal(["A", "B"], root.ChildNodes.Select(node => node.Name));
        Assert.Equal(["A1", "A2"], root.FindNodes("A").Select(node => node.Name));
    }

    /// <summary>What was set after a record was attached is written too.</summary>
    [Fact]
    public void Values_of_every_kind_come_back()
    {
        var now = DateTime.Now;
        var utc = DateTime.UtcNow;
        byte[] content = TestFile.Bytes(root =>
        {
            var file = new IntKeyValueFile("A");
            // The file is attached while still empty. Its values must therefore be fetched when
            // the tree is written, not now.
            root.AddFile(file);
            file.SetSByte(1, -1);
            file.SetBool(2, true);
            file.SetInt16(1, -2);
            file.SetInt32(-1, -3);
            file.SetInt64(1, long.MinValue);
            file.SetDateTime(2, now);
            file.SetDateTime(3, utc);
            file.SetFloat(1, 1.5f);
            file.SetDouble(1, Math.PI);
            // Key 1 serves numbers, strings and blobs side by side without one replacing the
            // other. The text has letters of two and three bytes, which tells a length in bytes
            // from one in characters.
            file.SetString(1, "Grüße, 世界");
            file.SetBlob(1, [1, 2, 3]);
            file.SetPackedUInt32(1, 70000);
            file.SetPackedUInt64(1, ulong.MaxValue);
        });
        TestFile.Read(content, root =>
        {
            var file = root.FindNode("A")!.GetIntAttributes();
            // Signed and unsigned share their bytes: -1 comes back as 255, and -3 below as
            // uint.MaxValue - 2.
            Assert.Equal(255, file.GetByte(1, 0));
            Assert.True(file.GetBool(2, false));
            Assert.Equal(-2, file.GetInt16(1, 0));
            Assert.Equal(uint.MaxValue - 2, file.GetUInt32(-1, 0));
            Assert.Equal(long.MinValue, file.GetInt64(1, 0));
            // DateTime's equality ignores the Kind, so that is compared separately.
            Assert.Equal((now, DateTimeKind.Local), (file.GetDateTime(2, default), file.GetDateTime(2, default).Kind));
            Assert.Equal((utc, DateTimeKind.Utc), (file.GetDateTime(3, default), file.GetDateTime(3, default).Kind));
            Assert.Equal(1.5f, file.GetFloat(1, 0));
            Assert.Equal(Math.PI, file.GetDouble(1, 0));
            Assert.Equal("Grüße, 世界", file.GetString(1, ""));
            Assert.Equal([1, 2, 3], file.GetBlob(1, []));
            Assert.Equal(70000u, file.GetPackedUInt32(1, 0));
            Assert.Equal(ulong.MaxValue, file.GetPackedUInt64(1, 0));
            // Nothing was set under 99, so the caller's default comes back.
            Assert.Equal(7, file.GetInt32(99, 7));
        });
    }

    /// <summary>
    /// The first two bytes have a bit for each kind of value present, so an empty record is 0000.
    /// In the last case 80 announces blobs and 01 packed numbers. Each kind has its count, then key
    /// and value: key 5 with the two bytes AA BB, and key 6 with 7.
    /// </summary>
    [Theory]
    [InlineData("0000")]
    [InlineData("0100 01 03 01", 3, true)]
    [InlineData("8001 01 05 02 AABB 01 06 07", 5, new byte[] { 0xAA, 0xBB }, 6, 7u)]
    public void Records_have_their_bytes(string bytes, params object[] values)
    {
        var file = new IntKeyValueFile();
        // The values come in pairs of key and value, and the value's type picks the setter. Packed
        // numbers must be given as uint, like 7u, because unboxing an int as uint throws.
        for (int i = 0; i < values.Length; i += 2)
            if (values[i + 1] is bool flag) file.SetBool((int)values[i], flag);
            else if (values[i + 1] is byte[] blob) file.SetBlob((int)values[i], blob);
            else file.SetPackedUInt32((int)values[i], (uint)values[i + 1]);
        var stream = new MemoryStream();
        file.Write(new(stream));
        Assert.Equal(bytes.Replace(" ", ""), Convert.ToHexString(stream.ToArray()));
    }

    /// <summary>A first-format file: a root with one child, whose record is of one of the old layouts.</summary>
    [Theory]
    [InlineData("01000000 \"name\" \"Ada\"  01000000 \"on\" 01000000  01000000 \"speed\" 0000C03F")]
    [InlineData("FEFFFFFF  01000000 \"name\" \"Ada\"  01000000 \"on\" 01000000  01000000 \"speed\" 0000C03F  01000000 \"long\" 0500000000000000")]
    [InlineData("FFFFFFFF  01000000 \"on\" 01000000  01000000 \"speed\" 0000C03F", "")]
    public void Old_files_are_read(string record, string name = "Ada")
    {
        // Strings, whole numbers and floats follow each other, each kind with its count. A
        // negative first number marks another layout: after -2 there are long numbers at the end,
        // after -1 the strings are missing, so name falls back to the empty default. 0000C03F is
        // 1.5.
        byte[] head = TestFile.Hex("\"1.0.0\" \"5.6\" \"1.0.4\"");
        byte[] body = TestFile.Hex(record);
        // Before the record lie the head, 4 bytes for the root's offset and 32 more.
        int start = head.Length + 4 + 32, index = start + body.Length;
        static string Number(int value) => Convert.ToHexString(BitConverter.GetBytes(value));
        byte[] heads = TestFile.Hex($"\"META\" 00 {Number(start)} 00000000 0000 0000000000000000  \"ROOT\" 01 {Number(index)} 00000000 0100 0000000000000000");
        // The root's head lies behind that of META. The underscore stands for the length byte of
        // the name, and the numbers are the sizes of the fields after it, in their order.
        int root = index + "_META".Length + 1 + 4 + 4 + 2 + 8;

        TestFile.Read([.. head, .. BitConverter.GetBytes(root), .. new byte[32], .. body, .. heads], node =>
        {
            var file = node.FindNode("META")!.GetStringAttributes();
            Assert.Equal(name, file.GetString("name", ""));
            Assert.Equal(1.5f, file.GetFloat("speed", 0));
            Assert.True(file.HasInt32("on"));
            // Old files kept flags as whole numbers. Asking for the flag turns the entry into a
            // bool, so HasInt32 has to be checked before this line and gives false after it.
            Assert.True(file.GetBool("on", false));
            Assert.Equal((true, false), (file.HasBool("on"), file.HasInt32("on")));
        });
    }

    [Fact]
    public void Paths_find_and_make_nodes()
    {
        var root = new Node("ROOT");
        var b = root.CreateNode("A/B/");
        Assert.Same(b, root.FindNode("A/B"));
        Assert.Same(b, root.CreateNode("A/B"));
        // Finding is stricter than making: CreateNode took A/B/ with its last slash, FindNode
        // doesn't. Upper and lower case differ, and an empty name in the middle is refused by
        // both.
        foreach (string wrong in new[] { "", "/A", "A//B", "A/B/", "a", "A/C", "A/B/C" }) Assert.Null(root.FindNode(wrong));
        Assert.Null(root.CreateNode("A//C"));
    }

    /// <summary>
    /// Writes no bytes and only notes when its turn comes, which makes the order of writing
    /// visible.
    /// </summary>
    sealed class Noting(string path, List<string> order) : HcInternalFile
    {
        public override void WriteInternal(BinaryWriter writer) => order.Add(path);
        public override void ReadInternal(BinaryReader reader) { }
    }
}
