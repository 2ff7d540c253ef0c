/*
 * Adds this game's rules to the offers of the base module. TryCreateOffer holds them back during
 * the tutorial, ValidateOffer can append a product that removes ads, and ShowOffer passes an offer
 * to the listeners of OnShowOffer. Accepted and declined offers go through the base handling first
 * and then to analytics. BrakkaMonetizationManager creates the module, supplies the template for
 * the added product and binds the remote setting that decides whether it is visible.
 */
using System.Diagnostics.CodeAnalysis;
using Brakka.Progression;
using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>Every offer also removes the ads, without a word about it. Who is being taught to play gets none.</summary>
[InitialisedAtStart]
public sealed class BrakkaOfferModule(BrakkaMonetizationManager manager) : OfferModule(manager)
{
    static readonly BoolConVar showRemoveAdsProduct = new("mtz_offer_showremoveads", false, "", ConFlags.Development);

    public static bool ShowRemoveAdsProduct { get => showRemoveAdsProduct.Value; set => showRemoveAdsProduct.Value = value; }

    /// <summary>The game's menus show it.</summary>
    public static event Action<Offer>? OnShowOffer;

    public override void ShowOffer(Offer offer) => OnShowOffer.InvokeEach(offer);

    public override bool TryCreateOffer(bool skipCooldown, [NotNullWhen(true)] out Offer? offer)
    {
        // The tutorial check can skip the base call, so the out parameter needs its null first.
        offer = null;
        return !TutorialManager.IsTutorialInProgress && base.TryCreateOffer(skipCooldown, out offer);
    }

    public override bool ValidateOffer(Offer offer)
    {
        if (!base.ValidateOffer(offer)) return false;
        // An offer that already holds such a product passes unchanged, so validating it twice
        // doesn't add a second one.
        if (BrakkaAdManager.AreAdsRemoved || offer.Products.Any(product => product is RemoveAdsOfferProduct) || !manager.RemoveAdsProductTemplate.Exists()) return true;
        var noAds = CreateOfferProduct<RemoveAdsOfferProduct>(manager.RemoveAdsProductTemplate)!;
        // Taken from the setting as it is now; a later change doesn't reach a product already
        // added.
        noAds.IsHidden = !ShowRemoveAdsProduct;
        offer.AddProduct(noAds);
        return true;
    }

    protected override void OnOfferAcceptedInternal(Offer offer)
    {
        base.OnOfferAcceptedInternal(offer);
        TrackOfferEvent("monetization.offer.accepted", offer);
    }

    protected override void OnOfferDeclinedInternal(Offer offer)
    {
        base.OnOfferDeclinedInternal(offer);
        TrackOfferEvent("monetization.offer.declined", offer);
    }

    public static void TrackOfferEvent(string eventName, Offer? offer)
    {
        if (offer is null || !offer.IapProduct.Exists()) return;
        // ToJson reads things that may be missing, such as a driver; catching here keeps a failed
        // event from breaking the accepting or declining of an offer.
        try { AnalyticsManager.TrackEvent(eventName, new("price", offer.IapProduct.ReferencePrice), new("value", offer.Value), new("offer", AnalyticsOffer.ToJson(offer))); }
        catch (Exception exception)
        {
            Runtime.Log.Error($"Encountered an unexpected {exception.GetType().Name} whilst sending offer analytics event {eventName}:\n{exception}");
        }
    }
}

public sealed class BrakkaMonetizationManager : MonetizationManager
{
    public RemoveAdsProductTemplate? RemoveAdsProductTemplate;

    public static new BrakkaMonetizationManager Instance => (BrakkaMonetizationManager)MonetizationManager.Instance;

    protected override void AwakeManager()
    {
        base.AwakeManager();
        RemoteSettingsManager.Instance.BindBool("mtz_offer_showremoveads", show => BrakkaOfferModule.ShowRemoveAdsProduct = show);
    }

    protected override OfferModule CreateOfferModuleInternal() => new BrakkaOfferModule(this);
}
