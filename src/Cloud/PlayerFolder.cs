using System.Globalization;
using System.Text;

namespace Cloud;

/// <summary>
/// What the service keeps of one player: a file for his name, and one for each value of his data. Their version grows with
/// every write.
/// </summary>
sealed class PlayerFolder(string path)
{
    const int MostValues = 32, LongestKey = 64, MostBytes = 4 << 20;

    string VersionFile => Path.Combine(path, "version");
    string NameFile => Path.Combine(path, "name");
    string DataFolder => Path.Combine(path, "data");

    public bool Exists => Directory.Exists(path);

    /// <summary>He has been in the game before.</summary>
    public bool HasData => Directory.Exists(DataFolder);

    uint Version => File.Exists(VersionFile) ? uint.Parse(File.ReadAllText(VersionFile), CultureInfo.InvariantCulture) : 0;

    /// <summary>Keys become names of files.</summary>
    public static bool IsKey(string key) =>
        key.Length is > 0 and <= LongestKey && key.All(sign => char.IsAsciiLetterOrDigit(sign) || sign == '_');

    public void Create() => Directory.CreateDirectory(path);

    public void CreateData() => Directory.CreateDirectory(DataFolder);

    public void SetName(string name) => Files.Replace(NameFile, Encoding.UTF8.GetBytes(name));

    public CloudAnswer Read(IEnumerable<string> keys)
    {
        var files = keys.Distinct().Select(key => new FileInfo(FileOf(key))).Where(file => file.Exists).ToArray();
        if (files.Sum(file => file.Length) > CloudLink.MostBytes) return new() { Problem = CloudProblem.Malformed, Message = "This is more than an answer can hold." };
        var records = files.ToDictionary(file => file.Name, file => new CloudRecord(File.ReadAllText(file.FullName), file.LastWriteTimeUtc));
        return new() { Version = Version, Records = records };
    }

    /// <summary>The version goes first: whoever sees the old one after a crash would never look at the new values.</summary>
    public CloudAnswer Write(CloudRequest request)
    {
        uint version = Version;
        if (request.Expected is { } expected && expected != version)
            return new() { Problem = CloudProblem.Changed, Message = "The data were changed by another machine.", Version = version };
        var sizes = new DirectoryInfo(DataFolder).GetFiles().ToDictionary(file => file.Name, file => file.Length);
        foreach (var (key, value) in request.Data) sizes[key] = Encoding.UTF8.GetByteCount(value);
        foreach (string key in request.KeysToRemove) sizes.Remove(key);
        if (sizes.Count > MostValues || sizes.Values.Sum() > MostBytes)
            return new() { Problem = CloudProblem.Malformed, Message = "This is more than the service keeps of a player." };
        Files.Replace(VersionFile, Encoding.UTF8.GetBytes($"{++version}"));
        foreach (var (key, value) in request.Data) Files.Replace(FileOf(key), Encoding.UTF8.GetBytes(value));
        foreach (string key in request.KeysToRemove) File.Delete(FileOf(key));
        return new() { Version = version };
    }

    string FileOf(string key) => Path.Combine(DataFolder, key);
}
