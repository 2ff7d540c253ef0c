/*
 * Shows both sides of the next match and starts it. UpdateUi fills in the teams and the arena at
 * each focus, while changes to the crew redraw the player's side only. The start button checks the
 * line-up and then the car, and either asks whether to go where the lack can be mended or hands
 * the league to ChampionshipManager.
 */
using Brakka.Leagues;
using Brakka.Storage;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who drives in the next match, and against whom. From here it begins.</summary>
public sealed class MatchPreparationMenu : LeagueMenu
{
    public Image LevelImage = null!;
    public TeamDisplay LeftTeamDisplay = null!, RightTeamDisplay = null!;
    public CrewDisplay CrewDisplay = null!;
    public DriverListDisplay RightTeamDriversDisplay = null!;
    public HcButton StartMatchButton = null!;

    public DialogMessage InsufficientActiveDriversDialog = new("Not enough drivers",
        "You don't have enough drivers in your line-up to play the match. Would you like to check out the <color=orange>driver market</color>?");
    /// <summary>
    /// {0} takes the name of the car class when the question is asked.
    /// </summary>
    public DialogMessage WrongCarClassDialog = new("Wrong car type",
        "You must select a car from the <color=orange>{0}</color> category to play this match. Would you like to go to your garage?");

    protected override void OnCreate()
    {
        base.OnCreate();
        // The team remains the same object when its crew changes, so its display has to be told to
        // redraw.
        CrewDisplay.OnChanged += () => LeftTeamDisplay.UpdateUi();
        StartMatchButton.OnClick.Add(_ => OnStartMatchButtonClicked());
        // Done once, as the menu is created, and only with a loaded profile.
        if (PlayerProfileManager.IsProfileLoaded) Career.Instance.GetActiveChampionship<League>()?.UpdateNextMatchDrivers(ignoreCooldown: false);
    }

    protected override void UpdateUi(League league)
    {
        LeftTeamDisplay.Team = Career.Instance.Team;
        // The player's own team is shown even if no match is left; the rest then keeps what it
        // had.
        if (league.Record.NextMatch is not { } next) return;
        LevelImage.Sprite = next.Arena.OrNull()?.LoadingScreenImage;
        if (next.GetOpposingTeam(Career.Instance.Team) is not { } opponents) return;
        RightTeamDisplay.Team = opponents;
        RightTeamDriversDisplay.SetItems(opponents.ActiveDrivers);
    }

    void OnStartMatchButtonClicked()
    {
        if (League is null) return;
        // One question at a time, drivers before car, and the match starts only if neither is
        // asked. A league without a car class skips the second check; where there is one, having
        // no car selected counts as the wrong class, since null is not true.
        if (Career.Instance.Team.ActiveDrivers.Count < Team.MaxActiveDrivers)
            Ask(InsufficientActiveDriversDialog, () => MenuManager.ActivateMenu<TransferMarketMenu>());
        else if (League.Template.OrNull()?.CarClass.OrNull() is { } carClass && BrakkaPlayerProfile.Instance!.Garage.SelectedCar.OrNull()?.HasCarClass(carClass) != true)
            Ask(WrongCarClassDialog.FormatBody(carClass.Name), () => MenuManager.ActivateMenu<GarageMenu>());
        else ChampionshipManager.Instance.StartNextMatch(League);
    }

    /// <summary>
    /// A yes only opens the other menu, so the player has to press start again afterwards. A no
    /// changes nothing.
    /// </summary>
    static void Ask(DialogMessage question, Action onYes)
    {
        if (MessageBox.Show(question, MessageBox.MessageBoxOptions.YesNo).OrNull() is { } box) box.OnYesClicked += onYes;
    }
}
