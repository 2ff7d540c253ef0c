namespace Runtime;

/// <summary>Writing so that a crash at any moment leaves either the old file or the new one.</summary>
public static class Files
{
    /// <summary>How long to wait for somebody else to let go of a file, in seconds.</summary>
    public const double Patience = 3;

    static Task lastWrite = Task.CompletedTask;

    /// <summary>Where a file is written before it takes its place.</summary>
    public static string GetTempPath(string path) => path + ".tmp";

    /// <summary>Where the version before lies.</summary>
    public static string GetBackupPath(string path) => path + ".bak";

    /// <summary>A free place beside a file for a version that shall never be lost.</summary>
    public static string GetKeptPath(string path)
    {
        string kept = Path.Combine(Path.GetDirectoryName(path)!, $"kept-{DateTime.Now:yyyy-MM-dd-HHmmss}");
        string ending = Path.GetExtension(path);
        for (int number = 2; File.Exists(kept + ending); number++) ending = $"-{number}{Path.GetExtension(path)}";
        return kept + ending;
    }

    /// <summary>Reads all of a file. Another program, like a backup, may hold it for a moment: that is waited for.</summary>
    public static byte[] Read(string path)
    {
        for (double end = Clock.RealTime + Patience;; Thread.Sleep(50))
            try { return File.ReadAllBytes(path); }
            catch (IOException exception) when (exception is not (FileNotFoundException or DirectoryNotFoundException) && Clock.RealTime < end) { }
    }

    /// <summary>Swaps in new content in one step, once it lies safely on the disk. The old file can be kept beside it.</summary>
    /// <param name="isSecret">Only the user himself may read it. On Windows that is so in all of his folders.</param>
    public static void Replace(string path, ReadOnlySpan<byte> content, bool keepOld = false, bool isSecret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string temporary = GetTempPath(path);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 0 };
        if (isSecret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(temporary, options))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        if (keepOld && File.Exists(path)) BackUp(path);
        File.Move(temporary, path, overwrite: true);
        DiskTrouble.End(path);
    }

    /// <summary>The same while the game goes on. These writes go one after another, so that an older one never replaces a newer one.</summary>
    /// <param name="tellOutcome">Is called there too, before the next write: with what went wrong, if anything did.</param>
    public static Task ReplaceInBackground(string path, ReadOnlyMemory<byte> content, Action<Exception?> tellOutcome, bool keepOld = false)
    {
        return InBackground(() => tellOutcome(TryToReplace()));

        Exception? TryToReplace()
        {
            try { Replace(path, content.Span, keepOld); }
            catch (Exception exception) { return exception; }
            return null;
        }
    }

    /// <summary>Does any other kind of writing in its turn.</summary>
    public static Task InBackground(Action write) => lastWrite = lastWrite.ContinueWith(_ => write(), TaskScheduler.Default);

    /// <summary>Waits for the writes in the background, and until their outcome is told.</summary>
    public static void FinishWriting() => Task.WaitAny(lastWrite);

    /// <summary>Deletes a file with all that its writing left beside it. It goes first: without it nobody looks at the others.</summary>
    public static void Delete(string path)
    {
        File.Delete(path);
        File.Delete(GetTempPath(path));
        File.Delete(GetBackupPath(path));
        File.Delete(GetTempPath(GetBackupPath(path)));
    }

    /// <summary>Moves a file that can't be read out of the way, under a name of its own, and returns that.</summary>
    public static string SetAside(string path)
    {
        string aside = path + ".damaged";
        for (int number = 2; File.Exists(aside); number++) aside = $"{path}.damaged{number}";
        File.Move(path, aside);
        return aside;
    }

    /// <summary>The backup too is swapped in whole, so that a crash never leaves half of one. If there is no room for it, the one before stays.</summary>
    static void BackUp(string path)
    {
        string backup = GetBackupPath(path), temporary = GetTempPath(backup);
        try
        {
            File.Copy(path, temporary, overwrite: true);
            using (var copy = File.OpenHandle(temporary, access: FileAccess.ReadWrite)) RandomAccess.FlushToDisk(copy);
            File.Move(temporary, backup, overwrite: true);
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { File.Delete(temporary); }
    }
}
