using System.Globalization;

namespace Halcyra.Core;

public enum SettingValueType { Boolean, Integer, Float, String }

/// <summary>A remote setting as it is before the service says otherwise. On and off are written 1 and 0.</summary>
public sealed class SettingEntry
{
    public string Key = "";
    public string Value = "";
    public SettingValueType Type;

    internal bool IsValid => Type switch
    {
        SettingValueType.Boolean => Value is "0" or "1",
        SettingValueType.Integer => int.TryParse(Value, CultureInfo.InvariantCulture, out _),
        SettingValueType.Float => float.TryParse(Value, NumberStyles.Float, CultureInfo.InvariantCulture, out _),
        _ => true,
    };
}

/// <summary>Defaults of remote settings: a file in the folder "Settings".</summary>
public sealed class RemoteSettingsDefaults : DataAsset
{
    /// <summary>A note for services that keep several sets; the game doesn't ask.</summary>
    public string Namespace = "";

    public List<SettingEntry> Settings = [];

    /// <summary>Those that are what they say they are, by key.</summary>
    public Dictionary<string, string> ToDictionary()
    {
        var values = new Dictionary<string, string>();
        foreach (var setting in Settings)
            if (setting.IsValid) values[setting.Key] = setting.Value;
            else HcDebug.LogWarning(RemoteSettingsManager.Lc, $"Unable to parse remote config setting \"{setting.Key}\": value {setting.Value} is not castable to {setting.Type}.");
        return values;
    }
}
