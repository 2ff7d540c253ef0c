using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>
/// Sells for real money. One purchase runs at a time; meanwhile menus hear nothing but the store. What is paid comes into
/// the profile together with the id of the payment, and only when both lie on the disk does the store hear of it: whatever
/// stops on the way, the payment is told again, and the goods come exactly once.
/// </summary>
[InitialisedAtStart]
public partial class BillingManager : Manager<BillingManager>
{
    const string ProductsResourcePath = "Products", BillersResourcePath = "Billers";

    /// <summary>Seconds in which a store may keep the menus from the player.</summary>
    const float Patience = 10;

    internal static readonly LogCategory Lc = new("billing", "Billing", verbosity: Verbosity.Detailed);

    readonly List<Biller> billers = [];
    readonly List<Product> products = [];
    readonly List<CurrencyProduct> currencyProducts = [];
    readonly Dictionary<string, Product> productsById = [];

    /// <summary>Paid before there was a profile to put the goods into.</summary>
    readonly List<(Product Product, string TransactionId)> unclaimed = [];

    bool hasBiller, hasHistoryBeenVerified;
    Routine? patience;

    /// <summary>The active one; a stand-in when there is no store, none when nothing is sold in this build.</summary>
    public Biller? Biller { get; private set; }

    public IReadOnlyList<Biller> Billers => billers;
    public IReadOnlyList<Product> Products => products;
    public IReadOnlyList<CurrencyProduct> CurrencyProducts => currencyProducts;

    /// <summary>The store was asked, and hasn't answered yet. Until then nothing else can be bought.</summary>
    public Product? PendingProduct { get; private set; }

    public static bool IsBillingEnabled => BuildInfo.Instance.UseBilling;
    public bool HasBillerInitialized => hasBiller && Biller!.HasInitialized;
    public bool HasBillerInitializedSuccessfully => hasBiller && Biller!.InitializedSuccessfully;

    /// <summary>Only there do players expect a button for it; elsewhere it happens by itself.</summary>
    public bool CanRestorePurchases => hasBiller && Device.Platform == "osx";

    /// <summary>The store is about to be asked.</summary>
    public static event Action<Product>? OnPrePurchase;

    /// <summary>The goods are there. Whoever adds to them does so at once, and leaves the saving to this class.</summary>
    public static event Action<Product>? OnPurchaseCompleted;

    public static event Action<Product?, PurchaseFailureReason>? OnPurchaseFailed;

    /// <summary>The store takes long; the player goes on meanwhile, and gets what he pays for whenever it answers.</summary>
    public static event Action<Product>? OnPurchaseDelayed;

    public static event Action<bool>? OnPurchasesRestored;

    protected override void AwakeManager()
    {
        PlayerProfileManager.OnProfileLoaded += OnPlayerProfileLoaded;
        LoadProducts();
        if (IsBillingEnabled) LoadBillers();
    }

    protected override void OnRemoved()
    {
        PlayerProfileManager.OnProfileLoaded -= OnPlayerProfileLoaded;
        Restraint.Menus.Release(this);
        base.OnRemoved();
    }

    public Product? GetProduct(string id) => productsById.GetValueOrDefault(id);

    void LoadProducts()
    {
        foreach (var product in ResourcesManager.LoadAll<Product>(ProductsResourcePath))
        {
            if (string.IsNullOrEmpty(product.Id))
            {
                LogWarning($"Ignoring IAP product \"{product.Name}\" because it has no ID.");
                continue;
            }
            products.Add(product);
            productsById[product.Id] = product;
            if (product is CurrencyProduct pack) currencyProducts.Add(pack);
        }
        if (IsDebuggingEnabled) Log($"Loaded \"{products.Count}\" products.");
    }

    void LoadBillers()
    {
        var root = SceneObject.Create("Billers", Transform).Transform;
        foreach (var template in ResourcesManager.LoadAll<Biller>(BillersResourcePath))
            if (template.IsSdkAvailable()) AddBiller(SceneObject.Instantiate(template, root));
        hasBiller = billers.Count > 0;
        if (!hasBiller)
        {
            Biller = SceneObject.Create("Stub Biller", root).Add<StubBiller>();
            Runtime.Log.Info("No billers found. Skipping billing.");
            return;
        }
        Biller = billers[0];
        if (IsDebuggingEnabled) Log($"Initializing biller \"{Biller.Name}\".");
        Biller.Initialize();
    }

    void AddBiller(Biller biller)
    {
        biller.OnInitialized += OnBillerInitialized;
        biller.OnPurchaseCompleted += CompletePurchase;
        biller.OnPurchaseFailed += FailPurchase;
        biller.OnPurchasesRestored += OnPurchasesRestoredInternal;
        billers.Add(biller);
    }

    protected virtual void OnBillerInitialized(Biller biller, BillerInitializationResult result)
    {
        if (IsDebuggingEnabled) Log($"Biller \"{biller.Name}\" finished initializing with result \"{result}\".");
        VerifyPurchaseHistory();
    }

    void OnPlayerProfileLoaded(PlayerProfile? profile)
    {
        if (profile is null) return;
        VerifyPurchaseHistory();
        var paid = unclaimed.ToArray();
        unclaimed.Clear();
        foreach (var (product, transactionId) in paid) CompletePurchase(product, transactionId);
    }

    // Buying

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
        if (product.Exists() && PendingProduct.Exists() && PendingProduct != product) return;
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

    // What the store knows to be the player's

    /// <summary>Once, as soon as both the store and the profile are there: brings back what a new profile lacks.</summary>
    void VerifyPurchaseHistory()
    {
        if (hasHistoryBeenVerified || !HasBillerInitialized || PlayerProfile.Main is not { } profile) return;
        hasHistoryBeenVerified = true;
        var missing = products.FindAll(product => product.IsManaged && Biller!.HasReceipt(product) && !profile.Billing.History.HasBeenPurchased(product));
        if (missing.Count > 0) ProcessRestores(missing);
    }

    protected virtual void ProcessRestores(List<Product> missing)
    {
        foreach (var product in missing)
        {
            Log($"Restoring purchase of product \"{product.Id}\"...");
            CompletePurchase(product);
        }
    }

    public void RestorePurchases()
    {
        if (!hasBiller) return;
        if (CanRestorePurchases) Biller!.RestorePurchases();
        else LogWarning("Purchase restoring not supported on this platform.");
    }

    protected virtual void OnPurchasesRestoredInternal(bool wasSuccessful) => OnPurchasesRestored.InvokeEach(wasSuccessful);

    public void ConsumePurchase(Product product)
    {
        if (!hasBiller) return;
        if (product.Type == ProductType.Subscription)
        {
            LogWarning($"Can't consume purchase of product \"{product.Id}\" because the producttype ({product.Type}) is not consumable.");
            return;
        }
        Log($"Consuming purchase of product \"{product.Id}\".");
        Biller!.ConsumePurchase(product);
    }
}
