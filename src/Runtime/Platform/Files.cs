namespace Runtime;

/// <summary>Writing so that a crash at any moment leaves either the old file or the new one.</summary>
public static class Files
{
    public const string TemporaryEnding = ".tmp", BackupEnding = ".bak";

    /// <summary>Swaps in new content in one step, once it lies safely on the disk. The old file can be kept beside it.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> content, bool keepOld = false)
    {
        string temporary = path + TemporaryEnding;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using (var stream = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None, 0))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        if (keepOld && File.Exists(path)) KeepCopy(path);
        File.Move(temporary, path, overwrite: true);
    }

    /// <summary>Moves a file that can't be read out of the way, under a name of its own, and returns that.</summary>
    public static string SetAside(string path)
    {
        string aside = path + ".damaged";
        for (int number = 2; File.Exists(aside); number++) aside = $"{path}.damaged{number}";
        File.Move(path, aside);
        return aside;
    }

    /// <summary>Through a file of its own too, or a crash would leave half a backup in place of a whole one.</summary>
    static void KeepCopy(string path)
    {
        string copy = path + BackupEnding + TemporaryEnding;
        File.Copy(path, copy, overwrite: true);
        File.Move(copy, path + BackupEnding, overwrite: true);
    }
}
