using System.Globalization;

namespace Halcyra.Core;

/// <summary>
/// A service that knows settings which can change without a new build. It says when it has new ones; until then it
/// knows none.
/// </summary>
public abstract class RemoteSettingsIntegration : Component
{
    public event Action? OnSettingsDirty;

    public abstract void LoadDefaults(RemoteSettingsDefaults defaults);

    public abstract bool HasSetting(string key);

    public abstract string GetString(string key);

    public bool GetBool(string key) => GetString(key) is "1" or "true";

    /// <summary>0 for what is no number.</summary>
    public double GetDouble(string key) => double.TryParse(GetString(key), NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : 0;

    protected void FireSettingsDirty() => OnSettingsDirty?.Invoke();
}
