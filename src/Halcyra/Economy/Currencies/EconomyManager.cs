/*
 * Answers what a currency is and what an amount is worth in another, passing both questions to the
 * CurrencyDatabase it holds.
 */
namespace Halcyra.Economy;

/// <summary>Knows the currencies and what they are worth to each other.</summary>
[InitialisedAtStart]
public sealed class EconomyManager : Manager<EconomyManager>
{
    public CurrencyDatabase CurrencyDatabase = null!;

    static EconomyManager() => TextValues.Add(CurrencyAmount.Parse);

    public Currency? GetCurrency(CurrencyType type) => CurrencyDatabase.GetCurrency(type);

    /// <summary>
    /// An amount already in the target currency, or a target that isn't found, comes back
    /// unchanged, so check the result's CurrencyType.
    /// </summary>
    public CurrencyAmount ConvertCurrency(CurrencyAmount amount, CurrencyType targetCurrencyType) =>
        amount.CurrencyType != targetCurrencyType && GetCurrency(targetCurrencyType).OrNull() is { } target ? ConvertCurrency(amount, target) : amount;

    public CurrencyAmount ConvertCurrency(CurrencyAmount amount, Currency toCurrency) => CurrencyDatabase.ConvertCurrency(amount, toCurrency);
}
