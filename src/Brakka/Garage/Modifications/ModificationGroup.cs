using Runtime.Ui;

namespace Brakka.Garage;

public enum NavigationMode
{
    /// <summary>What is in the group passes by in a row of boxes.</summary>
    Carousel,

    /// <summary>Its modifications lie in a drawer.</summary>
    Drawer,
}

/// <summary>What the garage shows beside a group.</summary>
[Flags]
public enum DisplayOptions { None, Freshness = 1, Fitted = 2, Stats = 4, Upgrade = 8 }

/// <summary>A place in the garage's menu, with modifications and further groups.</summary>
public class ModificationGroup : DataAsset
{
    public new string Id = "", Name = "";
    public Sprite? Icon;

    /// <summary>That of its modifications; a group of groups has none.</summary>
    public ModificationCategory? Category;

    public NavigationMode NavigationMode;
    public DisplayOptions DisplayOptions = DisplayOptions.Freshness | DisplayOptions.Fitted;
    public string Message = "";
    public Sprite? ModificationIconBackground, ModificationDrawerBackground;
    public bool ShowModificationName;

    /// <summary>Looks at the car in a way of its own, not in that of its category.</summary>
    public bool OverrideDefaultCamera;

    public List<Modification> Modifications = [];
    public List<ModificationGroup> ModificationGroups = [];

    [Setting] bool hide;
    [Setting] CameraSetup? cameraSetup;

    readonly List<ModificationNotification> notifications = [];

    public ModificationGroup? ParentGroup { get; private set; }
    public bool IsHidden => hide || Category.Exists() && Category.IsHidden;

    public CameraSetup? CameraSetup => OverrideDefaultCamera && cameraSetup.Exists() ? cameraSetup : Category.OrNull()?.CameraSetup;

    /// <summary>What is new here and in all groups below.</summary>
    public IReadOnlyList<ModificationNotification> Notifications => notifications;

    public virtual void Initialize()
    {
        foreach (var group in ModificationGroups) group.ParentGroup = this;
        ClearNotifications();
    }

    public bool HasDisplayOption(DisplayOptions options) => (DisplayOptions & options) == options;

    public void AddNotification(ModificationNotification notification)
    {
        for (var group = this; group.Exists(); group = group.ParentGroup) group.notifications.Add(notification);
    }

    public void RemoveNotification(ModificationNotification notification)
    {
        for (var group = this; group.Exists(); group = group.ParentGroup) group.notifications.Remove(notification);
    }

    public void ClearNotifications() => notifications.Clear();

    public int GetNotificationCount(CarSlot carSlot) => notifications.Count(notification => notification.GetCarSlot() == carSlot);
}
