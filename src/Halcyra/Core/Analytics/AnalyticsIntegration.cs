namespace Halcyra.Core;

/// <summary>A service that counts events. What comes before it is ready waits, and is sent in order.</summary>
public abstract class AnalyticsIntegration : Component
{
    readonly Queue<AnalyticsEvent> pendingEvents = [];

    public abstract bool IsPlatformSupported();

    protected abstract bool IsReady();

    /// <summary>Hands one event to the service.</summary>
    protected abstract void TrackEventInternal(AnalyticsEvent tracked);

    internal void TrackEvent(AnalyticsEvent tracked)
    {
        pendingEvents.Enqueue(tracked);
        FlushPendingEvents();
    }

    /// <summary>To be called by a service that has become ready. An event that fails isn't sent again.</summary>
    protected void FlushPendingEvents()
    {
        while (IsReady() && pendingEvents.TryDequeue(out var next))
            try { TrackEventInternal(next); }
            catch (Exception exception)
            {
                HcDebug.LogError(AnalyticsManager.Lc, $"Encountered an unexpected {exception.GetType().Name} whilst tracking event "
                    + $"\"{next.Name}\" on analytics integration \"{Name}\": {exception}");
            }
    }
}
