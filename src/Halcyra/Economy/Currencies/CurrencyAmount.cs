using System.Globalization;

namespace Halcyra.Economy;

/// <summary>So much of a currency: a price, a reward. Files write it "250 Soft".</summary>
public readonly record struct CurrencyAmount
{
    readonly Currency? currency;

    public CurrencyAmount(CurrencyType type, int amount) => (CurrencyType, Amount) = (type, amount);

    public CurrencyAmount(Currency currency, int amount) : this(currency.CurrencyType, amount) => this.currency = currency;

    public static CurrencyAmount Empty => default;

    public CurrencyType CurrencyType { get; }
    public int Amount { get; }

    /// <summary>The definition of its type.</summary>
    public Currency? Currency => currency.OrNull() ?? EconomyManager.Instance.GetCurrency(CurrencyType);

    /// <summary>Whether the definition is known already makes no difference.</summary>
    public bool Equals(CurrencyAmount other) => (CurrencyType, Amount) == (other.CurrencyType, other.Amount);
    public override int GetHashCode() => HashCode.Combine(CurrencyType, Amount);

    public override string ToString() => $"{Amount} {currency.OrNull()?.Name.Plural ?? CurrencyType.ToString()}";

    internal static CurrencyAmount Parse(string text)
    {
        if (text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var amount, var type]) throw new FormatException();
        return new((CurrencyType)TextValues.Read(typeof(CurrencyType), type), int.Parse(amount, CultureInfo.InvariantCulture));
    }
}
