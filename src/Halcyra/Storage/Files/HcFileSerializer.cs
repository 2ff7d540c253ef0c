namespace Halcyra.Storage;

/// <summary>
/// Brings saved files to the disk and back, and is the only one to do so. A write leaves the version before it as a
/// backup, and a read falls back to that. Failures are logged and reported here, never thrown.
/// </summary>
public sealed partial class HcFileSerializer
{
    /// <summary>Kept, so that a file that is saved again and again leaves little garbage.</summary>
    readonly MemoryStream buffer = new();

    public bool WasSuccessful { get; private set; }
    public Exception? Exception { get; private set; }

    /// <summary>Writes the file and comes back when it lies safely on the disk.</summary>
    public void Serialize(HcFile file, string path) => SerializeInBackground(file, path).Wait();

    /// <summary>Takes the state of this moment, and writes it while the game goes on. The next write waits for this one's end.</summary>
    public Task SerializeInBackground(HcFile file, string path)
    {
        (WasSuccessful, Exception) = (false, null);
        try { Write(file, buffer); }
        catch (Exception exception)
        {
            NoteOutcome(exception);
            return Task.CompletedTask;
        }
        return Files.ReplaceInBackground(path, buffer.GetBuffer().AsMemory(0, (int)buffer.Length), NoteOutcome, keepOld: true);

        void NoteOutcome(Exception? exception)
        {
            (WasSuccessful, Exception) = (exception is null, exception);
            if (exception is not null) ReportFailedWrite(exception, path);
        }
    }

    static void ReportFailedWrite(Exception exception, string path)
    {
        if (!DiskTrouble.IsCauseOf(exception))
            Log.Error($"There was an unexpected \"{exception.GetType().Name}\" whilst serializing. File \"{path}\" was not overwritten. "
                + $"Stack trace: {exception}");
        else if (DiskTrouble.Note(path, exception)) Log.Error($"File \"{path}\" was not overwritten. {exception.Message}");
    }

    /// <summary>
    /// Reads the file, or else its backup, which then takes its place. When the content of neither makes sense, both are
    /// set aside, so that no later write destroys what may still be rescued. One that can't be opened isn't damaged: it stays.
    /// </summary>
    public void Deserialize(HcFile file, string path)
    {
        (WasSuccessful, Exception) = (false, null);
        Files.FinishWriting();
        if (!File.Exists(path))
        {
            Log.Warning("No file exists at the given path.");
            return;
        }
        string backup = Files.GetBackupPath(path);
        WasSuccessful = TryRead(file, path);
        if (WasSuccessful || DiskTrouble.IsCauseOf(Exception) && Exception is not EndOfStreamException) return;
        WasSuccessful = DeserializeBackup(file, path, backup);
        if (!WasSuccessful) SetAside(backup, path);
    }

    bool TryRead(HcFile file, string path)
    {
        try
        {
            Read(file, Files.Read(path));
            return true;
        }
        catch (Exception exception)
        {
            Exception = exception;
            Log.Error($"Encountered an unexpected \"{exception.GetType().Name}\" whilst deserializing a file. "
                + $"Attempting to deserialize the backup file. Stack trace: {exception}");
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
                TryMove(() => File.Move(backup, path, overwrite: true));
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
            if (File.Exists(path)) TryMove(() => Log.Warning($"An unreadable file is kept as \"{Files.SetAside(path)}\"."));
    }

    /// <summary>On a write-protected disk all stays as it is.</summary>
    static void TryMove(Action move)
    {
        try { move(); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { Log.Exception(exception); }
    }
}
