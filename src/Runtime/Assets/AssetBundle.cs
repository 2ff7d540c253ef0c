using System.IO.Compression;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;

namespace Runtime;

/// <summary>
/// More resources, packed as one zip file that comes while the program runs. It holds the same folders and files as the
/// folder "resources": data, never code.
/// </summary>
public sealed class AssetBundle
{
    /// <summary>Assets are read from these whenever they are needed.</summary>
    static readonly HashSet<string> inUse = [];

    readonly string folder;

    AssetBundle(string folder) => this.folder = folder;

    static string CacheFolder => Path.Combine(App.DataFolder, "Cache", "Bundles");

    /// <summary>Adds what it holds to <see cref="Assets"/>; what has the same path there already stays.</summary>
    public void Mount()
    {
        inUse.Add(folder);
        Assets.Mount(folder);
    }

    public static bool IsCached(Uri address, uint version) => Directory.Exists(FolderOf(address, version));

    /// <summary>The bundle of an address as it was kept under a version, or none.</summary>
    public static AssetBundle? FromCache(Uri address, uint version) =>
        IsCached(address, version) ? new(FolderOf(address, version)) : null;

    /// <summary>Checks and unpacks a downloaded file. Other versions of it are given up.</summary>
    /// <exception cref="InvalidDataException">It isn't what was expected, or no bundle at all.</exception>
    public static AssetBundle Unpack(byte[] content, Uri address, uint version, uint? checksum = null)
    {
        if (checksum is { } expected && Crc32.HashToUInt32(content) != expected) throw new InvalidDataException("the checksum is wrong");
        string target = FolderOf(address, version), unfinished = Files.GetTempPath(target);
        if (Directory.Exists(unfinished)) Directory.Delete(unfinished, recursive: true);
        // Refuses entries that would land outside the folder.
        using (var archive = new ZipArchive(new MemoryStream(content))) archive.ExtractToDirectory(unfinished);
        if (Directory.Exists(target)) Directory.Delete(target, recursive: true);
        Directory.Move(unfinished, target);
        foreach (string other in Directory.EnumerateDirectories(CacheFolder, NameOf(address) + "-*"))
            if (other != target && !inUse.Contains(other)) Directory.Delete(other, recursive: true);
        return new(target);
    }

    /// <exception cref="IOException">Some are in use, and stay.</exception>
    public static void ClearCache()
    {
        if (!Directory.Exists(CacheFolder)) return;
        string[] folders = Directory.GetDirectories(CacheFolder);
        foreach (string unused in folders.Except(inUse)) Directory.Delete(unused, recursive: true);
        if (folders.Any(inUse.Contains)) throw new IOException("some bundles are in use");
    }

    static string FolderOf(Uri address, uint version) => Path.Combine(CacheFolder, $"{NameOf(address)}-{version}");

    static string NameOf(Uri address) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(address.AbsoluteUri)))[..24];
}
