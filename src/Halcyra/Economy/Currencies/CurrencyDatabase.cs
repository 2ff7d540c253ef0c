namespace Halcyra.Economy;

/// <summary>All currencies, one for each type.</summary>
public sealed class CurrencyDatabase : DataAsset
{
    public Currency[] Currencies = [];

    /// <summary>None, after a complaint, for a type that nobody defined.</summary>
    public Currency? GetCurrency(CurrencyType type)
    {
        foreach (var currency in Currencies)
            if (currency.CurrencyType == type) return currency;
        Log.Error($"There is no currency of type {type}.", this);
        return null;
    }

    /// <summary>How much of one is worth a unit of the other.</summary>
    public double GetConversionRatio(Currency from, Currency to) => from.RealWorldValue / to.RealWorldValue;

    public CurrencyAmount ConvertCurrency(CurrencyAmount amount, Currency toCurrency)
    {
        if (amount.Currency.OrNull() is not { } from || from == toCurrency) return amount;
        return new(toCurrency, Currency.Rounded(GetConversionRatio(from, toCurrency) * amount.Amount));
    }
}
