/*
 * Ties the network's sessions to a remote setting and to the loaded scene. The setting's value
 * reaches Switch, which ends the old session, makes a new AdAdverty if it may, and has
 * UpdateActivation start it for the active scene. From then on each loaded scene goes through
 * UpdateActivation too, which ends the session or starts it and lights up the boards.
 */
namespace Halcyra.Commerce;

/// <summary>Lights up the boards of arenas. Remote settings can switch it off; there is nothing to show on request.</summary>
public sealed class AdvertyAdProvider : AdProvider
{
    [Setting] bool enableTestMode;

    /// <summary>Parts of the names of scenes without boards. A session begins anew behind each of them, and lights up the next arena.</summary>
    [Setting] string[] sceneNamesWithoutAdverty = [];

    readonly MainThreadQueue reports = new();
    AdAdverty? adverty;
    bool followsScenes;

    public bool IsTestModeEnabled { get; private set; }

    IBoardNetwork Network => Get<IBoardNetwork>()!;

    public override bool IsSdkAvailable() => Get<IBoardNetwork>() is not null;

    protected override void InitializeInternal()
    {
        IsTestModeEnabled = enableTestMode || HalcyraCore.IsDevelopmentBuild;
        if (IsTestModeEnabled) HcDebug.Log(Lc, Verbosity.Detailed, "Adverty test mode enabled.");
        Network.OnSessionActivationFailed += () => HcDebug.LogError(Lc, "Adverty session activation failed");
        // The network may report from any thread, so the handler only queues the event. The
        // scene's name is read when the queued action runs, not when the board was viewed.
        Network.OnUnitViewed += _ => reports.Enqueue(() =>
            AnalyticsManager.TrackEvent("sx_ad3d_impression", new EventParameter("ad_type", "inPlay3d"), new EventParameter("placement", Scenes.Active.Name)));
    }

    protected override void InitializeSdkInternal(Action<InitializationResult> callback) =>
        RemoteSettingsManager.Instance.BindString("advertyMode", mode => callback(Switch(mode == "on") ? InitializationResult.Successful : InitializationResult.Failed));

    protected override bool CanShowAdInternal(AdPlacement placement) => true;
    /// <summary>
    /// Stands for a running session, as no single ad is ever loaded.
    /// </summary>
    protected override bool IsAdCachedInternal(AdPlacement placement) => adverty is { AdvertyActivated: true };
    protected override void CacheAdInternal(AdPlacement placement) { }
    protected override void ShowAdInternal(AdShowCommand command) { }
    protected override void BlockComingSessionInternal(AdPlacement placement) { }
    protected override void UnblockComingSessionInternal(AdPlacement placement) { }

    protected override void OnRemoved()
    {
        // Scenes.Loaded is static and would go on calling a removed provider. Removing a handler
        // that was never added does nothing.
        Scenes.Loaded -= UpdateActivation;
        base.OnRemoved();
    }

    /// <summary>
    /// Can be called repeatedly: the old session ends before the setting is looked at. After "off",
    /// adverty stays null, so later scene loads pass without effect.
    /// </summary>
    bool Switch(bool isOn)
    {
        adverty?.Terminate();
        adverty = null;
        string key = SettingsManager.Settings.GetSetting("adverty_apikey");
        if (!isOn || key == "")
        {
            HcDebug.LogWarning(Lc, $"Unable to load ad \"Adverty\": {(isOn ? "could not find a suitable unit ID" : "Adverty is turned off from remote settings")}.");
            return false;
        }
        adverty = new(Network, key, IsTestModeEnabled);
        // The flag keeps it to one subscription, however often the setting is switched; a second
        // would handle each scene load twice.
        if (!followsScenes) Scenes.Loaded += UpdateActivation;
        followsScenes = true;
        UpdateActivation(Scenes.Active);
        // Asks about the key, not the session: in a scene without boards no session runs, yet the
        // provider is ready for the next arena.
        return Network.IsKeyValid(key);
    }

    void UpdateActivation(Scene scene)
    {
        // Matches part of a name, with case: "Menu" fits "MainMenu" but not "Submenu". Activate
        // calls back only if no session was running, so boards are lit just when one was tried
        // anew.
        if (Array.Exists(sceneNamesWithoutAdverty, scene.Name.Contains)) adverty?.Terminate();
        else adverty?.Activate(isValid =>
        {
            if (!isValid) HcDebug.LogWarning(Lc, "Unable to activate Adverty: Not valid API key.");
            else if (InPlayAdsController.Instance.OrNull() is { } boards) boards.SetActiveInPlayAds(true);
            else HcDebug.Log(Lc, Verbosity.Detailed, $"In Play ads controller not found in scene - {scene.Name}");
        });
    }
}
