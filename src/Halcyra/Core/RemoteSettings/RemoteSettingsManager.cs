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

    /// <summary>One for each type of value; none without a service.</summary>
    ISettingsBinder[] binders = [];

    /// <summary>Switched off, nobody can bind anything any more.</summary>
    public bool AreRemoteSettingsEnabled { get; set; }

    public bool HasSetting(string key) => AreRemoteSettingsEnabled && integration.Exists() && integration.HasSetting(key);

    public void BindBool(string key, Action<bool> callback) => BinderOf<bool>()?.Bind(key, callback);
    public void BindInt(string key, Action<int> callback) => BinderOf<int>()?.Bind(key, callback);
    public void BindLong(string key, Action<long> callback) => BinderOf<long>()?.Bind(key, callback);
    public void BindFloat(string key, Action<float> callback) => BinderOf<float>()?.Bind(key, callback);
    public void BindDouble(string key, Action<double> callback) => BinderOf<double>()?.Bind(key, callback);
    public void BindString(string key, Action<string> callback) => BinderOf<string>()?.Bind(key, callback);

    public void UnbindBool(string key, Action<bool> callback) => BinderOf<bool>()?.Unbind(key, callback);
    public void UnbindInt(string key, Action<int> callback) => BinderOf<int>()?.Unbind(key, callback);
    public void UnbindLong(string key, Action<long> callback) => BinderOf<long>()?.Unbind(key, callback);
    public void UnbindFloat(string key, Action<float> callback) => BinderOf<float>()?.Unbind(key, callback);
    public void UnbindDouble(string key, Action<double> callback) => BinderOf<double>()?.Unbind(key, callback);
    public void UnbindString(string key, Action<string> callback) => BinderOf<string>()?.Unbind(key, callback);

    protected override void AwakeManager()
    {
        if (!IntegrationTemplate.Exists()) return;
        var made = SceneObject.Instantiate(IntegrationTemplate, Transform);
        integration = made;
        binders =
        [
            new SettingBinder<bool>(made, made.GetBool),
            new SettingBinder<int>(made, made.GetInt),
            new SettingBinder<long>(made, made.GetLong),
            new SettingBinder<float>(made, made.GetFloat),
            new SettingBinder<double>(made, made.GetDouble),
            new SettingBinder<string>(made, made.GetString),
        ];
        made.OnSettingsDirty += () => Array.ForEach(binders, binder => binder.PushValues());
        AreRemoteSettingsEnabled = true;
        LoadDefaultSettings();
    }

    /// <summary>The game's come last, and so take the place of the framework's.</summary>
    protected virtual void LoadDefaultSettings() =>
        integration.OrNull()?.LoadDefaults(Enumerable.Reverse(ResourcesManager.LoadAll<RemoteSettingsDefaults>(DefaultSettingsPath)));

    SettingBinder<T>? BinderOf<T>() => AreRemoteSettingsEnabled ? binders.OfType<SettingBinder<T>>().FirstOrDefault() : null;
}
