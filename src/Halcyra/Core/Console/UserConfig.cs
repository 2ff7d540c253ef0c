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

    public static void RunEarly() => Run(PathOf("early_config"), _ => { });

    public static void Run()
    {
        ConVar.OnDirty += Track;
        isRead = Run(PathOf("config"), kept.Add);
    }

    /// <summary>Not before the old file was read, or its settings would be lost.</summary>
    public static void Save()
    {
        if (!isRead) return;
        var lines = changed.Select(variable => variable.GetInvocationString()).Concat(kept.Where(line => !IsChanged(line)));
        try { Files.Replace(PathOf("config"), Encoding.UTF8.GetBytes(string.Concat(lines.Select(line => line + "\n")))); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            HcDebug.LogWarning($"Unexpected {exception.Message} while trying to save the user config.");
        }
    }

    /// <summary>False if the file is there and can't be read.</summary>
    static bool Run(string path, Action<string> keep)
    {
        try
        {
            if (!File.Exists(path)) return true;
            RunLines(File.ReadAllLines(path), path, keep);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Warn(exception, path);
            return false;
        }
    }

    /// <summary>A command that fails ends the config; the lines it didn't come to are kept.</summary>
    static void RunLines(string[] lines, string path, Action<string> keep)
    {
        int next = 0;
        try
        {
            for (; next < lines.Length; next++)
            {
                Configs.ParseConfigLine(lines[next]);
                if (VariableOf(lines[next]) is null) keep(lines[next]);
            }
        }
        catch (Exception exception)
        {
            Warn(exception, path);
            foreach (string line in lines[next..]) keep(line);
        }
    }

    static void Warn(Exception exception, string path) =>
        HcDebug.LogWarning($"Unexpected {exception.Message} while trying to load config \"{path}\".");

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
