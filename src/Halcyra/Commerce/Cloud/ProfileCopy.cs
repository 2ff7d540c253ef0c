using System.IO.Compression;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>A profile file on its way: how it is packed, and what it is known by. All of it can be done on any thread.</summary>
sealed record ProfileCopy(byte[] Content, string Fingerprint)
{
    /// <summary>For both ways: what is larger could never come back.</summary>
    public const int MostBytes = 1 << 20;

    public static ProfileCopy Read(string path, IReadOnlyCollection<string> modulesOfTime) => Of(Files.Read(path), modulesOfTime);

    /// <exception cref="InvalidDataException">It is no profile, or too large for one.</exception>
    public static ProfileCopy Unpack(string packed, IReadOnlyCollection<string> modulesOfTime)
    {
        using var stream = new DeflateStream(new MemoryStream(Convert.FromBase64String(packed)), CompressionMode.Decompress);
        var content = new MemoryStream();
        var part = new byte[16 * 1024];
        while (stream.Read(part) is > 0 and var count)
        {
            if (content.Length + count > MostBytes) throw new InvalidDataException("The profile is too large.");
            content.Write(part, 0, count);
        }
        return Of(content.ToArray(), modulesOfTime);
    }

    /// <summary>The plain deflated bytes, as text.</summary>
    public string Pack()
    {
        if (Content.Length > MostBytes) throw new InvalidDataException("The profile is too large.");
        var packed = new MemoryStream();
        using (var stream = new DeflateStream(packed, CompressionLevel.Optimal, leaveOpen: true)) stream.Write(Content);
        return Convert.ToBase64String(packed.GetBuffer(), 0, (int)packed.Length);
    }

    static ProfileCopy Of(byte[] content, IReadOnlyCollection<string> modulesOfTime) => new(content, ProfileFingerprint.Of(content, modulesOfTime));
}
