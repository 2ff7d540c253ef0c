namespace Halcyra.Core;

/// <summary>
/// Stands in for a service: it answers like a real one only after a while, with the defaults, and with what the file
/// "Remote.xml" beside the saves says instead.
/// </summary>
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

    public override void LoadDefaults(IEnumerable<RemoteSettingsDefaults> all)
    {
        base.LoadDefaults(all);
        if (Assets.Read<RemoteSettingsDefaults>($"{App.ServicesFolder}/Remote.xml").OrNull() is { } own) LoadDefaults(own);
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
