using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>
/// Sells products for the game's own currencies, and delivers them: at once, or when their waiting time is over. Nothing
/// here asks for a save; callers do.
/// </summary>
[InitialisedAtStart]
public class ShopManager : Manager<ShopManager>
{
    const string ProductsPath = "Products/Shop";

    public bool EnableDebugging;

    /// <summary>Seconds between two looks at the waiting times; they pass in a paused game too.</summary>
    public float PaywallUpdateInterval = 1;

    readonly List<IProduct> products = [];
    readonly Dictionary<string, IProduct> productsById = [];
    readonly List<Receipt> due = [];
    ReceiptDatabase? receipts;
    double lastUpdate = double.NegativeInfinity;

    static ShopManager() => TextValues.Add(PaywallDuration.Parse);

    public IReadOnlyList<IProduct> Products => products;

    public event Action<Receipt>? OnPaywallAdded;
    public event Action<Receipt>? OnPaywallRemoved;

    /// <summary>The goods were delivered: true when the wait ran out, false when it was ended early.</summary>
    public event Action<Receipt, bool>? OnPaywallCompleted;

    protected override void AwakeManager()
    {
        PlayerProfileManager.BindProfileLoaded<PlayerProfile>(OnPlayerProfileLoaded);
        LoadProducts();
    }

    // Products

    protected virtual void LoadProducts()
    {
        foreach (var product in ResourcesManager.LoadAll<Product>(ProductsPath)) AddProduct(product);
    }

    /// <summary>A later product of the same id takes the place of the earlier one.</summary>
    public void AddProduct(IProduct product)
    {
        products.Add(product);
        productsById[product.Id] = product;
    }

    public bool HasProduct(string id) => productsById.ContainsKey(id);
    public IProduct? GetProduct(string id) => productsById.GetValueOrDefault(id);

    // Money

    public Currency? GetCurrency(CurrencyType type) => EconomyManager.Instance.GetCurrency(type);

    public CurrencyAmount ConvertCurrency(CurrencyAmount amount, CurrencyType targetCurrencyType) =>
        EconomyManager.Instance.ConvertCurrency(amount, targetCurrencyType);

    /// <summary>Whether anything is sold for real money.</summary>
    public bool IsBillingEnabled() => BuildInfo.Instance.UseBilling;

    // Buying

    public bool CanPlayerAfford(CurrencyAmount price) => PlayerProfile.Main?.HasCurrencyAmount(price) ?? false;
    public bool CanPlayerAfford(int price, CurrencyType type) => CanPlayerAfford(new CurrencyAmount(type, price));

    public bool CanPlayerAfford(IProduct product, CurrencyType type) =>
        product.GetPrices().In(type) is { } price && CanPlayerAfford(price, type);

    public bool Purchase(IProduct product, CurrencyType type) => Purchase(product, type, out _);

    public bool Purchase(IProduct product, CurrencyType type, out Receipt receipt) =>
        Purchase(receipt = product.CreateReceipt(isNewlyPurchased: true), type);

    public bool Purchase(IProduct product, CurrencyAmount customPrice) => Purchase(product, customPrice, out _);

    public bool Purchase(IProduct product, CurrencyAmount customPrice, out Receipt receipt) =>
        Purchase(receipt = product.CreateReceipt(isNewlyPurchased: true), customPrice);

    /// <summary>At the product's own price; false, too, when it isn't sold in that currency.</summary>
    public bool Purchase(Receipt receipt, CurrencyType type) =>
        receipt.Product.GetPrices().In(type) is { } price && Purchase(receipt, type, price);

    public bool Purchase(Receipt receipt, CurrencyAmount customPrice) => Purchase(receipt, customPrice.CurrencyType, customPrice.Amount);

    /// <summary>Charges the player and records the purchase; false, with nothing changed, when that can't be done.</summary>
    public virtual bool Purchase(Receipt receipt, CurrencyType type, int price)
    {
        if (receipts is null || receipt.IsDelivered || receipts.HasReceipt(receipt) || !Purchase(new CurrencyAmount(type, price))) return false;
        PurchaseNoCharge(receipt);
        return true;
    }

    /// <summary>Takes an amount for something that needs no delivery.</summary>
    public virtual bool Purchase(CurrencyAmount price)
    {
        if (price.Amount < 0 || !CanPlayerAfford(price)) return false;
        PlayerProfile.Main!.AdjustCurrencyAmount(price.CurrencyType, -price.Amount);
        return true;
    }

    /// <summary>Records a purchase. What has no waiting time is delivered before this returns.</summary>
    public virtual void PurchaseNoCharge(Receipt receipt) => receipts?.AddReceipt(receipt);

    // Waiting times

    public IReadOnlyList<Receipt> GetReceipts() => receipts?.Receipts ?? [];
    public IReadOnlyList<Receipt> GetReceipts(IProduct product) => receipts?.GetReceipts(product) ?? [];
    public Receipt? GetReceipt(IProduct product) => GetReceipts(product).FirstOrDefault();
    public bool HasActivePaywall(IProduct product) => GetReceipt(product) is { HasCompletedPaywall: false };

    protected override void Tick() => UpdatePaywalls();

    public void UpdatePaywalls()
    {
        if (Clock.UnscaledTime - lastUpdate < PaywallUpdateInterval) return;
        lastUpdate = Clock.UnscaledTime;
        due.Clear();
        foreach (var receipt in GetReceipts())
        {
            receipt.UpdatePaywall();
            if (receipt.HasCompletedPaywall) due.Add(receipt);
        }
        foreach (var receipt in due) Complete(receipt, expired: true);
    }

    public void UpdatePaywall(Receipt receipt)
    {
        receipt.UpdatePaywall();
        if (receipt.HasCompletedPaywall) Complete(receipt, expired: true);
    }

    /// <summary>Ends a wait early for its price; false when it is over, or can't be paid in that currency.</summary>
    public virtual bool CompletePaywall(CurrencyType type, Receipt receipt)
    {
        if (receipts is null || !receipts.HasReceipt(receipt)) return false; // There would be nothing to deliver for the money.
        if (receipt.HasCompletedPaywall || receipt.Product.PaywallSettings.CompletionPrices.In(type) is not { } price) return false;
        if (!Purchase(new CurrencyAmount(type, price))) return false;
        CompletePaywall(receipt);
        return true;
    }

    public void CompletePaywall(Receipt receipt) => Complete(receipt, expired: false);

    /// <summary>Forgets a purchase without delivering it.</summary>
    public bool RemovePaywall(Receipt receipt)
    {
        receipts?.RemoveReceipt(receipt);
        return receipts is not null;
    }

    /// <summary>A listener may have completed it already, or loaded another profile.</summary>
    void Complete(Receipt receipt, bool expired)
    {
        if (receipts is null || !receipts.HasReceipt(receipt)) return;
        if (receipts.Deliver(receipt, expired)) OnPaywallCompletedInternal(receipt, expired);
    }

    protected virtual void OnPaywallAddedInternal(Receipt receipt)
    {
        if (EnableDebugging) Log($"Added receipt {receipt}.");
        OnPaywallAdded.InvokeEach(receipt);
        UpdatePaywall(receipt);
    }

    protected virtual void OnPaywallRemovedInternal(Receipt receipt)
    {
        if (EnableDebugging) Log($"Removed receipt {receipt}.");
        OnPaywallRemoved.InvokeEach(receipt);
    }

    protected virtual void OnPaywallCompletedInternal(Receipt receipt, bool expired) => OnPaywallCompleted.InvokeEach(receipt, expired);

    // The profile

    void OnPlayerProfileLoaded(PlayerProfile profile)
    {
        if (profile.Economy.ReceiptDatabase == receipts) return;
        if (receipts is { } old)
        {
            old.OnReceiptAdded -= OnPaywallAddedInternal;
            old.OnReceiptRemoved -= OnPaywallRemovedInternal;
            foreach (var receipt in old.Receipts) OnPaywallRemovedInternal(receipt);
        }
        receipts = profile.Economy.ReceiptDatabase;
        receipts.OnReceiptAdded += OnPaywallAddedInternal;
        receipts.OnReceiptRemoved += OnPaywallRemovedInternal;
        foreach (var receipt in receipts.Receipts.ToArray()) OnPaywallAddedInternal(receipt);
    }
}
