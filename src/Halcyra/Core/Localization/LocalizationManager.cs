namespace Halcyra.Core;

/// <summary>The texts of the language in use, by name.</summary>
public sealed class LocalizationManager : Manager<LocalizationManager>
{
    static readonly Dictionary<string, string> strings = [];

    [Setting] Language? defaultLanguage;

    /// <summary>Empty if the language has no such text.</summary>
    public static string GetString(string id) => strings.GetValueOrDefault(id, "");

    public static void LoadLocalization(Language language) => LoadLocalization(language.Code);

    /// <summary>Replaces all texts. False, and nothing changes, if there is no such language.</summary>
    public static bool LoadLocalization(string languageCode)
    {
        var table = ResourcesManager.Load<TextAsset>($"Languages/{languageCode}");
        if (!table.Exists()) return false;
        LoadXml(table);
        return true;
    }

    protected override void AwakeManager()
    {
        if (defaultLanguage.Exists()) LoadLocalization(defaultLanguage);
    }

    static void LoadXml(TextAsset table)
    {
        var root = SafeXml.Parse(table.Text);
        if (root.Name.LocalName != "strings")
        {
            HcDebug.LogWarning($"Could not find <strings> root in language XML \"{table.Name}\".");
            return;
        }
        strings.Clear();
        foreach (var entry in root.Elements("string"))
            if (entry.Attribute("id") is { } id) strings[id.Value] = entry.Value;
    }
}
