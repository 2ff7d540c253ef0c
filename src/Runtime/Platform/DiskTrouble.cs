namespace Runtime;

/// <summary>
/// The disk is full, write-protected or gone. That is no fault of the program, and games save often: it is said once for
/// all files, and again only if one of them could be written meanwhile.
/// </summary>
public static class DiskTrouble
{
    /// <summary>The files that each trouble keeps from being written, by its error code.</summary>
    static readonly Dictionary<int, HashSet<string>> troubles = [];

    public static bool IsCauseOf(Exception? exception) => exception is IOException or UnauthorizedAccessException;

    /// <summary>Another program has the file open for itself.</summary>
    internal static bool IsHeldByOther(Exception exception) =>
        exception.HResult == (OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsMacOS() ? 35 : 11);

    /// <summary>Takes note that a file couldn't be written. True when the trouble is new, and should be said.</summary>
    public static bool Note(string path, Exception exception)
    {
        lock (troubles)
        {
            if (troubles.TryAdd(exception.HResult, [path])) return true;
            troubles[exception.HResult].Add(path);
            return false;
        }
    }

    /// <summary>The file was written, and so can the others be. True when that ends a trouble.</summary>
    public static bool End(string path)
    {
        bool hasEnded = false;
        lock (troubles)
            foreach (var (code, files) in troubles)
                if (files.Contains(path)) hasEnded |= troubles.Remove(code);
        return hasEnded;
    }
}
