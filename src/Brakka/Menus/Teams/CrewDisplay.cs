using Brakka.Leagues;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>
/// The player's team in two lists, line-up and reserve. What he moves from one to the other counts in the team at once, and
/// whoever comes or goes there comes or goes here.
/// </summary>
[FindsParts]
public sealed class CrewDisplay : Component
{
    public DriverCollectionDisplay ActiveDriversDisplay = null!, InactiveDriversDisplay = null!;

    Team? team;
    bool isUpdating;

    /// <summary>The player has chosen one of them.</summary>
    public event Action<Driver>? OnDriverSelected;

    /// <summary>The team is another one now, in whatever way.</summary>
    public event Action? OnChanged;

    protected override void OnStart()
    {
        InactiveDriversDisplay.CanAcceptTransferringDrivers = true;
        InactiveDriversDisplay.SelectionController = ActiveDriversDisplay.SelectionController;
        ActiveDriversDisplay.OnPanelSelected += panel => OnDriverSelected.InvokeEach(panel.Item!);
        ActiveDriversDisplay.OnPanelAdded += panel => SetDriverActive(panel.Item, true);
        ActiveDriversDisplay.OnPanelRemoved += (_, driver, _) => SetDriverActive(driver, false);
        team = Career.Instance.Team;
        team.OnDriverAdded += OnTeamChanged;
        team.OnDriverRemoved += OnTeamChanged;
        team.OnDriverActivityChanged += OnActivityChanged;
        UpdateUi();
    }

    /// <summary>The player comes first in his line-up.</summary>
    public void UpdateUi()
    {
        isUpdating = true;
        ActiveDriversDisplay.SetItems(team!.ActiveDrivers.OrderByDescending(driver => driver == Career.Instance.PlayerDriver));
        InactiveDriversDisplay.SetItems(team!.InactiveDrivers);
        isUpdating = false;
        OnChanged.InvokeEach();
    }

    void SetDriverActive(Driver? driver, bool isActive)
    {
        if (isUpdating || driver is null) return;
        isUpdating = true;
        team!.SetDriverActive(driver, isActive);
        isUpdating = false;
        PlayerProfileManager.IsSavePending = true;
        OnChanged.InvokeEach();
    }

    void OnTeamChanged(Driver driver)
    {
        if (!isUpdating) UpdateUi();
    }

    void OnActivityChanged(Driver driver, bool isActive) => OnTeamChanged(driver);

    protected override void OnRemoved()
    {
        if (team is null) return;
        team.OnDriverAdded -= OnTeamChanged;
        team.OnDriverRemoved -= OnTeamChanged;
        team.OnDriverActivityChanged -= OnActivityChanged;
    }
}
