using Brakka.Leagues;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Drivers to look at, and to choose one of.</summary>
public sealed class DriverListDisplay : ObjectDisplay<Driver, DriverListPanel, DriverListDisplay>;

public sealed class DriverListPanel : ObjectDisplayPanel<Driver, DriverListPanel, DriverListDisplay>
{
    public DriverDisplay Card = null!;

    protected override void UpdateUi() => Card.Driver = Item;
}
