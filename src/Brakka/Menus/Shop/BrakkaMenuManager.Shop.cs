using Brakka.Commerce;
using Brakka.Economy;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Product = Halcyra.Commerce.Product;

namespace Brakka.Menus;

/// <summary>Leads who can't pay something to the shop, and tells what became of a purchase.</summary>
public sealed partial class BrakkaMenuManager
{
    /// <summary>Seconds in which a store may answer without anybody noticing that it thinks.</summary>
    const float UnnoticedWait = 0.6f;

    void ListenToTheShop()
    {
        BillingManager.OnPrePurchase += OnPrePurchase;
        BrakkaShopManager.OnInsufficientCurrency += ShowInsufficientCurrency;
        BillingManager.OnPurchaseCompleted += OnPurchaseCompleted;
        BillingManager.OnPurchaseFailed += OnPurchaseFailed;
        BillingManager.OnPurchaseDelayed += OnPurchaseDelayed;
        MonetizationManager.OnOfferPurchaseCompleted += OnOfferPurchaseCompleted;
        MonetizationManager.OnPaidOut += OnPaidOut;
        BrakkaOfferModule.OnShowOffer += ShowOffer;
    }

    void LeaveTheShop()
    {
        BillingManager.OnPrePurchase -= OnPrePurchase;
        BrakkaShopManager.OnInsufficientCurrency -= ShowInsufficientCurrency;
        BillingManager.OnPurchaseCompleted -= OnPurchaseCompleted;
        BillingManager.OnPurchaseFailed -= OnPurchaseFailed;
        BillingManager.OnPurchaseDelayed -= OnPurchaseDelayed;
        MonetizationManager.OnOfferPurchaseCompleted -= OnOfferPurchaseCompleted;
        MonetizationManager.OnPaidOut -= OnPaidOut;
        BrakkaOfferModule.OnShowOffer -= ShowOffer;
    }

    /// <summary>The player can't pay something: here he can get the money, or learns how.</summary>
    public void ShowInsufficientCurrency(CurrencyType currencyType) => ShowInsufficientCurrency(currencyType, 0);

    /// <param name="dollarLevel">From it on the player can pay in dollars instead; 0 if he never can.</param>
    public void ShowInsufficientCurrency(CurrencyType currencyType, int dollarLevel)
    {
        if (!BillingManager.IsBillingEnabled)
        {
            string advice = currencyType == CurrencyType.Soft ? "Not enough dollars. A match or two will do." : "Not enough gears. You get them from dailies, day rewards and leagues.";
            if (dollarLevel > 0) advice += $" From level {dollarLevel} on, dollars will do.";
            MessageBox.Show(advice, MessageBox.MessageBoxOptions.Ok);
        }
        else if (ActivateMenu<ShopMenu>().OrNull() is { } shop) (shop.Category, shop.HasInsufficientFunds) = (currencyType, true);
    }

    void OnPrePurchase(Product product)
    {
        if (!App.IsHeadless) StartRoutine(ShowWaiting());
    }

    /// <summary>As long as menus don't hear the player, he sees why.</summary>
    static IEnumerator<Wait> ShowWaiting()
    {
        var sign = SceneObject.Instantiate(ResourcesManager.Load<SceneObject>("UI/StoreWaiting")!, UiManager.Instance.PersistentUiRoot.Root.Transform);
        for (float waited = 0; BillingManager.Instance.PendingProduct.Exists();)
        {
            waited = UiManager.Instance.EnableInput ? 0 : waited + Clock.UnscaledDelta;
            sign.IsActive = waited > UnnoticedWait;
            yield return Wait.Frame;
        }
        sign.Destroy();
    }

    // What became of a purchase

    void OnPurchaseCompleted(Product product)
    {
        if (product is BrakkaCurrencyProduct pack) StartRoutine(ShowOffTheRoad(() => ActivateMenu<IapCompletedMenu>()!.Product = pack));
    }

    void OnPurchaseFailed(Product? product, PurchaseFailureReason reason)
    {
        if (reason == PurchaseFailureReason.UserCancelled) return;
        string money = reason == PurchaseFailureReason.Unknown ? "" : " Nothing was charged.";
        StartRoutine(ShowOffTheRoad(() => MessageBox.Show("Purchase error",
            $"Oops! Something went wrong during your purchase. Please try again.{money}\n<size=35><color=grey>(error {(int)reason})</color></size>", MessageBox.MessageBoxOptions.Ok)));
    }

    void OnPurchaseDelayed(Product product) => MessageBox.Show("Still waiting",
        "The store hasn't answered yet. Play on: whatever you pay for arrives as soon as it does.", MessageBox.MessageBoxOptions.Ok);

    static void ShowOffer(Offer offer)
    {
        if (ActivateMenu<OfferMenu>().OrNull() is { } menu) menu.Offer = offer;
    }

    /// <summary>Who still looks at the offer reads it there.</summary>
    void OnOfferPurchaseCompleted(Offer offer)
    {
        if (OfferMenu.Instance.Exists()) return;
        StartRoutine(ShowOffTheRoad(() => MessageBox.Show("It's here!", "The offer that you bought has arrived. Look into your inventory.", MessageBox.MessageBoxOptions.Ok)));
    }

    void OnPaidOut(int softAmount) => StartRoutine(ShowOffTheRoad(() => MessageBox.Show("Sorry!",
        $"Something that you bought couldn't be delivered. You got {softAmount:n0} dollars for it instead.", MessageBox.MessageBoxOptions.Ok)));

    /// <summary>An answer that comes late may find the player at the wheel: he reads it when the next menu opens.</summary>
    IEnumerator<Wait> ShowOffTheRoad(Action show)
    {
        if (!HasActiveWindows) yield return Wait.Until(() => HasActiveWindows);
        show();
    }
}
