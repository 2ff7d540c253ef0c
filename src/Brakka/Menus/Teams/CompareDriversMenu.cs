using Brakka.Leagues;

namespace Brakka.Menus;

/// <summary>The line-up beside the driver whom the market shows.</summary>
public sealed class CompareDriversMenu : BrakkaMenu
{
    public DriverListDisplay DriverDisplay = null!;

    protected override void OnStart()
    {
        base.OnStart();
        DriverDisplay.SetItems(Career.Instance.Team.GetActiveDrivers(excludePlayerDriver: true));
    }
}
