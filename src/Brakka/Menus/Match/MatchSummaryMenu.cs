using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>What a match has brought.</summary>
public sealed class MatchSummaryMenu : Menu
{
    public HcButton ContinueButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        UseBackToClose = false;
        ContinueButton.OnClick.Add(_ => Continue());
    }

    /// <summary>Back goes on, once that is possible.</summary>
    protected override void OnBackPressed()
    {
        if (ContinueButton.Object.IsActiveInTree) Continue();
    }

    static void Continue()
    {
        if (MenuManager.ActivateMenu<GarageMenu>().OrNull() is { } garage) garage.IsPostMatchModeActive = true;
    }
}
