namespace Halcyra.Core;

/// <summary>
/// Hands out values that can be tuned without a new build. A callback is called as soon as the service knows its key,
/// and again whenever the values change; until then everybody goes on with their own defaults.
/// </summary>
public sealed class RemoteSettingsManager : Manager<RemoteSettingsManager>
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

    public bool AreRemoteSettingsEnabled => integration.Exists();

    public bool HasSetting(string key) => integration.Exists() && integration.HasSetting(key);

    public void BindBool(string key, Action<bool> callback) => bools?.Bind(key, callback);
    public void BindInt(string key, Action<int> callback) => ints?.Bind(key, callback);
    public void BindLong(string key, Action<long> callback) => longs?.Bind(key, callback);
    public void BindFloat(string key, Action<float> callback) => floats?.Bind(key, callback);
    public void BindDouble(string key, Action<double> callback) => doubles?.Bind(key, callback);
    public void BindString(string key, Action<string> callback) => strings?.Bind(key, callback);

    public void UnbindBool(string key, Action<bool> callback) => bools?.Unbind(key, callback);
    public void UnbindInt(string key, Action<int> callback) => ints?.Unbind(key, callback);
    public void UnbindLong(string key, Action<long> callback) => longs?.Unbind(key, callback);
    public void UnbindFloat(string key, Action<float> callback) => floats?.Unbind(key, callback);
    public void UnbindDouble(string key, Action<double> callback) => doubles?.Unbind(key, callback);
    public void UnbindString(string key, Action<string> callback) => strings?.Unbind(key, callback);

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
        foreach (var defaults in ResourcesManager.LoadAll<RemoteSettingsDefaults>(DefaultSettingsPath)) made.LoadDefaults(defaults);
    }
}
