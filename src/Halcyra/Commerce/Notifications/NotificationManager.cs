/*
 * Passes calls on to whatever service NotificationServiceStub.Instance holds when AwakeManager
 * runs; it is read only then, so a device's own service has to be in place before.
 */
namespace Halcyra.Commerce;

/// <summary>Reaches the player while the game doesn't run, where the device can do that.</summary>
public class NotificationManager : Manager<NotificationManager>
{
    public bool EnableDebugging;

    protected NotificationServiceStub NotificationService { get; private set; } = null!;

    public bool IsPlatformSupported => NotificationService.IsSupported;

    protected override void AwakeManager()
    {
        NotificationService = NotificationServiceStub.Instance;
        // A service without support isn't initialized, though CancelNotifications still reaches
        // it.
        if (IsPlatformSupported) NotificationService.Initialize(EnableDebugging);
    }

    public void CancelNotifications()
    {
        Debug("Cancelling notifications...");
        NotificationService.CancelAllNotifications();
    }

    protected void Debug(string message)
    {
        if (EnableDebugging) Log(message);
    }
}
