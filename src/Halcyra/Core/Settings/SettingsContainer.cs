namespace Halcyra.Core;

public delegate void SettingChangedHandler(string oldValue, string newValue);

/// <summary>Settings by name, all of them text, with listeners for each.</summary>
public sealed class SettingsContainer
{
    readonly Dictionary<string, string> settings = [];
    readonly Dictionary<string, List<SettingChangedHandler>> subscriptions = [];

    /// <summary>Where ads may appear. Settings files don't fill it.</summary>
    public List<DataAsset> AdPlacements { get; } = [];

    public void AddAdPlacement(DataAsset placement) => AdPlacements.Add(placement);

    public IReadOnlyDictionary<string, string> GetSettings() => settings;

    /// <summary>Tells the listeners even if the value is the old one.</summary>
    public void AddSetting(string id, string value)
    {
        string old = GetSetting(id);
        settings[id] = value;
        var listeners = GetSubscription(id);
        for (int i = 0; i < listeners.Count; i++) listeners[i](old, value);
    }

    public void RemoveSetting(string id) => settings.Remove(id);

    public string GetSetting(string id, string fallback = "") => settings.GetValueOrDefault(id, fallback);

    public bool TryGetSetting(string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out string? value) =>
        settings.TryGetValue(id, out value);

    /// <summary>Calls back at once, with the present value as old and new one, and at every change.</summary>
    public void Subscribe(string id, SettingChangedHandler callback)
    {
        GetSubscription(id).Add(callback);
        callback(GetSetting(id), GetSetting(id));
    }

    /// <summary>The listeners of a setting, which may not exist yet.</summary>
    public List<SettingChangedHandler> GetSubscription(string id) =>
        subscriptions.TryGetValue(id, out var listeners) ? listeners : subscriptions[id] = [];
}
