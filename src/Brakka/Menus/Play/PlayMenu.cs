/*
 * Leads from one menu to the ways to play. Offline play opens the host menu in its LAN mode, while
 * online and friends play pass through PlayWithOthers, which puts a mandatory update first. The
 * league button reports its click to the label for new things and then opens the landing menu, and
 * OnGainedFocus refreshes that label and the season line whenever the menu comes to the front.
 */
using Brakka.Commerce;
using Brakka.Leagues;
using Brakka.Progression;
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Against whom: other teams, the computer, strangers or friends.</summary>
public sealed class PlayMenu : BrakkaMenu
{
    public HcButton PlayOfflineButton = null!, PlayOnlineButton = null!, PlayWithFriendsButton = null!, PlayLeagueButton = null!, PlayMinigamesButton = null!;
    public Label ChampionshipInfoText = null!;
    public SceneObject ChampionshipNewLabel = null!;

    /// <summary>
    /// Shared by OnGainedFocus and PlayLeague, so that both speak of the same label: the first only
    /// refreshes it, the second also reports the click.
    /// </summary>
    const string ChampionshipNewBubbleShownKey = "PLAYMENU_CHAMPIONSHIP_NEW_SHOWN";

    protected override void OnCreate()
    {
        base.OnCreate();
        PlayOfflineButton.OnClick.Add(_ => HostMenu.Open(HostMenu.HostMode.Lan));
        PlayOnlineButton.OnClick.Add(_ => PlayWithOthers<OnlineMatchMenu>());
        PlayWithFriendsButton.OnClick.Add(_ => PlayWithOthers<PlayWithFriendsMenu>());
        PlayMinigamesButton.OnClick.Add(_ => MenuManager.ActivateMenu<PlayMinigamesMenu>());
        PlayLeagueButton.OnClick.Add(_ => PlayLeague());
    }

    /// <summary>An ad comes here only if the remote settings want one.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        var placement = BrakkaAdManager.Instance.DefaultAdPlacements.Main;
        if (BrakkaManager.ShowPlayMenuAds && !TutorialManager.IsTutorialInProgress && placement.Exists()) AdManager.Instance.ShowAd(placement);
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        BrakkaUiUtility.UpdateNewLabel(ChampionshipNewLabel, ChampionshipNewBubbleShownKey, fireClicked: false);
        // WeekIndex counts from zero, so index 0 reads as "Week 1". Without a template the season
        // number is simply left blank.
        ChampionshipInfoText.Text = Career.Instance.GetActiveChampionship<League>() is { } league
            ? $"{Career.Instance.Team.Name}: Season {league.Template.OrNull()?.NumId} - Week {league.Record.WeekIndex + 1}" : "Enter to start a season!";
    }

    /// <summary>Who lacks an update that all others have couldn't join them.</summary>
    static void PlayWithOthers<T>() where T : Menu
    {
        // Both flags must be set: an update that is merely available doesn't keep the player from
        // going on.
        if (BrakkaManager.IsUpdateAvailable && BrakkaManager.IsUpdateMandatory) MenuManager.ActivateMenu<UpdateNotificationMenuSmall>();
        else MenuManager.ActivateMenu<T>();
    }

    void PlayLeague()
    {
        BrakkaUiUtility.UpdateNewLabel(ChampionshipNewLabel, ChampionshipNewBubbleShownKey, fireClicked: true);
        MenuManager.ActivateMenu<LeagueLandingMenu>();
    }
}
