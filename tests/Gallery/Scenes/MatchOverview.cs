using Brakka.Menus;
using Brakka.Progression;
using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>What a match has brought, on one page: over the podium of one that was played, and with the scores instead.</summary>
sealed class MatchOverview : MatchScene
{
    public override int Pictures => 2;
    public override float Seconds => 12;

    public override void Turn(int picture)
    {
        if (picture == 0 || MatchOverviewMenu.Instance is not MatchOverviewMenu menu) menu = PlayAndOpen();
        if (picture == 1) menu.ArrowLeft.Press();
    }

    static MatchOverviewMenu PlayAndOpen()
    {
        Play("Deathmatch", "ParkingLot1-Day", () =>
        {
            Drive(20);
            Round.EndRound();
            Pass(12); // By now the podium stands.
        });
        RetentionManager.Instance.SetActiveDailies([RetentionManager.Instance.GetDaily("NO_HARD_FEELINGS")!, RetentionManager.Instance.GetDaily("GRAND_TOUR")!]);
        MenuManager.DeactivateMenus();
        var menu = MenuManager.ActivateMenu<MatchOverviewMenu>()!;
        menu.ShowSample(); // More than one match brings: two levels, challenges and a daily.
        return menu;
    }
}
