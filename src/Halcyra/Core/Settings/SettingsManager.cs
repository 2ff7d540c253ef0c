using System.Xml;

namespace Halcyra.Core;

/// <summary>Reads the text "Settings" once: names and values that a build brings along, such as keys of services.</summary>
public sealed class SettingsManager : Manager<SettingsManager>
{
    readonly SettingsContainer container = new();

    public static event Action? OnFinishedLoading;

    public static bool HasFinishedLoading { get; private set; }
    public static SettingsContainer Settings => Instance.container;

    protected override void AwakeManager()
    {
        if (HasFinishedLoading) return;
        var file = Assets.Find<TextAsset>("Settings");
        if (!file.Exists())
            HcDebug.LogWarning(RemoteSettingsManager.Lc, Verbosity.Detailed, "Can't load offline settings because no settings file could be found.");
        else if (!TryRead(file.Text)) LogError("Failed to load offline settings.");
        HasFinishedLoading = true;
        OnFinishedLoading?.Invoke();
    }

    /// <summary>The properties of the first group; one without a name or a value doesn't count.</summary>
    bool TryRead(string text)
    {
        try
        {
            var root = XmlText.Parse(text);
            if (root.Name.LocalName != "settings") return false;
            if (root.Element("properties") is not { } properties)
            {
                LogError("Settings element \"properties\" could not be found.");
                return false;
            }
            foreach (var property in properties.Elements("prop"))
                if (property.Attribute("name") is { } name && property.Attribute("value") is { } value)
                    container.AddSetting(name.Value, value.Value);
            return true;
        }
        catch (XmlException exception)
        {
            LogError($"Could not parse settings due to an unexpected \"{exception.Message}\".");
            return false;
        }
    }
}
