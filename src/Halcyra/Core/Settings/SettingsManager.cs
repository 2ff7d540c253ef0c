/*
 * Reads the text asset "Settings" into a container through SafeXml and SettingsParser, then raises
 * OnFinishedLoading. The static flag means that the attempt is over, not that it succeeded: a
 * missing or unreadable file sets it too.
 */
using System.Xml;

namespace Halcyra.Core;

/// <summary>Reads the text "Settings" once: names and values that a build brings along, such as keys of services.</summary>
public sealed class SettingsManager : Manager<SettingsManager>
{
    /// <summary>Log what was read.</summary>
    public bool EnableLogging;

    readonly SettingsContainer container = new();

    public static event Action? OnFinishedLoading;

    public static bool HasFinishedLoading { get; private set; }
    public static SettingsContainer Settings => Instance.container;
    public static bool IsLoggingEnabled => Instance.EnableLogging;

    protected override void AwakeManager()
    {
        if (HasFinishedLoading) return;
        var file = Assets.Find<TextAsset>("Settings");
        if (!file.Exists())
            HcDebug.LogWarning(RemoteSettingsManager.Lc, Verbosity.Detailed, "Can't load offline settings because no settings file could be found.");
        else if (!TryRead(file.Text)) HcDebug.LogError("Failed to load offline settings.");
        // Set before the event, so that a listener that looks at the flag finds it true. Whoever
        // subscribes later gets no call and has to check the flag.
        HasFinishedLoading = true;
        OnFinishedLoading?.Invoke();
    }

    bool TryRead(string text)
    {
        if (EnableLogging) HcDebug.Log($"Online settings: {text}");
        // An XmlException becomes false, as a wrong root does, so that AwakeManager still reaches
        // the flag and the event.
        try { return new SettingsParser(container).TryParse(SafeXml.Parse(text)); }
        catch (XmlException exception)
        {
            HcDebug.LogError($"Could not parse settings due to an unexpected \"{exception.Message}\".");
            return false;
        }
    }
}
