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
        isUserConfigRead = true;
    }

    /// <summary>Written while the game goes on. Not before the old file was read, or its settings would be lost.</summary>
    public static void SaveUserConfig()
    {
        if (!isUserConfigRead) return;
        // The player's own commands come first: what he chose after them holds.
        var lines = keptLines.Concat(dirtyArchivableConVars.Select(variable => variable.GetInvocationString())).Concat(unreachedLines.Where(line => !IsDirty(line)));
        string path = GetUserConfigFilePath();
        Files.ReplaceInBackground(path, Encoding.UTF8.GetBytes(string.Concat(lines.Select(line => line + "\n"))), exception =>
        {
            if (exception is not null && DiskTrouble.Note(path, exception)) HcDebug.LogWarning($"Unexpected \"{exception.Message}\" while trying to save the user config.");
        });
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
