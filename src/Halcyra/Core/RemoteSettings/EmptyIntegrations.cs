namespace Halcyra.Core;

/// <summary>An integration that has no service behind it: everybody goes on with their own defaults.</summary>
public abstract class EmptySettingsIntegration : RemoteSettingsIntegration
{
    public override void LoadDefaults(RemoteSettingsDefaults defaults) { }

    public override bool HasSetting(string key) => false;

    public override string GetString(string key) => "";
}

public sealed class EngineRemoteConfigIntegration : EmptySettingsIntegration
{
    public bool UseDevelopmentEnvironment;
    public string EnvironmentId = "";
}

public sealed class EngineRemoteSettingsIntegration : EmptySettingsIntegration;

public sealed class QuarnkitRemoteConfigIntegration : EmptySettingsIntegration;
