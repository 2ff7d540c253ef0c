using System.Security.Cryptography;

namespace Halcyra.Storage;

/// <summary>
/// What a player has done, as a short text made from his saved file: it stays the same while he only starts the game. It
/// can be taken on any thread.
/// </summary>
sealed class ProfileFingerprint : HcFile
{
    readonly byte[] content;
    readonly IReadOnlyCollection<string> modulesOfTime;
    readonly MemoryStream played = new();

    /// <summary>Where each record begins, and behind the last one the first head.</summary>
    readonly List<uint> marks = [];

    ProfileFingerprint(byte[] content, IReadOnlyCollection<string> modulesOfTime) => (this.content, this.modulesOfTime) = (content, modulesOfTime);

    /// <param name="content">The whole file.</param>
    /// <param name="modulesOfTime">Parts that change by themselves as days go by.</param>
    public static string Of(byte[] content, IReadOnlyCollection<string> modulesOfTime)
    {
        var file = new ProfileFingerprint(content, modulesOfTime);
        HcFileSerializer.Read(file, content);
        return Convert.ToHexString(SHA256.HashData(file.played.GetBuffer().AsSpan(0, (int)file.played.Length)), 0, 16);
    }

    protected override void SerializeInternal(Node root) => throw new NotSupportedException();

    protected override void DeserializeInternal(Node root)
    {
        Mark(root);
        marks.Sort();
        var writer = new BinaryWriter(played);
        foreach (var module in root.ChildNodes)
            if (module.Name == PlayerProfile.MetaName) PlayerProfile.WriteMetaWithoutStartup(module, writer);
            else Write(module, writer);
    }

    void Mark(Node node)
    {
        if (node.AttributesPointer != 0) marks.Add(node.AttributesPointer);
        if (node.HasChildNodes) marks.Add(node.ChildNodePointer);
        foreach (var child in node.ChildNodes) Mark(child);
    }

    void Write(Node node, BinaryWriter writer)
    {
        if (modulesOfTime.Contains(node.Name)) return;
        writer.Write(node.Name);
        if (node.AttributesPointer is > 0 and var start) writer.Write(content.AsSpan((int)start, (int)(EndOf(start) - start)));
        foreach (var child in node.ChildNodes) Write(child, writer);
    }

    uint EndOf(uint start) => marks[marks.BinarySearch(start) + 1];
}
