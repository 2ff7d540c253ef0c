namespace Halcyra.Commerce;

/// <summary>
/// The device's service for messages that come while the game doesn't run. A desktop has none, so nothing happens here; one
/// that has derives from it. Times are local ones.
/// </summary>
public class NotificationServiceStub
{
    public static NotificationServiceStub Instance { get; set; } = new();

    public virtual bool IsSupported => false;

    public virtual void Initialize(bool isDebugging) { }
    public virtual void ScheduleNotification(DateTime time, string title, string text, int id) { }
    public virtual void ScheduleNotificationRepeating(DateTime firstTime, int intervalSeconds, string title, string text, int id) { }

    /// <summary>Removes one that is shown.</summary>
    public virtual void HideNotification(int id) { }

    /// <summary>Removes one that is yet to come.</summary>
    public virtual void CancelNotification(int id) { }

    public virtual void HideAllNotifications() { }
    public virtual void CancelAllNotifications() { }
}
