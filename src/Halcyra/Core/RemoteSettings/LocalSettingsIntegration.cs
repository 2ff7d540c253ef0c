namespace Halcyra.Core;

/// <summary>Stands in for a service: it answers with the defaults, like a real one only after a while.</summary>
public sealed class LocalSettingsIntegration : RemoteSettingsIntegration
{
    /// <summary>Seconds until it answers; below 0 it never does.</summary>
    public float Delay;

    readonly Dictionary<string, string> values = [];
    bool hasAnswered;

    public override void LoadDefaults(RemoteSettingsDefaults defaults)
    {
        foreach (var (key, value) in defaults.ToDictionary()) values[key] = value;
    }

    public override bool HasSetting(string key) => hasAnswered && values.ContainsKey(key);

    public override string GetString(string key) => values.GetValueOrDefault(key, "");

    protected override void OnStart()
    {
        if (Delay >= 0) StartRoutine(Answer());
    }

    IEnumerator<Wait> Answer()
    {
        yield return Wait.UnscaledSeconds(Delay);
        hasAnswered = true;
        FireSettingsDirty();
    }
}
