using Brakka.Leagues;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>The line-up or the reserve of a team: the player moves drivers between them.</summary>
public sealed class DriverCollectionDisplay : DragAndDropDisplay<Driver, DriverPanel, DriverPanelSlot, DriverCollectionDisplay>
{
    /// <summary>Where the number of slots comes from; none for that of the file.</summary>
    public enum DriverSlotCapacityMode { None, MatchCollection, MaxTeamSize, MaxActiveDrivers }

    public DriverSlotCapacityMode CapacityMode;

    /// <summary>Whoever is still on his way has a place here.</summary>
    public bool CanAcceptTransferringDrivers;

    public override void SetItems(IEnumerable<Driver> items)
    {
        var drivers = items.ToList();
        SetSlotCount(CapacityMode switch
        {
            DriverSlotCapacityMode.MatchCollection => drivers.Count,
            DriverSlotCapacityMode.MaxTeamSize => ChampionshipManager.Instance.TeamAssetDatabase.MaxTeamSize,
            DriverSlotCapacityMode.MaxActiveDrivers => Team.MaxActiveDrivers,
            _ => Capacity,
        });
        base.SetItems(drivers);
    }

    void SetSlotCount(int count)
    {
        if (Slots.Count == count) return;
        Capacity = count;
        CreateSlots();
    }

    public override bool CanAcceptPanel(DriverPanel panel) =>
        base.CanAcceptPanel(panel) && (CanAcceptTransferringDrivers || panel.Item?.IsBeingTransferred != true);

    /// <summary>The player himself always drives.</summary>
    protected override void OnPanelAddedToSlotInternal(DriverPanel panel, DriverPanelSlot slot) => slot.IsLocked = panel.Item == Career.Instance.PlayerDriver;
}

public sealed class DriverPanel : DraggablePanel<Driver, DriverPanel, DriverPanelSlot, DriverCollectionDisplay>
{
    public DriverDisplay Card = null!;

    protected override void UpdateUi() => Card.Driver = Item;
}

public sealed class DriverPanelSlot : DraggablePanelSlot<Driver, DriverPanel, DriverPanelSlot, DriverCollectionDisplay>;
