using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>
/// Kinds of ads that the game is ready for and no player meets today: a banner beside a native ad and an offer, an ad that greets
/// whoever comes back, and the panels and menus that pay for watching.
/// </summary>
sealed class RareAds : MenuScene
{
    static readonly CurrencyAdReward reward = new() { DisplayName = "A bag of dollars", CurrencyAmount = new(CurrencyType.Soft, 1500) };

    /// <summary>Ready at once, and over at once.</summary>
    readonly RewardedAdPlacement placement = new() { Id = "gallery", Reward = reward };

    HouseAdNetwork network = null!;
    HouseBanner? banner;
    HouseAd? ad;

    public override int Pictures => 5;
    public override float Seconds => 0.6f;

    public override void Build()
    {
        new Chase().Build();
        network = SceneObject.Create("Network").Add<HouseAdNetwork>();
    }

    public override void Turn(int picture)
    {
        banner?.Hide();
        ad?.Destroy();
        MenuManager.DeactivateMenus();
        if (picture == 0) ShowBesideTheGame();
        else if (picture == 1) (ad = new(network, network.Choose(isPersonalized: false), isRewarded: false)).Show();
        else if (picture == 2) Show("UI/Menus/OfferedAd").Get<Halcyra.Menus.AdMenu>()!.AdDisplay.OpenPanel(placement);
        else if (picture == 3) MessageBox.Show(Assets.Find<AdRewardMessageBoxPanel>("UI/EarnedReward")!)!.SetReward(reward);
        else Show("UI/Menus/EarnedRewardMenu").Get<Halcyra.Menus.AdRewardMenu>()!.SetReward(reward);
    }

    void ShowBesideTheGame()
    {
        banner = new(network, new(320, 50), AdBannerPosition.Bottom);
        banner.Load(AdRequest.Plain);
        banner.Show();
        Show("UI/NativeAd").Get<NativeAdDisplay>()!.Ad = new PosterAsNativeAd(placement, network.Choose(isPersonalized: false));
        Show("UI/OfferedReward").Get<Halcyra.Menus.RewardedAdDisplay>()!.AdRewardDisplay!.SetReward(reward);
    }

    sealed class PosterAsNativeAd(AdPlacement placement, Poster poster) : NativeAd(placement, null!)
    {
        public override Texture? GetImage(string id) => (poster.Sign.OrNull() ?? poster.Photo)!.Texture;
        public override string GetText(string id) => id == "company" ? poster.Company : poster.Line;
        public override void RecordImpression() { }
        public override void ProcessClick(string id) => Log.Info($"Clicked the {id} of {poster.Company}");
    }
}
