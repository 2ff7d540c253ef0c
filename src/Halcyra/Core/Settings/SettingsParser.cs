using System.Xml.Linq;

namespace Halcyra.Core;

/// <summary>Fills a container from XML: a root "settings", in it a "properties" with a "prop" for each name and value.</summary>
sealed class SettingsParser(SettingsContainer container)
{
    public static bool IsCompatible(XElement root) => root.Name.LocalName == "settings";

    /// <summary>False for another kind of file. One without a name or a value doesn't count.</summary>
    public bool TryParse(XElement root)
    {
        if (!IsCompatible(root)) return false;
        if (root.Element("properties") is not { } properties)
        {
            HcDebug.LogError("Settings element \"properties\" could not be found.");
            return false;
        }
        foreach (var property in properties.Elements("prop"))
            if (property.Attribute("name") is { } name && property.Attribute("value") is { } value)
                container.AddSetting(name.Value, value.Value);
        if (SettingsManager.IsLoggingEnabled)
            HcDebug.Log($"Loaded {container.GetSettings().Count} global setting(s) and {container.AdPlacements.Count} ad placement(s).");
        return true;
    }
}
