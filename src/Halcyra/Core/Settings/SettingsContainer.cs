namespace Halcyra.Core;

public delegate void SettingChangedHandler(string oldValue, string newValue);

/// <summary>Settings by name, all of them text, with listeners for each.</summary>
public sealed class SettingsContainer
{
    readonly Dictionary<string, string> settings = [];
    readonly Dictionary<string, List<SettingChangedHandler>> subscriptions = [];

    /// <summary>Tells the listeners even if the value is the old one.</summary>
    public void AddSetting(string id, string value)
    {
        string old = GetSetting(id);
        settings[id] = value;
        var listeners = ListenersOf(id);
        for (int i = 0; i < listeners.Count; i++) listeners[i](old, value);
    }

    public void RemoveSetting(string id) => settings.Remove(id);

    public string GetSetting(string id, string fallback = "") => settings.GetValueOrDefault(id, fallback);

    public bool TryGetSetting(string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out string? value) =>
        settings.TryGetValue(id, out value);

    /// <summary>Calls back at once, with the present value as old and new one, and at every change.</summary>
    public void Subscribe(string id, SettingChangedHandler callback)
    {
        ListenersOf(id).Add(callback);
        callback(GetSetting(id), GetSetting(id));
    }

    List<SettingChangedHandler> ListenersOf(string id) =>
        subscriptions.TryGetValue(id, out var listeners) ? listeners : subscriptions[id] = [];
}
