using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>What is new is counted at each modification and each group, so that every button of the garage can tell.</summary>
public partial class GarageManager
{
    static readonly ConCommand clearNotifications = new("garage_notifications_clear", () => Instance.RemoveNotifications(), "Clears all notifications.");

    ModificationNotificationDatabase? notifications;

    public static event Action<ModificationNotification>? OnModificationNotificationAdded;
    public static event Action<ModificationNotification>? OnModificationNotificationRemoved;

    /// <summary>
    /// Marks a modification as new for a car of the player. What arrived while the game was off comes right when the profile
    /// is loaded, maybe before this manager follows its marks: then it finds the mark there.
    /// </summary>
    public void CreateNotification(CarSlot carSlot, Modification modification)
    {
        if (GetModificationTemplate(modification.Id).OrNull() is { } template)
            GarageModule.Instance?.Notifications.ModificationNotificationDatabase.AddNotification(new(carSlot.Id, template));
    }

    public void RemoveNotification(ModificationNotification notification) => notifications?.RemoveNotification(notification);
    public void RemoveNotifications() => notifications?.RemoveNotifications();

    /// <summary>Follows the marks of the profile that was loaded last, and forgets those of the one before.</summary>
    void OnProfileLoaded(PlayerProfile profile)
    {
        if (notifications is { } former)
        {
            former.OnNotificationAdded -= OnModificationNotificationAddedInternal;
            former.OnNotificationRemoved -= OnModificationNotificationRemovedInternal;
            foreach (var notification in former.Notifications) OnModificationNotificationRemovedInternal(notification);
        }
        notifications = profile.GetModule<GarageModule>()!.Notifications.ModificationNotificationDatabase;
        notifications.OnNotificationAdded += OnModificationNotificationAddedInternal;
        notifications.OnNotificationRemoved += OnModificationNotificationRemovedInternal;
        foreach (var notification in notifications.Notifications.ToArray()) OnModificationNotificationAddedInternal(notification);
        RestoreModifications(profile.GetModule<GarageModule>()!);
    }

    /// <summary>Damage cost some cars modifications: those that are marked as new are known to belong there.</summary>
    void RestoreModifications(GarageModule garage)
    {
        if (!garage.CarSlots.CarSlots.Any(slot => slot.HadCorruptedModifications)) return;
        foreach (var notification in notifications!.Notifications.Reverse().ToArray())
            if (garage.GetCarSlot(notification.CarSlotId) is not { } carSlot)
                LogWarning($"Could not fix the modification corruption for car slot {notification.CarSlotId} because the car slot could not be found.");
            else if (carSlot.AddModification(notification.Modification, isActive: false, createNotification: false, skipActivation: true).Exists())
                LogWarning($"Added missing modification \"{notification.Modification.Id}\" to car slot \"{carSlot.Id}\".");
    }

    protected virtual void OnModificationNotificationAddedInternal(ModificationNotification notification)
    {
        notification.Modification.AddNotification(notification);
        if (notification.Modification.ModificationGroup.Exists()) notification.Modification.ModificationGroup.AddNotification(notification);
        else LogWarning($"Modification notification for modification \"{notification.Modification.Id}\" added but the notification has no mod group!");
        OnModificationNotificationAdded.InvokeEach(notification);
    }

    protected virtual void OnModificationNotificationRemovedInternal(ModificationNotification notification)
    {
        notification.Modification.RemoveNotification(notification);
        notification.Modification.ModificationGroup.OrNull()?.RemoveNotification(notification);
        OnModificationNotificationRemoved.InvokeEach(notification);
    }
}
