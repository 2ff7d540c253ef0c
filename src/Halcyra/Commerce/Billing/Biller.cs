namespace Halcyra.Commerce;

public enum BillerInitializationResult { None, Success, SuccessWithErrors, CriticalError }

/// <summary>The number is shown to the player, and counted.</summary>
public enum PurchaseFailureReason
{
    Unknown,
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
}

/// <summary>Connects the game to one store. Its template lies in the folder "Billers"; the first one that is available is used.</summary>
public abstract class Biller : Component
{
    public BillerInitializationResult InitializationResult { get; private set; }

    public bool HasInitialized => InitializationResult != BillerInitializationResult.None;
    public bool InitializedSuccessfully => InitializationResult is BillerInitializationResult.Success or BillerInitializationResult.SuccessWithErrors;

    public event Action<Biller, BillerInitializationResult>? OnInitialized;

    /// <summary>Paid, with the store's id of the payment. It tells of it again at each start, until <see cref="FinishPurchase"/>.</summary>
    public event Action<Product?, string>? OnPurchaseCompleted;

    public event Action<Product?, PurchaseFailureReason>? OnPurchaseFailed;
    public event Action<bool>? OnPurchasesRestored;

    /// <summary>Whether this store can be reached in this build, on this machine.</summary>
    public abstract bool IsSdkAvailable();

    public abstract void Initialize();

    /// <summary>Lets the player pay. The answer comes by one of the events, later or never.</summary>
    public abstract void InitiatePurchase(Product product);

    /// <summary>The goods are safe: the store may forget that it still has to tell of this payment.</summary>
    public abstract void FinishPurchase(string transactionId);

    public abstract string GetProductTitle(Product product);
    public abstract decimal GetProductPrice(Product product);
    public abstract string GetProductPriceString(Product product);

    /// <summary>The store knows that the player has paid for it.</summary>
    public abstract bool HasReceipt(Product product);
    public abstract string GetReceipt(Product product);

    public abstract void RestorePurchases();

    /// <summary>Lets something that is bought once be bought again.</summary>
    public abstract void ConsumePurchase(Product product);

    protected virtual void OnInitializedInternal(BillerInitializationResult result)
    {
        InitializationResult = result;
        switch (result)
        {
            case BillerInitializationResult.Success: break;
            case BillerInitializationResult.SuccessWithErrors: Log.Warning($"Biller \"{Name}\" initialized with errors."); break;
            case BillerInitializationResult.CriticalError: Log.Error($"Failed to initialize biller \"{Name}\"."); break;
            default: Log.Warning($"Unknown biller initialization problem for biller \"{Name}\"."); break;
        }
        OnInitialized.InvokeEach(this, result);
    }

    protected virtual void OnPurchaseCompletedInternal(Product? product, string transactionId) => OnPurchaseCompleted.InvokeEach(product, transactionId);
    protected virtual void OnPurchaseFailedInternal(Product? product, PurchaseFailureReason reason) => OnPurchaseFailed.InvokeEach(product, reason);

    protected virtual void OnPurchasesRestoredInternal(bool wasSuccessful)
    {
        if (wasSuccessful) Log.Info("Successfully restored purchases.");
        else Log.Error("Failed to restore purchases.");
        OnPurchasesRestored.InvokeEach(wasSuccessful);
    }
}

/// <summary>Stands in where there is no store: it sells nothing.</summary>
public sealed class StubBiller : Biller
{
    public override bool IsSdkAvailable() => true;

    public override void Initialize()
    {
        Log.Warning("Tried to initialize the stub biller.");
        OnInitializedInternal(BillerInitializationResult.CriticalError);
    }

    public override void InitiatePurchase(Product product) => OnPurchaseFailedInternal(product, PurchaseFailureReason.PurchasingUnavailable);
    public override void FinishPurchase(string transactionId) { }
    public override string GetProductTitle(Product product) => "";
    public override decimal GetProductPrice(Product product) => 0;
    public override string GetProductPriceString(Product product) => "";
    public override bool HasReceipt(Product product) => false;
    public override string GetReceipt(Product product) => "";
    public override void RestorePurchases() { }
    public override void ConsumePurchase(Product product) { }
}
