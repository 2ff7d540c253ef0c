namespace Halcyra.Storage;

/// <summary>A saved file: builds its tree of nodes before each write and takes it in after each read.</summary>
public abstract class HcFile
{
    public string FileSystemVersion { get; internal set; } = "";

    /// <summary>Version of the runtime that wrote the file.</summary>
    public string EngineVersion { get; internal set; } = "";

    /// <summary>Version of the game that wrote the file.</summary>
    public string GameVersion
    {
        get;
        set { field = value; SetGameVersion(value); }
    } = "";

    /// <summary>Root of the tree that was written or read last.</summary>
    public Node? RootDir { get; private set; }

    public void Serialize(Node root)
    {
        RootDir = root;
        SerializeInternal(root);
    }

    public void Deserialize(Node root)
    {
        RootDir = root;
        DeserializeInternal(root);
    }

    /// <summary>Told before anything else of the file is read, so that a file can adapt to older games.</summary>
    protected virtual void SetGameVersion(string version) { }

    protected abstract void SerializeInternal(Node root);

    /// <summary>Records can be read only until this returns.</summary>
    protected abstract void DeserializeInternal(Node root);
}
