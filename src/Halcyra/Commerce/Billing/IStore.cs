namespace Halcyra.Commerce;

/// <summary>One entry of a store's catalogue. The text is for players, the number for sums.</summary>
public sealed record StoreProduct(string Id, string Title, string PriceText, decimal Price);

public enum StoreTransactionState { Purchasing, Purchased, Failed, Restored, Deferred, Refunded }

/// <param name="Id">Names this payment, and no other one.</param>
/// <param name="Reason">Why it failed, if it did.</param>
public sealed record StoreTransaction(string Id, string ProductId, StoreTransactionState State,
    string Error = "", PurchaseFailureReason Reason = PurchaseFailureReason.Unknown);

/// <summary>
/// What the game needs of a store. A component beside a <see cref="StoreBiller"/> in a template of the folder "Billers". It
/// answers on the main thread.
/// </summary>
public interface IStore
{
    /// <summary>Asked of the template, before there is a store.</summary>
    bool IsAvailable { get; }

    bool CanMakePayments { get; }

    /// <summary>An error or the catalogue.</summary>
    event Action<string?, IReadOnlyList<StoreProduct>>? OnInitialized;

    /// <summary>Payments that are paid but not finished come again at each start.</summary>
    event Action<IReadOnlyList<StoreTransaction>>? OnTransactionsChanged;

    /// <summary>An error or what the player has for good.</summary>
    event Action<string?, IReadOnlyList<StoreTransaction>>? OnRestored;

    void Initialize();
    void Buy(string productId, int quantity);
    void Finish(string transactionId);
    void Restore();

    /// <summary>The proof that something is the player's for good, if it is.</summary>
    string? GetReceipt(string productId);

    /// <summary>Forgets that proof.</summary>
    void Consume(string productId);
}
