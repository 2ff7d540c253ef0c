/*
 * Writes and reads a tree of nodes whose heads and records lie apart, linked by offsets. To write,
 * WriteBody must run first, then WriteHeadsOfChildren, then WriteHead for the top node, because
 * each step stores offsets that a later one writes out. To read, ReadHeadsOfChildren follows the
 * offsets from a head down to its children's heads, while records stay unread until ReadFile seeks
 * them.
 */
namespace Halcyra.Storage;

/// <summary>How nodes lie in a file: a head with the name and the places of the rest, and apart from it the record of values.</summary>
public sealed partial class Node
{
    // Writing: all records first, then all heads, children before their parents.

    internal void WriteBody(BinaryWriter writer)
    {
        WriteRecord(writer);
        WriteBodiesOfChildren(writer, 1);
    }

    void WriteBodiesOfChildren(BinaryWriter writer, int level)
    {
        if (childNodes is null) return;
        // WriteHeadsOfChildren has no such check and would follow a cycle without end, so this
        // pass must come first.
        if (level > DeepestLevel) throw new InvalidDataException($"Node \"{Name}\" lies too deep, or contains itself.");
        foreach (var child in childNodes) child.WriteRecord(writer);
        foreach (var child in childNodes) child.WriteBodiesOfChildren(writer, level + 1);
    }

    void WriteRecord(BinaryWriter writer)
    {
        UpdateFlags();
        if (File is null) return;
        AttributesPointer = (uint)writer.BaseStream.Position;
        File.Write(writer);
    }

    /// <summary>
    /// Goes by what is in memory: a node whose saved record was never asked for has no File and is
    /// written without a record.
    /// </summary>
    void UpdateFlags() => Flags = (HasChildNodes ? NodeFlags.HasChildNodes : 0) | (File is null ? 0 : NodeFlags.HasAttributes);

    internal void WriteHeadsOfChildren(BinaryWriter writer)
    {
        if (childNodes is not { Count: > 0 }) return;
        // Goes down first, so that each child has its ChildNodePointer before its own head is
        // written. Siblings' heads then lie together, and one offset with a count finds them all.
        foreach (var child in childNodes) child.WriteHeadsOfChildren(writer);
        foreach (var child in childNodes) child.WriteHead(writer);
        ChildNodePointer = childNodes[0].ThisPointer;
    }

    internal void WriteHead(BinaryWriter writer)
    {
        ThisPointer = (uint)writer.BaseStream.Position;
        writer.Write(Name);
        writer.Write((byte)Flags);
        if (HasFlag(NodeFlags.HasChildNodes))
        {
            writer.WritePackedUInt32((uint)childNodes!.Count);
            writer.WritePackedUInt32(ChildNodePointer);
        }
        if (HasFlag(NodeFlags.HasAttributes)) writer.WritePackedUInt32(AttributesPointer);
    }

    // Reading: all heads at once, records when somebody asks for them.

    void ReadHead(HcReader reader)
    {
        Name = reader.ReadString();
        Flags = (NodeFlags)reader.ReadByte();
        if (HasFlag(NodeFlags.HasChildNodes))
        {
            ChildNodeCount = reader.ReadPackedUInt32();
            ChildNodePointer = reader.ReadPackedUInt32();
        }
        if (HasFlag(NodeFlags.HasAttributes)) AttributesPointer = reader.ReadPackedUInt32();
    }

    void ReadHeadLegacy(HcReader reader)
    {
        Name = reader.ReadString();
        Flags = (NodeFlags)reader.ReadByte();
        uint pointer = reader.ReadUInt32();
        reader.ReadUInt32();
        ChildNodeCount = reader.ReadUInt16();
        reader.ReadUInt64();
        // The old head has a single offset: with the child flag it leads to the children,
        // otherwise a nonzero one leads to the record.
        if (HasFlag(NodeFlags.HasChildNodes)) ChildNodePointer = pointer;
        else if (pointer != 0)
        {
            AttributesPointer = pointer;
            Flags |= NodeFlags.HasAttributes;
        }
    }

    internal void ReadHeadsOfChildren(HcReader reader, int level = 1)
    {
        if (ChildNodeCount == 0) return;
        if (level > DeepestLevel) throw new InvalidDataException($"Node \"{Name}\" lies too deep, or contains itself.");
        reader.CountHeads(ChildNodeCount);
        reader.Position = ChildNodePointer;
        childNodes = new((int)ChildNodeCount);
        for (uint i = 0; i < ChildNodeCount; i++) childNodes.Add(new(reader));
        // Waits until all siblings are read, since going down moves the reader away from their
        // heads.
        foreach (var child in childNodes) child.ReadHeadsOfChildren(reader, level + 1);
    }
}
