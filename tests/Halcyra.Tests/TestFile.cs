using Halcyra.Storage;

namespace Tests;

/// <summary>A saved file whose tree the test builds and reads itself.</summary>
sealed class TestFile(Action<Node>? save = null, Action<Node>? load = null) : HcFile
{
    protected override void SerializeInternal(Node root) => save?.Invoke(root);
    protected override void DeserializeInternal(Node root) => load?.Invoke(root);

    public static byte[] Bytes(Action<Node> save)
    {
        var stream = new MemoryStream();
        HcFileSerializer.Write(new TestFile(save), stream);
        return stream.ToArray();
    }

    public static Node Read(byte[] content, Action<Node>? load = null)
    {
        var file = new TestFile(load: load);
        HcFileSerializer.Read(file, content);
        return file.RootDir!;
    }

    /// <summary>Bytes written as in a hex editor; names in quotes are strings with their length in front.</summary>
    public static byte[] Hex(string text)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (string part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (part[0] == '"') writer.Write(part.Trim('"'));
            else writer.Write(Convert.FromHexString(part));
        return stream.ToArray();
    }
}
