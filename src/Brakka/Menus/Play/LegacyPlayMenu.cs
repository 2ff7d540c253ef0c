/*
 * Shows either the main play panel or the one for friends, with mode deciding which. At the start
 * an ad may come first; its end and a timer both call Begin, and the first of them brings in the
 * main panel. The buttons for playing with others go through PlayWithOthers, which puts a
 * mandatory update first, while offline play opens directly.
 */
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>The play menu of early games, on one screen: its panels slide.</summary>
public sealed class LegacyPlayMenu : BrakkaMenu
{
    public enum DisplayMode { None, Play, FriendPlay }

    /// <summary>Seconds after which the menu comes, even if the ad before it doesn't end.</summary>
    const float AdPatience = 2;

    public HcButton OnlineButton = null!, FriendButton = null!, HostFriendMatchButton = null!, JoinFriendMatchButton = null!, OfflineButton = null!;
    public SlidePanel PlaySlidePanel = null!, FriendPlaySlidePanel = null!;

    /// <summary>
    /// None until the first panel is shown; Begin relies on this to act once.
    /// </summary>
    DisplayMode mode;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Before OnStart shows the ad, so that its end can't be missed.
        AdManager.OnAdClosed += OnAdClosed;
        OnlineButton.OnClick.Add(_ => PlayWithOthers(() => MenuManager.ActivateMenu<OnlineMatchMenu>()));
        FriendButton.OnClick.Add(_ => PlayWithOthers(() => SetDisplayMode(DisplayMode.FriendPlay)));
        HostFriendMatchButton.OnClick.Add(_ => PlayWithOthers(() => HostMenu.Open(HostMenu.HostMode.Private)));
        JoinFriendMatchButton.OnClick.Add(_ => PlayWithOthers(() => MenuManager.ActivateMenu<JoinFriendMatchMenu>()));
        OfflineButton.OnClick.Add(_ => HostMenu.Open(HostMenu.HostMode.Lan));
    }

    protected override void OnStart()
    {
        base.OnStart();
        var placement = BrakkaAdManager.Instance.DefaultAdPlacements.Main;
        // The ad is requested only if ads are on and a placement exists. If it can't be shown, the
        // panel comes without delay.
        if (BrakkaManager.ShowPlayMenuAds && placement.Exists() && AdManager.Instance.ShowAd(placement).WasSuccessful) StartRoutine(WaitForAd());
        else SetDisplayMode(DisplayMode.Play);
    }

    protected override void OnRemoved()
    {
        // The event is static and would keep calling a removed menu.
        AdManager.OnAdClosed -= OnAdClosed;
        base.OnRemoved();
    }

    IEnumerator<Wait> WaitForAd()
    {
        yield return Wait.Seconds(AdPatience);
        Begin();
    }

    void OnAdClosed(AdPlacement placement, AdProvider provider) => Begin();

    void Begin()
    {
        // Whichever comes second, timer or ad, finds the mode set and does nothing. Otherwise it
        // would throw a player back who has already opened the friend panel.
        if (mode == DisplayMode.None) SetDisplayMode(DisplayMode.Play);
    }

    public void SetDisplayMode(DisplayMode newMode)
    {
        mode = newMode;
        (PlaySlidePanel.Show, FriendPlaySlidePanel.Show) = (mode == DisplayMode.Play, mode == DisplayMode.FriendPlay);
    }

    public override void Close()
    {
        // Closing works in steps: from the friend panel it leads back to the main one, and from
        // there out of the menu.
        if (mode == DisplayMode.Play) base.Close();
        else SetDisplayMode(DisplayMode.Play);
    }

    static void PlayWithOthers(Action open)
    {
        // Both have to hold: an update that isn't mandatory doesn't keep anybody from playing.
        if (BrakkaManager.IsUpdateAvailable && BrakkaManager.IsUpdateMandatory) MenuManager.ActivateMenu<UpdateNotificationMenuSmall>();
        else open();
    }
}
