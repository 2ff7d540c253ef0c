/*
 * Follows a purchase from start to end: the AppOpen ad placement is blocked for the coming session
 * beforehand, and released whether the purchase completes or fails. Both outcomes go to analytics,
 * and a successful restore is noted in the profile.
 */
using Brakka.Storage;
using Halcyra.Commerce;
using Product = Halcyra.Commerce.Product;

namespace Brakka.Commerce;

/// <summary>Also counts purchases, and keeps ads from greeting the player when he comes back from the store.</summary>
public sealed class BrakkaBillingManager : BillingManager
{
    public RemoveAdsProduct? RemoveAdsProduct;

    public static new BrakkaBillingManager Instance => (BrakkaBillingManager)BillingManager.Instance;

    protected override void OnPrePurchaseInternal(Product product)
    {
        base.OnPrePurchaseInternal(product);
        if (BrakkaAdManager.Instance.OrNull() is { } ads) ads.BlockComingSession(ads.DefaultAdPlacements.AppOpen);
    }

    protected override void OnPurchaseCompletedInternal(Product product)
    {
        base.OnPurchaseCompletedInternal(product);
        UnblockAds();
        AnalyticsManager.TrackEvent("economy.iap.completed", new EventParameter("product", product.Id));
    }

    protected override void OnPurchaseFailedInternal(Product? product, PurchaseFailureReason reason)
    {
        base.OnPurchaseFailedInternal(product, reason);
        UnblockAds();
        // A purchase can fail without a known product, which is then reported as "N/A". Cancelling
        // by the user counts as an event of its own, without a reason.
        var id = new EventParameter("product", product.OrNull()?.Id ?? "N/A");
        if (reason == PurchaseFailureReason.UserCancelled) AnalyticsManager.TrackEvent("economy.iap.canceled", id);
        else AnalyticsManager.TrackEvent("economy.iap.failed", id, new("reason", reason.ToString()));
    }

    protected override void OnPurchasesRestoredInternal(bool wasSuccessful)
    {
        // Set before the base method runs, so whatever that sets off already finds the flag in the
        // profile. A failed restore leaves an earlier success standing.
        if (wasSuccessful && BrakkaPlayerProfile.Instance is { } profile) profile.HavePurchasesBeenRestored = true;
        base.OnPurchasesRestoredInternal(wasSuccessful);
    }

    static void UnblockAds()
    {
        if (BrakkaAdManager.Instance.OrNull() is { } ads) ads.UnblockComingSession(ads.DefaultAdPlacements.AppOpen);
    }
}
