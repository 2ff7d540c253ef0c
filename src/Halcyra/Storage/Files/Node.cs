namespace Halcyra.Storage;

[Flags]
public enum NodeFlags : byte
{
    None = 0,
    HasChildNodes = 1,
    HasAttributes = 2,
}

/// <summary>A named place in the tree of a saved file, with children and at most one record of values.</summary>
public sealed partial class Node
{
    /// <summary>Deeper trees are neither written nor read: a node that contains itself has no end.</summary>
    public const int DeepestLevel = 100;

    readonly HcReader? reader;
    List<Node>? childNodes;

    public Node(string name) => Name = name;

    public Node(string name, HcInternalFile file) : this(name) => SetFile(file);

    public Node(HcReader reader)
    {
        this.reader = reader;
        Name = "";
        uint start = reader.Position;
        if (reader.Version == HcFileSerializer.LegacyVersion) ReadHeadLegacy(reader);
        else ReadHead(reader);
        reader.NoteHead(start, AttributesPointer);
    }

    public string Name { get; set; }
    public NodeFlags Flags { get; private set; }

    /// <summary>Offset of the record, as read or as last written.</summary>
    public uint AttributesPointer { get; private set; }

    /// <summary>Offset of this node's own head, as last written.</summary>
    public uint ThisPointer { get; private set; }

    public uint ChildNodeCount { get; private set; }
    public uint ChildNodePointer { get; private set; }

    public IReadOnlyList<Node> ChildNodes => childNodes ?? (IReadOnlyList<Node>)[];
    public bool HasChildNodes => childNodes is { Count: > 0 };

    public HcInternalFile? File { get; private set; }

    public void SetFile(HcInternalFile file)
    {
        File = file;
        file.MetaNode = this;
    }

    public bool HasFlag(NodeFlags flags) => (Flags & flags) == flags;

    public override string ToString() => Name;

    // The tree

    public void AddNode(Node node) => (childNodes ??= []).Add(node);

    public bool RemoveNode(Node node) => childNodes?.Remove(node) ?? false;

    /// <summary>Appends the file's own node.</summary>
    public void AddFile(HcInternalFile file)
    {
        if (file.MetaNode is { } node) AddNode(node);
        else Log.Warning($"Can't add file of type \"{file.GetType().Name}\" to node \"{Name}\" because the file has no meta node.");
    }

    /// <summary>The child of exactly that name.</summary>
    public Node? FindChildNode(ReadOnlySpan<char> name)
    {
        if (childNodes is null || name.IsEmpty) return null;
        foreach (var child in childNodes)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    /// <summary>The node at a path like "GARAGE/CARS" below this one.</summary>
    public Node? FindNode(string path)
    {
        var node = this;
        for (int start = 0; node is not null;)
        {
            var name = GetChildNodeName(path, start);
            node = node.FindChildNode(name);
            start += name.Length + 1;
            if (start > path.Length) break;
        }
        return node;
    }

    /// <summary>The children of the node at a path, none when it is missing.</summary>
    public IReadOnlyList<Node> FindNodes(string path) => FindNode(path)?.ChildNodes ?? [];

    /// <summary>The node at a path, with every missing node on the way made.</summary>
    public Node CreateNode(string path)
    {
        var node = this;
        for (int start = 0; start < path.Length;)
        {
            var name = GetChildNodeName(path, start);
            if (name.IsEmpty) return null!; // Only a path that somebody typed has that.
            if (node.FindChildNode(name) is not { } child) node.AddNode(child = new(name.ToString()));
            node = child;
            start += name.Length + 1;
        }
        return node;
    }

    static ReadOnlySpan<char> GetChildNodeName(string path, int start)
    {
        if (start >= path.Length) return [];
        var rest = path.AsSpan(start);
        int end = rest.IndexOf('/');
        return end < 0 ? rest : rest[..end];
    }

    // Records. They can be read only while the file is being loaded.

    public StringKeyValueFile GetStringAttributes() => GetAttributes<StringKeyValueFile>();

    public IntKeyValueFile GetIntAttributes() => GetAttributes<IntKeyValueFile>();

    /// <summary>The node's record as this kind of file: the one it holds, the one in the saved file, or a new one.</summary>
    T GetAttributes<T>() where T : HcInternalFile, new()
    {
        if (ReadFile<T>() is { } file) return file;
        if (File is not null) throw new InvalidOperationException($"Node \"{Name}\" holds a {File.GetType().Name}, not a {typeof(T).Name}.");
        SetFile(file = new());
        return file;
    }

    /// <summary>The node's record as this kind of file; none when it has no record.</summary>
    public T? ReadFile<T>() where T : HcInternalFile, new()
    {
        if (File is T held) return held;
        if (reader is null || AttributesPointer == 0) return null;
        var file = new T();
        ReadFile(file);
        return file;
    }

    /// <summary>Fills the file from the node's record and makes it the node's own.</summary>
    public void ReadFile(HcInternalFile file)
    {
        if (reader is null) throw new InvalidOperationException($"Node \"{Name}\" was not read from a file.");
        try
        {
            reader.Position = AttributesPointer;
            HcFileSerializer.CurrentVersion = reader.Version;
            file.Read(this, reader);
            reader.CountRecord(AttributesPointer);
        }
        catch (Exception exception)
        {
            string position = reader.BaseStream.CanRead ? reader.Position.ToString() : "closed";
            Log.Error($"File {Name} of type {file.GetType().Name} threw a {exception.GetType().Name} whilst deserializing. "
                + $"Start ptr: {AttributesPointer}, Pos: {position}. Exception dump:");
            Log.Exception(exception);
            throw;
        }
        SetFile(file);
    }

    /// <summary>
    /// For what this version of the game doesn't know: the records of this node and of all below it are taken as they are,
    /// so that a later version finds them. False for files of old formats, whose records can't be written any more.
    /// </summary>
    public bool TryKeepAsItIs()
    {
        if (reader?.Version != HcFileSerializer.WrittenVersion) return false;
        if (AttributesPointer > 0) ReadFile(new UnknownRecord((int)(reader.EndOfRecord(AttributesPointer) - AttributesPointer)));
        return ChildNodes.All(child => child.TryKeepAsItIs());
    }

    sealed class UnknownRecord(int length) : HcInternalFile
    {
        byte[] content = [];

        public override void ReadInternal(BinaryReader reader) => content = reader.ReadBytes(length);
        public override void WriteInternal(BinaryWriter writer) => writer.Write(content);
    }
}
