/*
 * Lets billing be inspected and driven from the console. Purchasing and consuming go through
 * WithProduct, which turns the typed ID into a product and hands it to the manager's own methods,
 * so a typed purchase is refused for the same reasons as one from a menu. The listings read the
 * profile's purchase counts and the biller's receipts, which needn't agree: consuming a product
 * doesn't lower its count.
 */
using System.Text;
using Halcyra.Storage;

namespace Halcyra.Commerce;

public partial class BillingManager
{
    static readonly BoolConVar debug = new("billing_debug", false, "Toggles billing debugging.");
    static readonly ConCommand history = new("billing_history", PrintHistory, "Lists previous purchases.");
    static readonly ConCommand receipts = new("billing_receipts", LogReceipts, "Lists all receipts.");

    /// <summary>
    /// The lambda reads the field when the command runs; during this initializer it is still null,
    /// hence the "!".
    /// </summary>
    static readonly ConCommand purchase = new("billing_purchase", arguments => WithProduct(purchase!, arguments, Instance.InitiatePurchase),
        "<product ID>", "Purchases the product with the provided ID.");

    static readonly ConCommand consume = new("billing_consume", arguments => WithProduct(consume!, arguments, Instance.ConsumePurchase),
        "<product ID>", "Consumes a managed product.");

    public static bool IsDebuggingEnabled { get => debug; set => debug.Value = value; }

    static void PrintHistory()
    {
        // Prints nothing until there is a profile; after that, a product never bought is listed
        // with 0.
        if (PlayerProfile.Main?.Billing.History is not { } bought) return;
        Console.Print(string.Join('\n', Instance.products.Select(product => $"{product.Id}\t{bought.GetPurchaseCount(product)}")));
    }

    static void LogReceipts()
    {
        var manager = Instance;
        // Testing Biller for null wouldn't do: without a store, a stub stands there.
        if (!manager.hasBiller)
        {
            Runtime.Log.Info("Can't list receipts because no biller is active.");
            return;
        }
        var text = new StringBuilder("--- Receipts ---\n");
        foreach (var product in manager.products)
        {
            bool hasReceipt = manager.Biller!.HasReceipt(product);
            text.Append($"Product: {product.Id}\nHasReceipt: {hasReceipt}\n");
            if (hasReceipt) text.Append($"Receipt: {manager.Biller.GetReceipt(product)}\n");
            text.Append('\n');
        }
        Runtime.Log.Info(text.ToString());
    }

    static void WithProduct(ConCommand command, string[] arguments, Action<Product> act)
    {
        if (arguments.Length != 1) command.PrintSyntaxError();
        else if (Instance.GetProduct(arguments[0]).OrNull() is { } product) act(product);
        else LogWarning($"Could not find a product with ID \"{arguments[0]}\".");
    }
}
