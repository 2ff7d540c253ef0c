/*
 * Shows the player's team and lets him rename it. CrewDisplay drives it: its OnChanged leads to
 * UpdateUi, which also gives the menu its first content, and its OnDriverSelected puts a driver on
 * the large card. Renaming ends in UpdateUi too.
 */
using Brakka.Leagues;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The player's team: its name, who drives, who waits, and a closer look at one of them.</summary>
[InitialisedAtStart]
public sealed class TeamMenu : BrakkaMenu
{
    static readonly ConCommand open = new("ch_team_menu", () => MenuManager.ActivateMenu<TeamMenu>(), "Shows the player's team menu.", ConFlags.Development);

    const int ShortestName = 3;

    public TeamDisplay TeamDisplay = null!;
    public CrewDisplay CrewDisplay = null!;
    public TeamDriverDisplay SelectedDriverDisplay = null!;
    public InputField TeamNameInputField = null!;
    public HcButton TransferMarketButton = null!;
    public Label ActiveDriversHeaderText = null!;

    static Team Team => Career.Instance.Team;

    protected override void OnCreate()
    {
        base.OnCreate();
        CrewDisplay.OnDriverSelected += driver => SelectedDriverDisplay.Driver = driver;
        CrewDisplay.OnChanged += UpdateUi;
        TeamNameInputField.OnEndEdit.Add(name => EditTeamName($"{name}"));
        TransferMarketButton.OnClick.Add(_ => MenuManager.ActivateMenu<TransferMarketMenu>());
    }

    /// <summary>Whoever was sold is no longer looked at.</summary>
    void UpdateUi()
    {
        TeamDisplay.Team = Team;
        TeamNameInputField.Text = $"{Team.Name}";
        ActiveDriversHeaderText.Text = $"Active - {Team.ActiveDrivers.Count}/{Team.MaxActiveDrivers}";
        // A driver still in the team stays on the card. Otherwise, or with an empty card, the
        // first active driver other than the player follows, and the player himself if there is
        // none.
        if (SelectedDriverDisplay.Driver?.Team == Team) return;
        var player = Career.Instance.PlayerDriver;
        SelectedDriverDisplay.Driver = Team.ActiveDrivers.FirstOrDefault(driver => driver != player) ?? player;
    }

    void EditTeamName(string name)
    {
        if (name.Length >= ShortestName && name != $"{Team.Name}")
        {
            Team.Name.SetCustomName(name);
            PlayerProfileManager.IsSavePending = true;
        }
        // Runs for a refused name as well: after "FC" the field goes back to the stored one.
        UpdateUi();
    }
}
