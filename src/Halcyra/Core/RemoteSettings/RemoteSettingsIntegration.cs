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

    public virtual void LoadDefaults(IEnumerable<RemoteSettingsDefaults> all)
    {
        foreach (var defaults in all) LoadDefaults(defaults);
    }

    public abstract bool HasSetting(string key);

    public abstract string GetString(string key);

    public virtual bool GetBool(string key) => GetString(key) is "1" or "true";

    /// <summary>A fraction is cut off, and what is no number counts as 0.</summary>
    public virtual int GetInt(string key) => (int)GetDouble(key);

    /// <summary>Exact, where a double would round a large number.</summary>
    public virtual long GetLong(string key) => long.TryParse(GetString(key), CultureInfo.InvariantCulture, out long value) ? value : (long)GetDouble(key);

    public virtual float GetFloat(string key) => (float)GetDouble(key);

    public virtual double GetDouble(string key) => double.TryParse(GetString(key), NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : 0;

    protected void FireSettingsDirty() => OnSettingsDirty?.Invoke();
}
