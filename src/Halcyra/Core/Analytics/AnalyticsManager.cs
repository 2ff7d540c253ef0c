/*
 * Passes each event to the integrations in the order they were added. They come from the templates
 * when the manager awakes, or from AddIntegration later. Each one queues events until it is ready,
 * so a slow starter doesn't hold up the others.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Core;

/// <summary>Tells every service that counts events what players do. No caller waits for them, or hears of their troubles.</summary>
[InitialisedAtStart]
public sealed class AnalyticsManager : Manager<AnalyticsManager>
{
    internal static readonly LogCategory Lc = new("analytics", "Analytics");

    /// <summary>For tools that edit assets; the game doesn't ask.</summary>
    static readonly BoolConVar ignoreInEditor = new("analytics_editor_ignore", true, "Switches event tracking in the editor off. Its events can skew the data reports.", ConFlags.Development);

    public AnalyticsIntegration[] IntegrationTemplates = [];

    readonly List<AnalyticsIntegration> integrations = [];

    public static void TrackEvent(string name, params EventParameter[] parameters)
    {
        var tracked = new AnalyticsEvent(name, parameters);
        HcDebug.Log(Lc, Verbosity.Detailed, $"Tracking event: {tracked}");
        // Without a manager the event is logged but dropped, not kept for later.
        if (!Instance.Exists()) return;
        foreach (var integration in Instance.integrations) integration.TrackEvent(tracked);
    }

    protected override void AwakeManager()
    {
        // The template itself is asked, so nothing is instantiated for an unsupported platform.
        foreach (var template in IntegrationTemplates)
            if (template.IsPlatformSupported()) AddIntegration(SceneObject.Instantiate(template, Transform));
    }

    public void AddIntegration(AnalyticsIntegration integration) => integrations.Add(integration);

    /// <summary>
    /// The first match wins, which matters if T is a base class of several.
    /// </summary>
    public bool TryGetIntegration<T>([NotNullWhen(true)] out T? integration) where T : AnalyticsIntegration =>
        (integration = integrations.OfType<T>().FirstOrDefault()).Exists();
}
