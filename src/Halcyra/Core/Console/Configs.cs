namespace Halcyra.Core;

/// <summary>Console lines that run at the start of the program or on "exec": texts in the resource folder "Cfg".</summary>
static class Configs
{
    static readonly string platform = OperatingSystem.IsAndroid() ? "android" : "desktop";

    /// <summary>Before the managers are initialised.</summary>
    public static void RunEarly()
    {
        RunSet("early_config");
        UserConfig.RunEarly();
    }

    /// <summary>After the managers are initialised. What the player's own config changes is kept from here on.</summary>
    public static void RunLate()
    {
        RunSet("config");
        Run("autoexec");
        UserConfig.Run();
    }

    /// <summary>Runs a config; a missing one is worth a warning.</summary>
    public static void Load(string name)
    {
        if (!Run(name)) HcDebug.LogWarning($"Could not find config file \"{name}\" in resources.");
    }

    static void RunSet(string name)
    {
        Run($"{name}_default");
        Run(name);
        if (HalcyraCore.IsDevelopmentBuild) Run($"{name}_development");
        Run($"{name}_{platform}");
        if (HalcyraCore.IsHeadlessModeEnabled) Load($"{name}_headless");
    }

    static bool Run(string name)
    {
        var config = ResourcesManager.Load<TextAsset>($"Cfg/{name.Replace(".txt", "")}");
        if (!config.Exists()) return false;
        try
        {
            foreach (string line in config.Text.ReplaceLineEndings("\n").Split('\n')) RunLine(line);
        }
        catch (Exception exception)
        {
            HcDebug.LogWarning($"Encountered an unexpected {exception.GetType().Name} when parsing config file {config.Name}.");
            HcDebug.LogException(exception);
        }
        return true;
    }

    /// <summary>Lines that begin with two slashes are comments.</summary>
    public static void RunLine(string line)
    {
        if (!line.StartsWith("//")) Console.Submit(line);
    }
}
