/*
 * Schedules two kinds of device notifications: a repeating daily reminder, and one for each part
 * still on its way to a car. ShopManager's paywall events drive the second kind; part and car are
 * found from the receipt and give the id, so no list of scheduled ones is kept here. The
 * scheduling methods don't look at the player's choice, so that is up to whoever calls them.
 */
using Brakka.Garage;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Economy;

namespace Brakka.Commerce;

/// <summary>Reminds the player of new dailies, and of parts that have been delivered, unless he doesn't want that.</summary>
[InitialisedAtStart]
public sealed class BrakkaNotificationManager : NotificationManager
{
    const string NotificationsEnabledKey = "NOTIFICATIONS_ENABLED";
    const int DailyReminderId = 1, SecondsOfDay = 86400, IdsOfCar = 100_000;

    static readonly TimeSpan day = TimeSpan.FromDays(1), marginOfDelivery = TimeSpan.FromSeconds(2);

    static readonly ConCommand testDaily = new("ntfy_test_daily",
        () => Instance.ScheduleDailyReminderNotification(DateTimeTools.Now.AddSeconds(15)), flags: ConFlags.Development);

    public static new BrakkaNotificationManager Instance => (BrakkaNotificationManager)NotificationManager.Instance;

    public event Action<bool>? OnAreNotificationsEnabledChanged;

    /// <summary>The player's choice, kept in his profile. Whoever changes it sees to the saving.</summary>
    public bool AreNotificationsEnabled
    {
        // Without a profile, or with nothing stored in it, the answer is yes.
        get => BrakkaPlayerProfile.Instance?.Properties.GetBool(NotificationsEnabledKey, true) ?? true;
        set
        {
            if (value == AreNotificationsEnabled) return;
            BrakkaPlayerProfile.Instance?.Properties.SetBool(NotificationsEnabledKey, value);
            if (value) RestoreNotifications();
            else CancelNotifications();
            OnAreNotificationsEnabledChanged.InvokeEach(AreNotificationsEnabled);
        }
    }

    protected override void StartManager()
    {
        if (!IsPlatformSupported) return;
        ShopManager.Instance.OnPaywallAdded += OnPaywallAdded;
        ShopManager.Instance.OnPaywallRemoved += OnPaywallRemoved;
        // With the choice off, this clears what an earlier run may have left scheduled, and the
        // next call does nothing. With it on, that call moves the reminder to a day from this
        // start.
        if (!AreNotificationsEnabled) NotificationService.CancelAllNotifications();
        UpdateDailyReminderNotification();
    }

    /// <summary>A day from now: who plays needs no reminder.</summary>
    public void UpdateDailyReminderNotification()
    {
        if (AreNotificationsEnabled) ScheduleDailyReminderNotification(DateTimeTools.Now + day);
    }

    public void RestoreNotifications()
    {
        Debug("Restoring notifications...");
        foreach (var receipt in ShopManager.Instance.GetReceipts()) SchedulePaywallNotification(receipt);
        ScheduleDailyReminderNotification(DateTimeTools.Now + day);
    }

    void ScheduleDailyReminderNotification(DateTime time)
    {
        if (!IsPlatformSupported) return;
        // All daily reminders share one id, so the earlier one goes before the new one is set.
        // That one comes at the given time and then every 86400 seconds.
        Remove(DailyReminderId);
        NotificationService.ScheduleNotificationRepeating(time, SecondsOfDay, "New daily reward!",
            "There's a new daily reward waiting for you! Complete the new daily objectives for some quick cash and XP.", DailyReminderId);
        Debug($"Scheduled new daily reminder on {time}.");
    }

    public void SchedulePaywallNotification(Receipt receipt)
    {
        // A null from FindPart doesn't match the pattern and ends the method, so part and car are
        // both set below.
        if (receipt.HasCompletedPaywall || FindPart(receipt) is not var (part, car)) return;
        var time = receipt.CompletionDateTime + marginOfDelivery;
        NotificationService.ScheduleNotification(time, "Part delivered to your garage!",
            $"The {part.Category!.NameSingular.ToLowerInvariant()} for your {car.Name} has been delivered. Check it out now!", IdOf(part, car));
        Debug($"Scheduled paywall notification for modification \"{part.Id}\" on {time}. Notification ID: {IdOf(part, car)}");
    }

    public void CancelPaywallNotification(Receipt receipt)
    {
        // Works the id out again from the receipt, so it must lead to the same part and car as
        // when it was scheduled.
        if (FindPart(receipt) is not var (part, car)) return;
        Debug($"Hiding notification with id {IdOf(part, car)}");
        Remove(IdOf(part, car));
    }

    void OnPaywallAdded(Receipt receipt)
    {
        if (AreNotificationsEnabled) SchedulePaywallNotification(receipt);
    }

    void OnPaywallRemoved(Receipt receipt)
    {
        if (AreNotificationsEnabled) CancelPaywallNotification(receipt);
    }

    /// <summary>None if it is no part for a car of the player, or the device has no such service.</summary>
    (Modification Part, BrakkaCar Car)? FindPart(Receipt receipt) =>
        IsPlatformSupported && receipt is ModificationReceipt { Product: Modification part } delivery && delivery.GetCarSlot()?.Car.OrNull() is { } car ? (part, car) : null;

    /// <summary>
    /// Packs both numbers into one: part 42 on car 3 gives 42 + 100000 * 3 = 300042. Pairs stay
    /// distinct only while part numbers are below 100000.
    /// </summary>
    static int IdOf(Modification part, BrakkaCar car) => part.NumId + IdsOfCar * car.NumId;

    void Remove(int id)
    {
        NotificationService.HideNotification(id);
        NotificationService.CancelNotification(id);
    }
}
