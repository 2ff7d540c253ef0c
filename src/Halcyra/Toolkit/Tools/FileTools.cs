namespace Halcyra.Toolkit;

public static class StreamTools
{
    /// <summary>Reads to the end of the stream or until the buffer is full; returns how much that was.</summary>
    public static int ReadBytesSafe(this Stream stream, byte[] buffer) => stream.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false);
}

public static class FileTools
{
    /// <summary>What stands behind the last slash, with or without the ending.</summary>
    public static string GetFileName(string path, bool includeExtension)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        return includeExtension || name.LastIndexOf('.') is not (>= 0 and var dot) ? name : name[..dot];
    }

    /// <summary>Puts a file in the place of another one, which must exist and can be kept under a third name.</summary>
    public static void Replace(string source, string destination, string? backup) =>
        File.Replace(source, destination, backup, ignoreMetadataErrors: true);
}
