namespace Halcyra.Core;

/// <summary>Console lines that run at the start of the program or on "exec": texts in the resource folder "Cfg".</summary>
public static class Configs
{
    static readonly string platform = OperatingSystem.IsAndroid() ? "android" : "desktop";

    /// <summary>Before the managers are initialised.</summary>
    internal static void LoadEarlyConfigs()
    {
        LoadDefaultConfigs("early_config");
        UserConfig.LoadEarly();
    }

    /// <summary>After the managers are initialised. What the player's own config changes is kept from here on.</summary>
    internal static void LoadLateConfigs()
    {
        LoadDefaultConfigs("config");
        LoadConfig("autoexec", isOptional: true);
        UserConfig.Load();
    }

    /// <summary>Runs a config of the resources. One that is missing is worth a warning unless it is optional.</summary>
    public static void LoadConfig(string name, bool isOptional = false)
    {
        name = name.Replace(".txt", "");
        if (ResourcesManager.Load<TextAsset>($"Cfg/{name}").OrNull() is { } config) ParseConfig(config);
        else if (!isOptional) HcDebug.LogWarning($"Could not find config file \"{name}\" in resources.");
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
    internal static void ParseConfigLine(string line)
    {
        if (!line.StartsWith("//", StringComparison.Ordinal)) Console.Submit(line);
    }

    static void LoadDefaultConfigs(string set)
    {
        LoadConfig($"{set}_default", isOptional: true);
        LoadConfig(set, isOptional: true);
        if (HalcyraCore.IsDevelopmentBuild) LoadConfig($"{set}_development", isOptional: true);
        LoadConfig($"{set}_{platform}", isOptional: true);
        if (HalcyraCore.IsHeadlessModeEnabled) LoadConfig($"{set}_headless");
    }
}
