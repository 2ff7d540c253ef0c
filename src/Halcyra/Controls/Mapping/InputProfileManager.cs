using System.Globalization;

namespace Halcyra.Controls;

/// <summary>The profiles of one kind of device, made by the lines of the configs in its folder below "Cfg/Input".</summary>
public abstract class InputProfileManager
{
    readonly string prefix, deviceName, configPath;
    readonly Dictionary<string, InputProfile> profilesByName = [];
    readonly Dictionary<FallbackPlatform, InputProfile> profilesByFallbackPlatform = [];

    /// <param name="prefix">What the kind's console commands begin with.</param>
    /// <param name="deviceName">What messages call a device.</param>
    /// <param name="configPath">The name of the folder.</param>
    protected InputProfileManager(string prefix, string deviceName, string configPath)
    {
        (this.prefix, this.deviceName, this.configPath) = (prefix, deviceName, configPath);
        _ = new ConCommand($"{prefix}_create", names => ConstructingProfile = CreateProfile(names));
        _ = new ConCommand($"{prefix}_save", SaveProfile);
    }

    /// <summary>The one between "create" and "save". Without it all other lines do nothing.</summary>
    protected InputProfile? ConstructingProfile { get; private set; }

    /// <summary>Linux and macOS count as Windows: all three know the same devices.</summary>
    static FallbackPlatform CurrentPlatform =>
        OperatingSystem.IsAndroid() ? FallbackPlatform.Android : OperatingSystem.IsIOS() ? FallbackPlatform.iOS : FallbackPlatform.Windows;

    /// <summary>Runs the configs, once all commands are there.</summary>
    public void LoadProfiles()
    {
        foreach (var config in ResourcesManager.LoadAll<TextAsset>($"Cfg/Input/{configPath}")) Console.ParseConfig(config);
    }

    public InputProfile? GetProfile(string name) => profilesByName.GetValueOrDefault(name);

    public InputProfile? GetFallbackProfile() => profilesByFallbackPlatform.GetValueOrDefault(CurrentPlatform);

    /// <summary>False if there is only the fallback, or nothing.</summary>
    public bool GetProfileSafe(string name, out InputProfile? profile)
    {
        profile = GetProfile(name);
        if (profile is not null) return true;
        profile = GetFallbackProfile();
        return false;
    }

    public static bool TryParseAxisSign(char sign, out int parsed)
    {
        parsed = sign switch { '+' => 1, '-' => -1, _ => 0 };
        return parsed != 0;
    }

    /// <summary>Registers it under all its names. A later profile takes the names of earlier ones over.</summary>
    public void AddProfile(InputProfile profile)
    {
        if (profile.Names.Length == 0)
        {
            Warn("Can't add input profile because it has no name.");
            return;
        }
        foreach (string name in profile.Names) profilesByName[name] = profile;
        foreach (var platform in profile.FallbackPlatforms)
        {
            if (profilesByFallbackPlatform.GetValueOrDefault(platform) is { } earlier)
                Warn($"Overwriting fallback profile \"{earlier.Name}\" for {platform} with \"{profile.Name}\".");
            profilesByFallbackPlatform[platform] = profile;
        }
    }

    protected virtual InputProfile CreateProfile(string[] names) => new() { Names = names };

    /// <summary>Adds a command that says more about the profile under construction.</summary>
    /// <param name="counts">How many arguments it takes.</param>
    protected void AddCommand(string name, string syntax, Range counts, Action<InputProfile, string[]> run)
    {
        ConCommand command = null!;
        command = new($"{prefix}_{name}", arguments =>
        {
            if (ConstructingProfile is null) return;
            if (arguments.Length >= counts.Start.Value && arguments.Length <= counts.End.Value) run(ConstructingProfile, arguments);
            else command.PrintSyntaxError();
        }, syntax, "");
    }

    /// <summary>Adds commands that set the filters of an axis.</summary>
    protected void AddAxisCommands(params string[] names)
    {
        foreach (string name in names)
            if (AxisFilter.All[name] is var filter)
                AddCommand(name, filter.Syntax, 2..2, (profile, arguments) => filter.Read(profile, arguments[0], arguments[1]));
    }

    /// <summary>The rest of a line that begins with a button: a button of the profile, or an axis and a sign.</summary>
    /// <param name="buttonWord">What messages call the button.</param>
    protected void MapButton(InputProfile profile, int fromButton, string[] arguments, string buttonWord)
    {
        string complaint = $"Failed to parse {deviceName} mapping: invalid";
        if (arguments.Length == 2)
        {
            if (ReadButton(arguments[1], $"{complaint} {buttonWord} \"{arguments[1]}\".") is { } button)
                profile.AddMapping(new ButtonMapping { FromButton = fromButton, ToButton = button });
        }
        else if (ReadNumber(arguments[1], InputManager.MaxAnalogAxisCount, $"{complaint} parameter \"{arguments[1]}\".") is { } axis
            && ReadSign(arguments[2], $"{complaint} sign parameter \"{arguments[2]}\".") is { } sign)
            profile.AddMapping(new ButtonMapping { FromButton = fromButton, ToAnalogAxis = axis, ToAnalogAxisSign = sign });
    }

    /// <summary>A button of the profile.</summary>
    protected virtual int? ReadButton(string word, string complaint) => ReadNumber(word, InputManager.MaxButtonCount, complaint);

    internal static void Warn(string message) => HcDebug.LogWarning(InputManager.LogCategory, message);

    /// <summary>The number of a button or an axis, or a complaint.</summary>
    internal static int? ReadNumber(string word, int count, string complaint)
    {
        if (int.TryParse(word, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) && (uint)number < count) return number;
        Warn(complaint);
        return null;
    }

    protected static int? ReadSign(string word, string complaint)
    {
        if (word is [var sign] && TryParseAxisSign(sign, out int parsed)) return parsed;
        Warn(complaint);
        return null;
    }

    void SaveProfile()
    {
        if (ConstructingProfile is null) Warn($"Can't save {deviceName} profile because no profile is being created.");
        else AddProfile(ConstructingProfile);
        ConstructingProfile = null;
    }
}
