/*
 * Translates between the billing manager and the IStore component beside it. Requests go down as
 * product IDs; answers come back as events, whose IDs are looked up as products again and passed
 * to the base class as completed or failed purchases. Initialize has to run before such answers
 * arrive, as it fetches the manager the handlers use. A paid transaction isn't finished on
 * arrival: its ID travels up with the product, and FinishPurchase closes it when the manager asks.
 */
namespace Halcyra.Commerce;

/// <summary>Sells through the <see cref="IStore"/> beside it.</summary>
public sealed class StoreBiller : Biller
{
    static readonly LogCategory lc = new("billing_store", "Store", BillingManager.Lc, Verbosity.Detailed);

    IReadOnlyList<StoreProduct> products = [];
    BillingManager billingManager = null!;

    IStore Store => Get<IStore>()!;

    /// <summary>
    /// Asked of the template before it is instantiated. Without a store beside it the answer is
    /// false too, which lets Store rely on finding one.
    /// </summary>
    public override bool IsSdkAvailable() => Get<IStore>() is { IsAvailable: true };

    protected override void OnActivated()
    {
        // Keep in step with OnDeactivated: a handler added twice would report the same payment
        // twice.
        Store.OnInitialized += OnStoreInitialized;
        Store.OnTransactionsChanged += OnTransactionsChanged;
        Store.OnRestored += OnRestored;
    }

    protected override void OnDeactivated()
    {
        Store.OnInitialized -= OnStoreInitialized;
        Store.OnTransactionsChanged -= OnTransactionsChanged;
        Store.OnRestored -= OnRestored;
    }

    public override void Initialize()
    {
        billingManager = BillingManager.Instance;
        Store.Initialize();
    }

    void OnStoreInitialized(string? error, IReadOnlyList<StoreProduct> catalogue)
    {
        if (error is not null)
        {
            OnInitializedInternal(BillerInitializationResult.CriticalError);
            HcDebug.LogWarning(lc, $"Store initialization failed with error. Error: {error}");
            return;
        }
        // Kept before success is reported, so that whoever reacts to it already finds titles and
        // prices.
        products = catalogue;
        HcDebug.Log(lc, $"Store initialized successfully. Total products fetched: {products.Count}");
        OnInitializedInternal(BillerInitializationResult.Success);
    }

    // Buying

    public override void InitiatePurchase(Product product)
    {
        // A refusal is reported at once, because the manager sells nothing else until it has an
        // answer.
        if (Store.CanMakePayments) Store.Buy(product.Id, 1);
        else OnPurchaseFailedInternal(product, PurchaseFailureReason.PurchasingUnavailable);
    }

    void OnTransactionsChanged(IReadOnlyList<StoreTransaction> transactions)
    {
        foreach (var transaction in transactions)
        {
            // Null for an ID the game doesn't know; the manager then leaves the payment
            // unfinished. States other than Purchased and Failed are passed over, so a Deferred
            // purchase stays pending.
            var product = billingManager.GetProduct(transaction.ProductId);
            if (transaction.State == StoreTransactionState.Purchased)
            {
                HcDebug.Log(lc, $"Buy product with id:{transaction.ProductId} finished successfully.");
                OnPurchaseCompletedInternal(product, transaction.Id);
            }
            else if (transaction.State == StoreTransactionState.Failed)
            {
                HcDebug.LogWarning(lc, $"Buy product with id:{transaction.ProductId} failed with error. Error: {transaction.Error}");
                OnPurchaseFailedInternal(product, transaction.Reason);
            }
        }
    }

    public override void FinishPurchase(string transactionId) => Store.Finish(transactionId);

    // What is sold

    StoreProduct? Find(Product product)
    {
        // Finds nothing before the catalogue has come or when it lacks the product; the price then
        // reads 0 and the texts are empty.
        foreach (var entry in products)
            if (entry.Id == product.Id) return entry;
        return null;
    }

    public override string GetProductTitle(Product product) => Find(product)?.Title ?? "";
    public override decimal GetProductPrice(Product product) => Find(product)?.Price ?? 0;
    public override string GetProductPriceString(Product product) => Find(product)?.PriceText ?? "";

    // What the player has

    public override bool HasReceipt(Product product) => Store.GetReceipt(product.Id) is not null;
    public override string GetReceipt(Product product) => Store.GetReceipt(product.Id) ?? "";
    public override void ConsumePurchase(Product product) => Store.Consume(product.Id);

    public override void RestorePurchases()
    {
        if (billingManager.CanRestorePurchases) Store.Restore();
    }

    void OnRestored(string? error, IReadOnlyList<StoreTransaction> transactions)
    {
        if (error is not null) HcDebug.LogWarning(lc, $"Request to restore purchases failed with error. Error: {error}");
        else HcDebug.Log(lc, $"Request to restore purchases finished successfully. Total restored products: {transactions.Count}");
        // These go the way of fresh payments, so an ID the profile has as delivered brings no
        // goods again. The outcome is told last, after the goods.
        foreach (var transaction in transactions) OnPurchaseCompletedInternal(billingManager.GetProduct(transaction.ProductId), transaction.Id);
        OnPurchasesRestoredInternal(error is null);
    }
}
