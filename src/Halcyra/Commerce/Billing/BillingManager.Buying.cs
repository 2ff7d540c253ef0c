using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>From the wish to buy something to its goods on the disk.</summary>
public partial class BillingManager
{
    /// <summary>Seconds in which a store may keep the menus from the player.</summary>
    const float Patience = 10;

    /// <summary>Paid before there was a profile to put the goods into.</summary>
    readonly List<(Product Product, string TransactionId)> unclaimed = [];

    Routine? patience;

    /// <summary>The store was asked, and hasn't answered yet. Until then nothing else can be bought.</summary>
    public Product? PendingProduct { get; private set; }

    public void InitiatePurchase(string productId)
    {
        if (GetProduct(productId).OrNull() is { } product) InitiatePurchase(product);
    }

    /// <summary>Lets the player pay. Whatever becomes of it, one of the events tells.</summary>
    public void InitiatePurchase(Product? product)
    {
        if (WhyNot(product) is var (reason, explanation))
        {
            LogError($"Could not initiate purchase{(product.Exists() ? $" of product \"{product.Id}\"" : "")} because {explanation}");
            FailPurchase(product, reason);
            return;
        }
        PendingProduct = product;
        try
        {
            OnPrePurchaseInternal(product!);
            OnPrePurchase?.Invoke(product!);
            Biller!.InitiatePurchase(product!);
        }
        catch (Exception exception)
        {
            Report(exception, "executing the pre-purchase event");
            FailPurchase(product, PurchaseFailureReason.Unknown);
        }
    }

    (PurchaseFailureReason, string)? WhyNot(Product? product)
    {
        if (!product.Exists()) return (PurchaseFailureReason.ProductUnavailable, "the provided product is null.");
        if (!hasBiller) return (PurchaseFailureReason.PurchasingUnavailable, "there's no biller. ");
        if (!Biller!.InitializedSuccessfully) return (PurchaseFailureReason.PurchasingUnavailable, "the biller did not initialize successfully.");
        if (PendingProduct.Exists()) return (PurchaseFailureReason.ExistingPurchasePending, $"the store hasn't answered yet about \"{PendingProduct.Id}\".");
        if (!product.IsOfUse) return (PurchaseFailureReason.ProductUnavailable, "the player has it already.");
        return null;
    }

    protected virtual void OnPrePurchaseInternal(Product product) => SetInputEnabled(false);

    /// <summary>
    /// Keeps the menus from the player, or gives them back: to a store that asks him in a window of our own, too. A store
    /// that is silent for long doesn't keep them.
    /// </summary>
    public static void SetInputEnabled(bool isEnabled)
    {
        var manager = Instance;
        manager.patience?.Stop();
        manager.patience = isEnabled ? null : manager.StartRoutine(manager.LosePatience());
        if (isEnabled) Restraint.Menus.Release(manager);
        else Restraint.Menus.Hold(manager);
    }

    IEnumerator<Wait> LosePatience()
    {
        yield return Wait.UnscaledSeconds(Patience);
        Restraint.Menus.Release(this);
        if (PendingProduct.OrNull() is { } late) OnPurchaseDelayed.InvokeEach(late);
    }

    /// <summary>It is paid: just now, or at some time before that the store still remembers.</summary>
    /// <param name="transactionId">None for what the store merely confirms to be the player's.</param>
    public void CompletePurchase(Product? product, string transactionId = "")
    {
        if (!product.Exists())
        {
            LogWarning("The store tells of a payment for a product that isn't known. It is kept for later versions.");
            return;
        }
        Log($"Completed purchase of product with ID \"{product.Id}\".");
        if (PlayerProfile.Main is not { } profile)
        {
            Log($"The purchase of product \"{product.Id}\" waits for the player's profile.");
            unclaimed.Add((product, transactionId));
        }
        else if (profile.Billing.HasDelivered(transactionId)) FinishWhenSaved(transactionId);
        else if (product.IsManaged && profile.Billing.History.HasBeenPurchased(product))
        {
            LogWarning($"Managed product \"{product.Id}\" can not be purchased a second time. Ignoring.");
            FinishWhenSaved(transactionId);
        }
        else if (Deliver(product, profile))
        {
            profile.Billing.SetDelivered(transactionId);
            FinishWhenSaved(transactionId);
            return;
        }
        if (PendingProduct == product) FailPurchase(product, PurchaseFailureReason.Unknown);
    }

    /// <summary>False if the goods can't be given now: then the payment stays open, and the next start tries again.</summary>
    bool Deliver(Product product, PlayerProfile profile)
    {
        int count = profile.Billing.History.GetPurchaseCount(product);
        profile.Billing.History.OnPurchaseCompleted(product);
        try { product.OnPurchased(); }
        catch (Exception exception)
        {
            Report(exception, "firing the OnPurchased-event on an IAP product");
            profile.Billing.History.SetPurchaseCount(product, count);
            return false;
        }
        Try(() => OnPurchaseCompletedInternal(product), "invoking the purchase completed callback");
        OnPurchaseCompleted.InvokeEach(product);
        return true;
    }

    void FinishWhenSaved(string transactionId) => PlayerProfileManager.WhenSaved(isSaved =>
    {
        if (isSaved && transactionId != "") Biller.OrNull()?.FinishPurchase(transactionId);
    });

    protected virtual void OnPurchaseCompletedInternal(Product product) => EndPurchase(product);

    /// <summary>Nothing was bought, and nothing paid.</summary>
    public void FailPurchase(Product? product, PurchaseFailureReason reason)
    {
        string id = product.OrNull()?.Id ?? "N/A";
        if (reason == PurchaseFailureReason.UserCancelled) Log($"User canceled purchase of product \"{id}\".");
        else LogWarning($"Failed to purchase product \"{id}\". Reason: {reason}");
        Try(() => OnPurchaseFailedInternal(product, reason), "firing the purchase failure event");
        OnPurchaseFailed.InvokeEach(product, reason);
    }

    protected virtual void OnPurchaseFailedInternal(Product? product, PurchaseFailureReason reason)
    {
        if (reason != PurchaseFailureReason.ExistingPurchasePending) EndPurchase(product);
    }

    /// <summary>What the store tells of other products doesn't end the purchase under way.</summary>
    void EndPurchase(Product? product)
    {
        if (PendingProduct.Exists() && PendingProduct != product) return;
        PendingProduct = null;
        SetInputEnabled(true);
    }

    static void Try(Action step, string what)
    {
        try { step(); }
        catch (Exception exception) { Report(exception, what); }
    }

    static void Report(Exception exception, string what) =>
        LogError($"Encountered an unexpected {exception.GetType().Name} whilst {what}. Stack trace:\n{exception}");
}
