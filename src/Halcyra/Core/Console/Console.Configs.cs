namespace Halcyra.Core;

/// <summary>Console lines that run at the start of the program or on "exec": texts in the resource folder "Cfg".</summary>
public static partial class Console
{
    const string ConfigResourcesPath = "Cfg", ConfigExtension = ".txt";

    static readonly string platform = OperatingSystem.IsAndroid() ? "android" : "desktop";

    /// <summary>Before the managers are initialised.</summary>
    internal static void LoadEarlyConfigs()
    {
        LoadDefaultConfigs("early_config");
        LoadConfigFromPath(GetUserConfigFilePath("early"), suppressFileNotFound: true);
    }

    /// <summary>After the managers are initialised. What the player's own config changes is kept from here on.</summary>
    internal static void LoadLateConfigs()
    {
        LoadDefaultConfigs("config");
        LoadConfig("autoexec", suppressFileNotFound: true);
        LoadUserConfig();
    }

    /// <summary>Runs a config of the resources.</summary>
    public static void LoadConfig(string name, bool suppressFileNotFound = false)
    {
        name = name.Replace(ConfigExtension, "");
        if (ResourcesManager.Load<TextAsset>($"{ConfigResourcesPath}/{name}").OrNull() is { } config) ParseConfig(config);
        else if (!suppressFileNotFound) HcDebug.LogWarning($"Could not find config file \"{name}\" in resources.");
    }

    /// <summary>Runs a config of the disk.</summary>
    public static void LoadConfigFromPath(string path, bool suppressFileNotFound = false)
    {
        if (!path.EndsWith(ConfigExtension, StringComparison.Ordinal)) path += ConfigExtension;
        if (File.Exists(path)) RunLines(ReadLines(path) ?? [], path);
        else if (!suppressFileNotFound) HcDebug.LogWarning($"Could not find config file \"{path}\".");
    }

    /// <summary>Runs the lines of a text. One that fails ends it.</summary>
    public static void ParseConfig(TextAsset config)
    {
        try
        {
            foreach (string line in config.Text.ReplaceLineEndings("\n").Split('\n')) ParseConfigLine(line);
        }
        catch (Exception exception)
        {
            HcDebug.LogWarning($"Encountered an unexpected \"{exception.GetType().Name}\" when parsing config file \"{config.Name}\".");
            HcDebug.LogException(exception);
        }
    }

    /// <summary>Lines that begin with two slashes are comments.</summary>
    public static void ParseConfigLine(string line)
    {
        if (!line.StartsWith("//", StringComparison.Ordinal)) Submit(line);
    }

    static void LoadDefaultConfigs(string set)
    {
        LoadConfig($"{set}_default", suppressFileNotFound: true);
        LoadConfig(set, suppressFileNotFound: true);
        if (HalcyraCore.IsDevelopmentBuild) LoadConfig($"{set}_development", suppressFileNotFound: true);
        LoadConfig($"{set}_{platform}", suppressFileNotFound: true);
        if (HalcyraCore.IsHeadlessModeEnabled) LoadConfig($"{set}_headless");
    }

    /// <summary>None if the file can't be read.</summary>
    static string[]? ReadLines(string path)
    {
        try { return File.ReadAllLines(path); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            WarnOfConfig(exception, path);
            return null;
        }
    }

    /// <summary>Returns how many were run: a command that fails ends the config.</summary>
    static int RunLines(string[] lines, string path)
    {
        for (int next = 0; next < lines.Length; next++)
            try { ParseConfigLine(lines[next]); }
            catch (Exception exception)
            {
                WarnOfConfig(exception, path);
                return next;
            }
        return lines.Length;
    }

    static void WarnOfConfig(Exception exception, string path) =>
        HcDebug.LogWarning($"Unexpected \"{exception.Message}\" while trying to load config \"{path}\".");
}
