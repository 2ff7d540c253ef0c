namespace Halcyra.Core;

/// <summary>
/// Hands out values that can be tuned without a new build. A callback is called as soon as the service knows its key,
/// and again whenever the values change; until then everybody goes on with their own defaults.
/// </summary>
public class RemoteSettingsManager : Manager<RemoteSettingsManager>
{
    const string DefaultSettingsPath = "Settings";

    internal static readonly LogCategory Lc = new("remote_settings", "Remote Settings");

    /// <summary>The service; without one there are no remote settings.</summary>
    public RemoteSettingsIntegration? IntegrationTemplate;

    RemoteSettingsIntegration? integration;
    SettingBinder<bool>? bools;
    SettingBinder<int>? ints;
    SettingBinder<long>? longs;
    SettingBinder<float>? floats;
    SettingBinder<double>? doubles;
    SettingBinder<string>? strings;

    /// <summary>Switched off, nobody can bind anything any more.</summary>
    public bool AreRemoteSettingsEnabled { get; set; }

    public bool HasSetting(string key) => AreRemoteSettingsEnabled && integration.Exists() && integration.HasSetting(key);

    public void BindBool(string key, Action<bool> callback) => BindSetting(key, bools, callback);
    public void BindInt(string key, Action<int> callback) => BindSetting(key, ints, callback);
    public void BindLong(string key, Action<long> callback) => BindSetting(key, longs, callback);
    public void BindFloat(string key, Action<float> callback) => BindSetting(key, floats, callback);
    public void BindDouble(string key, Action<double> callback) => BindSetting(key, doubles, callback);
    public void BindString(string key, Action<string> callback) => BindSetting(key, strings, callback);

    public void UnbindBool(string key, Action<bool> callback) => UnbindSetting(key, bools, callback);
    public void UnbindInt(string key, Action<int> callback) => UnbindSetting(key, ints, callback);
    public void UnbindLong(string key, Action<long> callback) => UnbindSetting(key, longs, callback);
    public void UnbindFloat(string key, Action<float> callback) => UnbindSetting(key, floats, callback);
    public void UnbindDouble(string key, Action<double> callback) => UnbindSetting(key, doubles, callback);
    public void UnbindString(string key, Action<string> callback) => UnbindSetting(key, strings, callback);

    protected override void AwakeManager()
    {
        if (!IntegrationTemplate.Exists()) return;
        var made = SceneObject.Instantiate(IntegrationTemplate, Transform);
        integration = made;
        ISettingsBinder[] binders =
        [
            bools = new(made, made.GetBool),
            ints = new(made, made.GetInt),
            longs = new(made, made.GetLong),
            floats = new(made, made.GetFloat),
            doubles = new(made, made.GetDouble),
            strings = new(made, made.GetString),
        ];
        made.OnSettingsDirty += () => Array.ForEach(binders, binder => binder.PushValues());
        AreRemoteSettingsEnabled = true;
        LoadDefaultSettings();
    }

    protected virtual void LoadDefaultSettings() =>
        integration.OrNull()?.LoadDefaults(ResourcesManager.LoadAll<RemoteSettingsDefaults>(DefaultSettingsPath));

    void BindSetting<T>(string key, SettingBinder<T>? binder, Action<T> callback)
    {
        if (AreRemoteSettingsEnabled) binder?.Bind(key, callback);
    }

    void UnbindSetting<T>(string key, SettingBinder<T>? binder, Action<T> callback)
    {
        if (AreRemoteSettingsEnabled) binder?.Unbind(key, callback);
    }
}
