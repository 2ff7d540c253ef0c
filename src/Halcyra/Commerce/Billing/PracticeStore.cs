using System.Globalization;

namespace Halcyra.Commerce;

/// <summary>What the player says to a payment, or the one who plays tricks on the game.</summary>
public enum StoreAnswer { Pay, Cancel, Decline, Never }

/// <summary>
/// Stands in for a vendor's store, as unreliable as that can be told to be. Nothing is charged, but all else is real: what
/// was paid stands in a book outside of the saved games.
/// </summary>
[InitialisedAtStart]
public sealed class PracticeStore : Component, IStore
{
    static readonly StringConVar consoleAnswer = new("store_answer", "", "What the practice store is told instead of asking the player: pay, cancel, decline or never.");
    static readonly FloatConVar delay = new("store_delay", 0, "Seconds until the practice store tells what became of a payment.");

    readonly StoreBook book = new($"{App.ServicesFolder}/practice-store.txt");

    /// <summary>Asks the player, and calls back with his answer. Without anybody who does, payments are made at once.</summary>
    public static Action<StoreProduct, Action<StoreAnswer>>? AskPlayer { get; set; }

    public bool IsAvailable => true;
    public bool CanMakePayments => true;

    public event Action<string?, IReadOnlyList<StoreProduct>>? OnInitialized;
    public event Action<IReadOnlyList<StoreTransaction>>? OnTransactionsChanged;
    public event Action<string?, IReadOnlyList<StoreTransaction>>? OnRestored;

    public void Initialize() => StartRoutine(Open());

    IEnumerator<Wait> Open()
    {
        yield return Wait.Frame; // No real one answers before it is asked.
        OnInitialized.InvokeEach(null, [.. BillingManager.Instance.Products.Select(Describe)]);
        if (book.Unfinished.Select(Describe).ToArray() is { Length: > 0 } open) OnTransactionsChanged.InvokeEach(open);
    }

    /// <summary>Called like its file, in words.</summary>
    static string TitleOf(Product product) => string.Concat(product.Name.Select((letter, i) => i > 0 && char.IsUpper(letter) ? $" {char.ToLowerInvariant(letter)}" : $"{letter}"));

    static StoreProduct Describe(Product product) =>
        new(product.Id, TitleOf(product), string.Create(CultureInfo.InvariantCulture, $"€{product.ReferencePrice:0.##}"), (decimal)product.ReferencePrice);

    static StoreTransaction Describe(StorePayment payment) => new(payment.Id, payment.ProductId, StoreTransactionState.Purchased);

    public void Buy(string productId, int quantity) => StartRoutine(Sell(BillingManager.Instance.GetProduct(productId)!));

    IEnumerator<Wait> Sell(Product product)
    {
        // What somebody has for good isn't charged again.
        var payment = product.IsManaged ? book.Find(product.Id) : null;
        StoreAnswer? answer = payment is not null || AskPlayer is null ? StoreAnswer.Pay : null;
        if (Enum.TryParse<StoreAnswer>(consoleAnswer.Value, ignoreCase: true, out var told)) answer = told;
        if (answer is null)
        {
            BillingManager.SetInputEnabled(true);
            AskPlayer!(Describe(product), given => answer = given);
            yield return Wait.Until(() => answer is not null);
            BillingManager.SetInputEnabled(false);
        }
        if (answer == StoreAnswer.Never) yield break;
        if (answer == StoreAnswer.Pay) payment ??= book.Add(product);
        yield return Wait.UnscaledSeconds(delay.Value);
        OnTransactionsChanged.InvokeEach([payment is not null ? Describe(payment) : Refuse(product, answer)]);
    }

    static StoreTransaction Refuse(Product product, StoreAnswer? answer) => answer switch
    {
        StoreAnswer.Cancel => new("", product.Id, StoreTransactionState.Failed, "Cancelled.", PurchaseFailureReason.UserCancelled),
        StoreAnswer.Decline => new("", product.Id, StoreTransactionState.Failed, "The card was declined.", PurchaseFailureReason.PaymentDeclined),
        _ => new("", product.Id, StoreTransactionState.Failed, "The payment can't be written down."),
    };

    public void Finish(string transactionId) => book.Finish(transactionId);

    public void Restore() => OnRestored.InvokeEach(null,
        [.. BillingManager.Instance.Products.Where(product => product.IsManaged).Select(product => book.Find(product.Id)).OfType<StorePayment>().Select(Describe)]);

    public string? GetReceipt(string productId) => BillingManager.Instance.GetProduct(productId).OrNull()?.IsManaged == true ? book.Find(productId)?.Id : null;

    public void Consume(string productId) => book.Remove(productId);
}
