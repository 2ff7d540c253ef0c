using System.Text;

namespace Halcyra.Core;

/// <summary>The player's own settings: the variables flagged Archive that changed, in a config of the data folder.</summary>
static class UserConfig
{
    /// <summary>In the order in which they first changed.</summary>
    static readonly List<ConVar> changed = [];

    /// <summary>Lines of the file that stay in it whatever the variables say: comments, commands, what nobody knows today.</summary>
    static readonly List<string> kept = [];

    static bool isRead;

    static string PathOf(string name) => Path.Combine(App.DataFolder, $"{name}.txt");

    public static void LoadEarly() => RunLines(Read("early_config") ?? [], "early_config");

    public static void Load()
    {
        ConVar.OnDirty += Track;
        if (Read("config") is not { } lines) return;
        int count = RunLines(lines, "config");
        foreach (string line in lines[..count])
            if (VariableOf(line) is { } variable) Track(variable); // Even if it has that value already: it was chosen.
            else kept.Add(line);
        kept.AddRange(lines[count..]);
        isRead = true;
    }

    /// <summary>Written while the game goes on. Not before the old file was read, or its settings would be lost.</summary>
    public static void Save()
    {
        if (!isRead) return;
        var lines = changed.Select(variable => variable.GetInvocationString()).Concat(kept.Where(line => !IsChanged(line)));
        _ = Write(Encoding.UTF8.GetBytes(string.Concat(lines.Select(line => line + "\n"))));
    }

    static async Task Write(byte[] content)
    {
        try { await Files.ReplaceInBackground(PathOf("config"), content).ConfigureAwait(false); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            HcDebug.LogWarning($"Unexpected \"{exception.Message}\" while trying to save the user config.");
        }
    }

    /// <summary>None if the file is there and can't be read.</summary>
    static string[]? Read(string name)
    {
        try { return File.Exists(PathOf(name)) ? File.ReadAllLines(PathOf(name)) : []; }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Warn(exception, name);
            return null;
        }
    }

    /// <summary>Returns how many were run: a command that fails ends the config.</summary>
    static int RunLines(string[] lines, string name)
    {
        for (int next = 0; next < lines.Length; next++)
            try { Configs.ParseConfigLine(lines[next]); }
            catch (Exception exception)
            {
                Warn(exception, name);
                return next;
            }
        return lines.Length;
    }

    static void Warn(Exception exception, string name) =>
        HcDebug.LogWarning($"Unexpected \"{exception.Message}\" while trying to load config \"{PathOf(name)}\".");

    static void Track(ConVar variable)
    {
        if (variable.Flags.HasFlag(ConFlags.Archive) && !changed.Contains(variable)) changed.Add(variable);
    }

    static bool IsChanged(string line) => VariableOf(line) is { } variable && changed.Contains(variable);

    /// <summary>The archived variable that a line sets.</summary>
    static ConVar? VariableOf(string line) =>
        Console.GetConVar(line.Split(' ', StringSplitOptions.RemoveEmptyEntries).FirstOrDefault("")) is { } variable
            && variable.Flags.HasFlag(ConFlags.Archive) ? variable : null;
}
