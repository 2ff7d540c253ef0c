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

    internal static readonly LogCategory Lc = new("billing", "Billing", verbosity: Verbosity.Detailed);

    readonly List<Biller> billers = [];
    readonly List<Product> products = [];
    readonly List<CurrencyProduct> currencyProducts = [];
    readonly Dictionary<string, Product> productsById = [];

    bool hasBiller, hasHistoryBeenVerified;

    /// <summary>The active one; a stand-in when there is no store, none when nothing is sold in this build.</summary>
    public Biller? Biller { get; private set; }

    public IReadOnlyList<Biller> Billers => billers;
    public IReadOnlyList<Product> Products => products;
    public IReadOnlyList<CurrencyProduct> CurrencyProducts => currencyProducts;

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
