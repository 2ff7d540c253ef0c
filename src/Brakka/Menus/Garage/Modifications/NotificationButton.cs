/*
 * Keeps a bubble on a button with the number of new modifications for the selected car, in one
 * group or in the whole database. It listens to the garage's static events for added and removed
 * notifications. Each of these, like a new group or an activation, leads to UpdateUi, which counts
 * afresh. Nothing is drawn before OnStart has set hasInitialized.
 */
using System.Globalization;
using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Counts what is new behind it, for the car that the player drives.</summary>
[FindsParts]
public class NotificationButton : HcButton
{
    public SceneObject? NotificationBubble;
    public Label? NotificationBubbleText;

    ModificationGroup? modificationGroup;
    bool hasInitialized;

    /// <summary>Without one it counts for the whole garage.</summary>
    public ModificationGroup? ModificationGroup { get => modificationGroup; set => SetModificationGroup(value); }

    public void SetModificationGroup(ModificationGroup? group)
    {
        modificationGroup = group;
        UpdateUi();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        GarageManager.OnModificationNotificationAdded += OnNotificationChanged;
        GarageManager.OnModificationNotificationRemoved += OnNotificationChanged;
    }

    protected override void OnRemoved()
    {
        GarageManager.OnModificationNotificationAdded -= OnNotificationChanged;
        GarageManager.OnModificationNotificationRemoved -= OnNotificationChanged;
    }

    protected override void OnStart()
    {
        hasInitialized = true;
        UpdateUi();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        UpdateUi();
    }

    void OnNotificationChanged(ModificationNotification notification) => UpdateUi();

    public virtual void UpdateUi()
    {
        // A group may be set before the start: it is kept, and OnStart draws it.
        if (!hasInitialized || !NotificationBubble.Exists()) return;
        int count = GetNotificationCount();
        NotificationBubble.IsActive = count > 0;
        if (count > 0 && NotificationBubbleText.Exists()) NotificationBubbleText.Text = count.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Zero without a garage or a selected car. The database is asked only when there is no group:
    /// a group that counts 0 gives 0, which ?? does not pass over.
    /// </summary>
    protected virtual int GetNotificationCount() => GarageModule.Instance is not { SelectedCarSlot: { } slot } garage ? 0
        : modificationGroup.OrNull()?.GetNotificationCount(slot) ?? garage.Notifications.ModificationNotificationDatabase.GetNotificationCount(slot);
}
