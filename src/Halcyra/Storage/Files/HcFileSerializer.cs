using System.Globalization;

namespace Halcyra.Storage;

/// <summary>
/// Brings saved files to the disk and back, and is the only one to do so. A write leaves the version before it as a
/// backup, and a read falls back to that. Failures are logged and reported here, never thrown.
/// </summary>
public sealed class HcFileSerializer
{
    const string WrittenVersionText = "2.0.0";
    internal const int WrittenVersion = 200, LegacyVersion = 100;
    const string RootName = "ROOT";

    /// <summary>Format version of the file that is being read, which tells how its records are laid out.</summary>
    public static int CurrentVersion { get; internal set; } = WrittenVersion;

    /// <summary>Kept, so that a file that is saved again and again leaves little garbage.</summary>
    readonly MemoryStream buffer = new();

    public bool WasSuccessful { get; private set; }
    public Exception? Exception { get; private set; }

    /// <summary>Writes the file and comes back when it lies safely on the disk.</summary>
    public void Serialize(HcFile file, string path) => SerializeInBackground(file, path).Wait();

    /// <summary>Takes the state of this moment, and writes it while the game goes on. The next write waits for this one's end.</summary>
    public async Task SerializeInBackground(HcFile file, string path)
    {
        WasSuccessful = false;
        try
        {
            Write(file, buffer);
            await Files.ReplaceInBackground(path, buffer.GetBuffer().AsMemory(0, (int)buffer.Length), keepOld: true).ConfigureAwait(false);
            WasSuccessful = true;
        }
        catch (Exception exception)
        {
            Exception = exception;
            Log.Error($"There was an unexpected \"{exception.GetType().Name}\" whilst serializing. File \"{path}\" was not overwritten. "
                + $"Stack trace: {exception.StackTrace}");
        }
    }

    /// <summary>
    /// Reads the file, or else its backup, which then takes its place. When neither can be read, both are set aside, so
    /// that no later write destroys what may still be rescued.
    /// </summary>
    public void Deserialize(HcFile file, string path)
    {
        WasSuccessful = false;
        Files.FinishWriting();
        if (!File.Exists(path))
        {
            Log.Warning("No file exists at the given path.");
            return;
        }
        string backup = Files.GetBackupPath(path);
        WasSuccessful = TryRead(file, path) || DeserializeBackup(file, path, backup);
        if (!WasSuccessful) SetAside(backup, path);
    }

    bool TryRead(HcFile file, string path)
    {
        try
        {
            Read(file, File.ReadAllBytes(path));
            return true;
        }
        catch (Exception exception)
        {
            Exception = exception;
            Log.Error($"Encountered an unexpected \"{exception.GetType().Name}\" whilst deserializing a file. "
                + $"Attempting to deserialize the backup file. Stack trace: {exception.StackTrace}");
            return false;
        }
    }

    bool DeserializeBackup(HcFile file, string path, string backup)
    {
        try
        {
            if (File.Exists(backup))
            {
                Read(file, File.ReadAllBytes(backup));
                Log.Info("Successfully deserialized the backup file. Replacing the original file with the backup file...");
                File.Move(backup, path, overwrite: true);
                return true;
            }
        }
        catch (Exception exception) { Exception = exception; }
        Log.Warning("Failed to deserialize the backup file.");
        return false;
    }

    /// <summary>The backup goes first: without the main file nobody would look at it again.</summary>
    static void SetAside(params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths)
            try
            {
                if (File.Exists(path)) Log.Warning($"An unreadable file is kept as \"{Files.SetAside(path)}\".");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { Log.Exception(exception); }
    }

    // The layout: a head, then the records of all nodes, then their heads as an index, with that of the root at the end.

    /// <summary>Replaces what the stream holds.</summary>
    public static void Write(HcFile file, MemoryStream stream)
    {
        stream.SetLength(0);
        var writer = new BinaryWriter(stream);
        long placeOfIndexPointer = WriteHead(writer);
        var root = WriteBody(file, writer);
        WriteIndex(root, placeOfIndexPointer, writer);
    }

    static long WriteHead(BinaryWriter writer)
    {
        writer.Write(WrittenVersionText);
        writer.Write(App.RuntimeVersion);
        writer.Write(App.Version);
        long placeOfIndexPointer = writer.BaseStream.Position;
        writer.Write(0u);
        return placeOfIndexPointer;
    }

    static Node WriteBody(HcFile file, BinaryWriter writer)
    {
        var root = new Node(RootName);
        file.Serialize(root);
        root.WriteBody(writer);
        return root;
    }

    static void WriteIndex(Node root, long placeOfIndexPointer, BinaryWriter writer)
    {
        root.WriteHeadsOfChildren(writer);
        uint index = checked((uint)writer.BaseStream.Position);
        root.WriteHead(writer);
        writer.BaseStream.Position = placeOfIndexPointer;
        writer.Write(index);
    }

    public static void Read(HcFile file, byte[] content)
    {
        using var reader = new HcReader(content);
        ReadHead(file, reader);
        file.Deserialize(ReadIndex(reader));
    }

    static void ReadHead(HcFile file, HcReader reader)
    {
        file.FileSystemVersion = reader.ReadString();
        CurrentVersion = reader.Version = ParseVersion(file.FileSystemVersion);
        file.EngineVersion = reader.ReadString();
        file.GameVersion = reader.ReadString();
    }

    static Node ReadIndex(HcReader reader)
    {
        reader.Position = reader.ReadUInt32();
        var root = new Node(reader);
        // A broken disk leaves zeros, which would pass for a file with nothing in it.
        if (root.Name == "") throw new InvalidDataException("The root has no name.");
        root.ReadHeadsOfChildren(reader);
        return root;
    }

    static int ParseVersion(string text) =>
        int.TryParse(text.Replace(".", ""), NumberStyles.None, CultureInfo.InvariantCulture, out int version) ? version : -1;
}
