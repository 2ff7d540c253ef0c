using Runtime.Ui;

namespace Halcyra.Economy;

/// <summary>Anything that is sold for the game's own currencies.</summary>
public interface IProduct
{
    /// <summary>Purchases that wait are saved by it.</summary>
    string Id { get; }
    string Name { get; }
    Sprite? Icon { get; }
    PaywallSettings PaywallSettings { get; }

    /// <summary>For display: 0 also when it isn't sold in that currency.</summary>
    int GetPrice(CurrencyType type);

    /// <summary>One for each currency in which it is sold. Without any it is free.</summary>
    CurrencyAmount[] GetPrices();

    /// <param name="isNewlyPurchased">False for a receipt that is read from a file next.</param>
    Receipt CreateReceipt(bool isNewlyPurchased);
}
