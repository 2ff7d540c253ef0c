namespace Halcyra.Storage;

/// <summary>The record of values that a node carries. Each kind writes and reads its own layout.</summary>
public abstract class HcInternalFile
{
    protected HcInternalFile() { }

    /// <summary>Brings a node of that name along, ready to be added to a tree.</summary>
    protected HcInternalFile(string? nodeName)
    {
        if (nodeName is not null) _ = new Node(nodeName, this);
    }

    protected HcInternalFile(Node node) => MetaNode = node;

    /// <summary>The node that carries this file.</summary>
    public Node? MetaNode { get; internal set; }

    public abstract void WriteInternal(BinaryWriter writer);

    public abstract void ReadInternal(BinaryReader reader);

    public void Write(BinaryWriter writer) => WriteInternal(writer);

    public void Read(Node node, BinaryReader reader)
    {
        MetaNode = node;
        ReadInternal(reader);
    }
}
