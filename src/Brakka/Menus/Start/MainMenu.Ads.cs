/*
 * Hooks up the cross promotion and the button for more games. The promotion and the bowling button
 * take turns: while one shows, the other is hidden.
 */
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>The ways to the maker's other games. Without any they are hidden.</summary>
public sealed partial class MainMenu
{
    public HcButton MoreGamesButton = null!;
    public BrakkaCrossPromoDisplay CrossPromoDisplay = null!;

    void OpenDoorsToOtherGames()
    {
        CrossPromoDisplay.OnShowChanged += isShowing => BowlingButton.Object.IsActive = !isShowing;
        var placement = BrakkaAdManager.Instance.DefaultAdPlacements.MoreGames;
        // Without a placement the button is hidden, so its handler isn't reached with nothing to
        // show.
        MoreGamesButton.Object.IsActive = placement.Exists();
        MoreGamesButton.OnClick.Add(_ =>
        {
            AnalyticsManager.TrackEvent("misc.clicks.moregames");
            AdManager.Instance.ShowAd(new AdShowParameters(placement, AdRestrictionMask.None));
        });
    }
}
