/*
 * Checks what HcFileSerializer leaves on disk when a write or read succeeds, fails or meets
 * damage. The tests save small trees holding one text through Write, then look at the file and its
 * neighbours ending in .bak, .tmp and .damaged. Read goes through Deserialize and so may bring the
 * backup into play, while ReadFrom parses the bytes of a file it has loaded itself. A serializer
 * reports failure through WasSuccessful and Exception, and the tests also count the logged
 * Complaints.
 */
using Halcyra.Storage;

namespace Tests.Storage;

public class SafeWritingTests : RuntimeTest
{
    /// <summary>
    /// Nothing here creates the folder "deeper", so the first write has to. The test of the
    /// unusable disk needs it absent, to put a file in its place.
    /// </summary>
    readonly string path = Path.Combine(NewFolder().FullName, "deeper", "file.bin");

    [Fact]
    public void A_write_keeps_the_version_before_it()
    {
        Assert.True(Write("first").WasSuccessful);
        Assert.False(File.Exists(path + ".bak"));
        // A stale temporary file must neither block the next write nor survive it.
        File.WriteAllText(path + ".tmp", "left over from a crash");

        Assert.True(Write("second").WasSuccessful);
        Assert.Equal("second", Read().Text);
        Assert.Equal("first", ReadFrom(path + ".bak"));
        Assert.False(File.Exists(path + ".tmp"));
    }

    [Fact]
    public void A_failed_write_changes_nothing()
    {
        Write("first");
        Write("second");
        var serializer = new HcFileSerializer();
        // The exception is thrown while the tree is being built. Serialize catches it and keeps it
        // in Exception, and both the file and its backup stay as they were.
        serializer.Serialize(new TestFile(_ => throw new InvalidOperationException()), path);
        Assert.False(serializer.WasSuccessful);
        Assert.IsType<InvalidOperationException>(serializer.Exception);
        Assert.Equal(("second", "first"), (Read().Text, ReadFrom(path + ".bak")));
        Assert.Contains(Complaints, line => line.Contains("was not overwritten"));
        // The same serializer is used again, so a success has to clear the exception of the
        // failure before it.
        serializer.Serialize(Holding("third"), path);
        Assert.Equal((true, null), (serializer.WasSuccessful, serializer.Exception));
    }

    [Fact]
    public void A_file_is_written_also_when_its_backup_cant_be()
    {
        Write("first");
        Directory.CreateDirectory(path + ".bak"); // In the way, like a full disk.
        Assert.True(Write("second").WasSuccessful);
        Assert.Equal("second", Read().Text);
        // GetFiles leaves out directories, so the blocking .bak folder isn't listed; a forgotten
        // .tmp file would be.
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
    }

    [Fact]
    public void A_disk_that_takes_nothing_is_told_in_one_line_until_a_write_works()
    {
        string folder = Path.GetDirectoryName(path)!;
        for (int time = 1; time <= 2; time++)
        {
            // A file with the folder's name makes each write below it fail. Three failures under
            // two names add one complaint. The later success with "b" ends that silence, so the
            // second round adds one more and the count equals time.
            File.WriteAllText(folder, "In the way of the folder.");
            foreach (string name in (string[])["a", "b", "a"]) new HcFileSerializer().Serialize(Holding("text"), Path.Combine(folder, name));
            Assert.Equal(time, Complaints.Count);
            File.Delete(folder);
            new HcFileSerializer().Serialize(Holding("text"), Path.Combine(folder, "b"));
            Directory.Delete(folder, recursive: true);
        }
        Assert.All(Complaints, line => Assert.DoesNotContain('\n', line));
    }

    [Fact]
    public void A_tree_that_contains_itself_is_not_written()
    {
        Write("first");
        var serializer = new HcFileSerializer();
        // B lies below A and gets A as its child, which closes a circle. The write has to fail
        // instead of following it without end.
        serializer.Serialize(new TestFile(root => root.CreateNode("A/B").AddNode(root.FindNode("A")!)), path);
        Assert.False(serializer.WasSuccessful);
        Assert.Equal("first", Read().Text);
    }

    [Fact]
    public void The_backup_takes_the_place_of_a_damaged_file()
    {
        Write("first");
        Write("second");
        byte[] backup = File.ReadAllBytes(path + ".bak");
        // Cutting off the last three bytes leaves a file that exists but can't be read, which is
        // the case where the backup steps in.
        File.WriteAllBytes(path, File.ReadAllBytes(path)[..^3]);

        var (serializer, text) = Read();
        Assert.Equal((true, "first"), (serializer.WasSuccessful, text));
        // The backup is moved rather than copied: its bytes are now at path and .bak is gone.
        Assert.Equal(backup, File.ReadAllBytes(path));
        Assert.False(File.Exists(path + ".bak"));
    }

    [Fact]
    public void Files_that_cant_be_read_are_kept_aside()
    {
        Write("first");
        Write("second");
        File.WriteAllText(path, "damaged");
        File.WriteAllText(path + ".bak", "damaged too");

        Assert.False(Read().Serializer.WasSuccessful);
        // Two writes are needed, since the second one makes a new .bak and could otherwise destroy
        // the unreadable one.
        Write("new");
        Write("newer");
        Assert.Equal("damaged", File.ReadAllText(path + ".damaged"));
        Assert.Equal("damaged too", File.ReadAllText(path + ".bak.damaged"));
    }

    [Fact]
    public void A_missing_file_is_not_replaced_by_its_backup()
    {
        Write("first");
        Write("second");
        File.Delete(path);
        // Missing is not the same as damaged: the read fails although a good backup with "first"
        // lies beside it.
        Assert.False(Read().Serializer.WasSuccessful);
        Assert.Contains("No file exists at the given path.", Complaints);
    }

    [Fact]
    public void Writes_in_the_background_end_in_order()
    {
        for (int i = 0; i < 20; i++) _ = new HcFileSerializer().SerializeInBackground(Holding($"{i}"), path);
        // Nothing waits for the twenty writes here, so the read itself must not overtake them, and
        // the last one started must win.
        Assert.Equal("19", Read().Text);
    }

    HcFileSerializer Write(string text)
    {
        var serializer = new HcFileSerializer();
        serializer.Serialize(Holding(text), path);
        return serializer;
    }

    (HcFileSerializer Serializer, string Text) Read()
    {
        string text = "";
        var serializer = new HcFileSerializer();
        serializer.Deserialize(new TestFile(load: root => text = TextIn(root)), path);
        return (serializer, text);
    }

    static string ReadFrom(string path)
    {
        string text = "";
        TestFile.Read(File.ReadAllBytes(path), root => text = TextIn(root));
        return text;
    }

    static TestFile Holding(string text) => new(root => root.CreateNode("A").GetStringAttributes().SetString("text", text));

    static string TextIn(Node root) => root.FindNode("A")!.GetStringAttributes().GetString("text", "");
}
