using System.Text;

namespace Halcyra.Core;

/// <summary>The player's own settings: the variables flagged Archive that changed, in a config of the data folder.</summary>
public static partial class Console
{
    /// <summary>In the order in which they first changed.</summary>
    static readonly List<ConVar> dirtyArchivableConVars = [];

    /// <summary>Lines of the file that stay in it whatever the variables say: comments, commands, what nobody knows today.</summary>
    static readonly List<string> keptLines = [];

    /// <summary>What stands below a command that failed, and so never ran.</summary>
    static readonly List<string> unreachedLines = [];

    static bool isUserConfigRead;

    /// <summary>What this game has read from the file, or written into it last.</summary>
    static string[] knownLines = [];
    static Task writing = Task.CompletedTask;
    static volatile bool hasWritingFailed;

    public static string GetUserConfigFilePath(string prefix = "") =>
        Path.Combine(App.DataFolder, (prefix == "" ? "config" : $"{prefix}_config") + ConfigExtension);

    static void LoadUserConfig()
    {
        ConVar.OnDirty += OnUserChangedConVar;
        string path = GetUserConfigFilePath();
        if ((File.Exists(path) ? ReadLines(path) : []) is not { } lines) return;
        int count = RunLines(lines, path);
        foreach (string line in lines[..count])
            if (VariableOf(line) is { } variable) OnUserChangedConVar(variable); // Even if it has that value already: it was chosen.
            else keptLines.Add(line);
        unreachedLines.AddRange(lines[count..]);
        knownLines = lines;
        isUserConfigRead = true;
    }

    /// <summary>Written while the game goes on. Not before the old file was read, or its settings would be lost.</summary>
    public static void SaveUserConfig()
    {
        if (!isUserConfigRead) return;
        string path = GetUserConfigFilePath();
        if (writing.IsCompleted && !hasWritingFailed) TakeOverChanges(path);
        // The player's own commands come first: what he chose after them holds.
        string[] lines = [.. keptLines, .. dirtyArchivableConVars.Select(variable => variable.GetInvocationString()), .. unreachedLines.Where(line => !IsDirty(line))];
        if (!hasWritingFailed && lines.SequenceEqual(knownLines) && File.Exists(path)) return;
        knownLines = lines;
        writing = Files.ReplaceInBackground(path, Encoding.UTF8.GetBytes(string.Concat(lines.Select(line => line + "\n"))), exception =>
        {
            hasWritingFailed = exception is not null;
            if (exception is not null && DiskTrouble.Note(path, exception)) HcDebug.LogWarning($"Unexpected \"{exception.Message}\" while trying to save the user config.");
        });
    }

    /// <summary>The player may write into the file while the game runs. His variables count at once, his commands from the next start on.</summary>
    static void TakeOverChanges(string path)
    {
        if ((File.Exists(path) ? ReadLines(path) : []) is not { } lines || lines.SequenceEqual(knownLines)) return;
        string[] added = [.. lines.Except(knownLines)], removed = [.. knownLines.Except(lines)];
        keptLines.RemoveAll(removed.Contains);
        unreachedLines.RemoveAll(removed.Contains);
        foreach (string line in added)
            if (VariableOf(line) is null) keptLines.Add(line);
            else RunLines([line], path);
        knownLines = lines;
    }

    static void OnUserChangedConVar(ConVar variable)
    {
        if (variable.Flags.HasFlag(ConFlags.Archive) && !dirtyArchivableConVars.Contains(variable)) dirtyArchivableConVars.Add(variable);
    }

    static bool IsDirty(string line) => VariableOf(line) is { } variable && dirtyArchivableConVars.Contains(variable);

    /// <summary>The archived variable that a line sets.</summary>
    static ConVar? VariableOf(string line) =>
        GetConVar(line.Split(' ', StringSplitOptions.RemoveEmptyEntries).FirstOrDefault("")) is { } variable
            && variable.Flags.HasFlag(ConFlags.Archive) ? variable : null;
}
