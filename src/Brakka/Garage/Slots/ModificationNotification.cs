/*
 * Remembers which modifications are new for which car, and stores that with the profile. A
 * notification ties the id of a car slot to a modification; the database keeps them in a list,
 * raises an event for each change and reads and writes the list as binary data. NotificationModule
 * connects the database to the profile's nodes and puts another database in place on loading.
 */
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>Marks a modification as new for one of the player's cars.</summary>
public sealed class ModificationNotification(string carSlotId, Modification modification)
{
    public string CarSlotId => carSlotId;
    public Modification Modification => modification;

    /// <summary>
    /// Looked up by id on each call, so the result is null while no profile is loaded or when the
    /// player has no such car.
    /// </summary>
    public CarSlot? GetCarSlot() => GarageModule.Instance?.GetCarSlot(carSlotId);
}

/// <summary>All that is new for a player, in the order in which it came.</summary>
public sealed class ModificationNotificationDatabase() : HcInternalFile(FileName)
{
    public const string FileName = "MODIFICATIONS";
    const ushort SerializationVersion = 1;

    readonly List<ModificationNotification> notifications = [];

    public IReadOnlyList<ModificationNotification> Notifications => notifications;

    public event Action<ModificationNotification>? OnNotificationAdded;
    public event Action<ModificationNotification>? OnNotificationRemoved;

    public void AddNotification(ModificationNotification notification)
    {
        // The list changes before the event, so listeners already see the new state. Duplicates
        // aren't filtered out.
        notifications.Add(notification);
        OnNotificationAdded.InvokeEach(notification);
    }

    public bool RemoveNotification(ModificationNotification notification)
    {
        // Compares objects, not contents: an equal notification made anew isn't found, and then no
        // event is raised.
        if (!notifications.Remove(notification)) return false;
        OnNotificationRemoved.InvokeEach(notification);
        return true;
    }

    /// <summary>
    /// Removes one at a time instead of clearing the list, so that each removal raises its event.
    /// Starting from the front each time also stays valid when a listener changes the list.
    /// </summary>
    public void RemoveNotifications()
    {
        while (notifications.Count > 0) RemoveNotification(notifications[0]);
    }

    public int GetNotificationCount(CarSlot carSlot) => notifications.Count(notification => notification.CarSlotId == carSlot.Id);

    public override void WriteInternal(BinaryWriter writer)
    {
        // ReadInternal expects exactly this order: version, count, then two strings for each
        // notification.
        writer.Write(SerializationVersion);
        writer.Write(notifications.Count);
        foreach (var notification in notifications)
        {
            writer.Write(notification.CarSlotId);
            writer.Write(notification.Modification.Id);
        }
    }

    public override void ReadInternal(BinaryReader reader)
    {
        ushort version = reader.ReadUInt16();
        if (version > SerializationVersion)
        {
            Log.Warning("Can't deserialize modification notification database because its serialization version "
                + $"({version}) is higher than the supported serialization version ({SerializationVersion}).");
            return;
        }
        // A count of zero or less reads nothing. Entries go through AddNotification, so listeners
        // attached by then hear of each.
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            // Both strings are read before either is judged, so a discarded entry doesn't shift
            // the next one. Of three entries with one unknown modification, two remain.
            string carSlotId = reader.ReadString(), modificationId = reader.ReadString();
            if (carSlotId != "" && GarageManager.Instance.GetModificationTemplate(modificationId).OrNull() is { } modification)
                AddNotification(new(carSlotId, modification));
            else Log.Warning("Discarding invalid notification.");
        }
    }
}

/// <summary>
/// Owns the database for the profile. Since Load replaces the object, handlers attached to the
/// earlier one don't carry over.
/// </summary>
public sealed class NotificationModule(PlayerProfile profile) : ProfileModule(profile, "NOTIFICATIONS")
{
    public ModificationNotificationDatabase ModificationNotificationDatabase { get; private set; } = new();

    protected override void Save(Node moduleNode) => moduleNode.AddFile(ModificationNotificationDatabase);

    /// <summary>
    /// A missing node or file gives an empty database, never null.
    /// </summary>
    protected override void Load(Node moduleNode) =>
        ModificationNotificationDatabase = moduleNode.FindNode(ModificationNotificationDatabase.FileName)?.ReadFile<ModificationNotificationDatabase>() ?? new();
}
