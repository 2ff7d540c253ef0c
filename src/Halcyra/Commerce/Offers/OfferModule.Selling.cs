/*
 * Takes an offer from the player's answer to its end. AcceptOffer leads to PurchaseOffer, which
 * stores the order, saves, and only then asks the store; the store's answer comes back through
 * OnPurchaseCompletedInternal or OnPurchaseFailedInternal. These end in Complete or Fail, which
 * both clear the order and the purchasing flag before telling listeners. A loaded order has no
 * purchase running, but a payment reported for its product still completes it.
 */
using Halcyra.Economy;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>
/// What is being paid lies on the disk before the store is asked: whenever the payment is told, perhaps only after another
/// start, the player gets that very offer.
/// </summary>
public partial class OfferModule
{
    const string OrderNodeName = "ORDER";

    /// <summary>
    /// Set from just before the save until Complete or Fail, and what a reported payment is matched
    /// against.
    /// </summary>
    Offer? order;

    /// <summary>The store hasn't answered yet.</summary>
    public bool IsPurchasingOffer { get; private set; }

    /// <summary>Who goes back to the offer from the store has declined it.</summary>
    public bool DeclineOfferOnIapCancellation { get; set; }

    protected override void Save(Node moduleNode) => order?.Save(moduleNode.CreateNode(OrderNodeName));

    protected override void Load(Node moduleNode)
    {
        order = null;
        if (moduleNode.FindChildNode(OrderNodeName) is not { } node) return;
        order = new();
        order.Load(node, this);
    }

    void AcceptOffer(Offer offer)
    {
        if (offer == CurrentOffer) PurchaseOffer(offer);
        else LogWarning("Tried to accept an offer that is not currently active.");
    }

    /// <summary>As long as the store may still say yes, the offer isn't declined.</summary>
    void DeclineOffer(Offer offer)
    {
        if (offer == CurrentOffer && !IsPurchasingOffer) OnOfferDeclinedInternal(offer);
    }

    void PurchaseOffer(Offer offer)
    {
        // Only with debugging on: 0 gives the goods without the store, a higher number becomes the
        // failure reason, and the default of -1 goes the normal way.
        if (EnableDebugging && forcePurchaseResult.Value >= 0)
        {
            if (forcePurchaseResult.Value == 0) Complete(offer);
            else Fail(new(null, (OfferPurchaseFailureReason)forcePurchaseResult.Value));
            return;
        }
        if (!offer.IapProduct.Exists())
        {
            Fail(new(offer, OfferPurchaseFailureReason.InvalidOffer));
            return;
        }
        // Must be set before the save, which writes it. If saving fails, the store isn't asked, so
        // nothing is paid that a restart would forget.
        order = offer;
        if (!GlobalStorage.Instance.Save())
        {
            Fail(new(offer, OfferPurchaseFailureReason.Unknown));
            return;
        }
        // Set before the call, since OnPurchaseFailedInternal ignores failures while this is
        // false.
        IsPurchasingOffer = true;
        BillingManager.Instance.InitiatePurchase(offer.IapProduct);
    }

    /// <summary>The store has sold something.</summary>
    public void OnPurchaseCompletedInternal(Product product)
    {
        // A missing database counts as not containing the product.
        if (monetizationManager.OfferIapDatabase.OrNull()?.Products.Contains(product) != true)
        {
            if (IsPurchasingOffer) LogWarning("Found an IAP product mismatch for the purchased offer.");
        }
        else if (order is { } paid && paid.IapProduct == product) Complete(paid);
        else
        {
            LogWarning($"\"{product.Id}\" is paid, but nobody knows any more what was in the offer.");
            // Without a matching order the player gets soft currency instead: at a ratio of 1.5, a
            // price of 10 gives currency for 15.
            monetizationManager.PayOut(ShopManager.Instance.GetCurrency(CurrencyType.Soft)!.FromRealCurrency(product.ReferencePrice * GetPriceValueRatio(product.ReferencePrice)));
        }
    }

    public void OnPurchaseFailedInternal(Product? product, PurchaseFailureReason billingReason)
    {
        // A failure that names no product is taken to be about the running purchase; one that
        // names another product is ignored.
        if (!IsPurchasingOffer || product.Exists() && product != order?.IapProduct) return;
        if (BillingManager.Instance.PendingProduct.Exists() && BillingManager.Instance.PendingProduct == product) return; // A second attempt; the first one still runs.
        Fail(new(CurrentOffer, OfferPurchaseFailureReason.BillingFailure, billingReason));
    }

    void Complete(Offer offer)
    {
        (IsPurchasingOffer, order) = (false, null);
        // An exception here must not keep listeners from hearing that the purchase is over.
        try { OnOfferAcceptedInternal(offer); }
        catch (Exception exception)
        {
            LogError($"There was an unexpected {exception.GetType().Name} whilst giving an offer's products to the player. Stack trace:\n{exception}");
        }
        OnOfferPurchaseCompleted.InvokeEach(offer);
    }

    void Fail(OfferPurchaseFailureData failure)
    {
        (IsPurchasingOffer, order) = (false, null);
        // The order may already be on the disk, so its removal has to be saved too.
        GlobalStorageManager.IsSavePending = true;
        bool isCancelled = failure is { Reason: OfferPurchaseFailureReason.BillingFailure, BillingFailureReason: PurchaseFailureReason.UserCancelled };
        if (isCancelled) Log("The player left the store without buying the offer.");
        else LogError($"Offer purchase failed: {failure}");
        OnOfferPurchaseFailed.InvokeEach(failure);
        // Checked after the event, because a listener may have put another offer in its place.
        if (isCancelled && DeclineOfferOnIapCancellation && failure.Offer is { } offer && offer == CurrentOffer) OnOfferDeclinedInternal(offer);
    }

    protected virtual void OnOfferAcceptedInternal(Offer offer)
    {
        monetizationManager.PayOut(offer.GiveProductsToPlayer());
        ConsumeOffer(offer);
        // Comes last, so that the strategy finds the offer in the history and no longer on
        // display.
        OfferStrategy?.OnOfferAccepted();
    }

    protected virtual void OnOfferDeclinedInternal(Offer offer)
    {
        ConsumeOffer(offer);
        OfferStrategy?.OnOfferDeclined();
        GlobalStorageManager.IsSavePending = true;
    }

    void ConsumeOffer(Offer offer)
    {
        OfferHistory.AddOfferRecord(offer);
        // An order from before a restart needn't be the offer on display, which then stays.
        if (offer == CurrentOffer) SetOffer(null);
    }
}
