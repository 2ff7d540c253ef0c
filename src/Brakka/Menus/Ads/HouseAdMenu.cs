using Brakka.Commerce;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>An ad of the house: silent, marked as one, and closed with one press after three seconds.</summary>
[InitialisedAtStart]
public sealed class HouseAdMenu : Menu
{
    public PosterDisplay Poster = null!;
    public HcButton CloseButton = null!;

    /// <summary>How much of a rewarded ad is left.</summary>
    public SceneObject TimeSign = null!;
    public Image Ring = null!;
    public Label TimeText = null!;

    HouseAd? ad;
    float time;

    static HouseAdMenu()
    {
        HouseAdNetwork.OnAdWanted += Show;
        if (!App.IsHeadless) SceneManager.OnPreparation += _ => ReadAhead();
    }

    public override void ShowSample()
    {
        SetAd(new(null!, ResourcesManager.LoadAll<Poster>("Ads/Posters").First(), isRewarded: true));
        CloseButton.Object.IsActive = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseButton.Object.IsActive = false;
        CloseButton.OnClick.Add(_ => End(wasWatched: false));
    }

    protected override void Tick()
    {
        base.Tick();
        if (ad is not { IsOnScreen: true }) return;
        time += Clock.UnscaledDelta;
        ShowTime();
        if (time >= HouseAd.TimeUntilClose) CloseButton.Object.IsActive = true;
        if (time >= ad.Length) End(wasWatched: true);
    }

    protected override void OnBackPressed()
    {
        if (CloseButton.Object.IsActive) End(wasWatched: false);
    }

    /// <summary>However the menu goes, its ad has ended.</summary>
    protected override void OnUnstackedInternal()
    {
        base.OnUnstackedInternal();
        ad?.End(wasWatched: false);
    }

    /// <summary>An ad comes in the middle of the game. Its menu is read earlier, while the player waits for a scene anyway.</summary>
    static IEnumerator<Wait> ReadAhead()
    {
        MenuManager.GetMenuTemplate<HouseAdMenu>();
        yield break;
    }

    static void Show(HouseAd ad)
    {
        var menu = MenuManager.Instance.GetMainWindow(persistent: true).OrNull()?.ActivateMenu<HouseAdMenu>();
        if (!menu.Exists()) return;
        menu.SetAd(ad);
        ad.OnDestroyed += () => { if (menu.Exists()) menu.Close(); };
        ad.Begin();
    }

    void SetAd(HouseAd shown)
    {
        ad = shown;
        Poster.Poster = ad.Poster;
        TimeSign.IsActive = ad.IsRewarded;
        if (ad.IsRewarded && CloseButton.Text.Exists()) CloseButton.Text.Text = "Leave without bonus";
        ShowTime();
    }

    void ShowTime()
    {
        Ring.FillAmount = time / ad!.Length;
        TimeText.Text = $"{Math.Ceiling(ad.Length - time)}";
    }

    void End(bool wasWatched)
    {
        ad?.End(wasWatched);
        Close();
    }
}
