using System.Globalization;

namespace Halcyra.Economy;

/// <summary>How long a purchase takes until it is delivered. Files write it "hours:minutes:seconds".</summary>
public readonly record struct PaywallDuration(int Hours, int Minutes, int Seconds)
{
    public TimeSpan ToTimeSpan() => new(Hours, Minutes, Seconds);

    public float GetTotalSeconds() => Hours * 3600 + Minutes * 60 + Seconds;

    internal static PaywallDuration Parse(string text)
    {
        var parts = text.Split(':');
        if (parts.Length != 3) throw new FormatException();
        int Part(int index) => int.Parse(parts[index], NumberStyles.None, CultureInfo.InvariantCulture);
        return new(Part(0), Part(1), Part(2));
    }
}

/// <summary>The waiting time of a product, and what it costs to end it early.</summary>
public sealed class PaywallSettings
{
    public static readonly PaywallSettings None = new();

    /// <summary>Whether screens show a waiting time. The shop goes by the duration alone.</summary>
    public bool HasPaywall;
    public PaywallDuration Duration;

    /// <summary>One for each currency in which the wait can be ended. Without any that is free.</summary>
    public CurrencyAmount[] CompletionPrices = [];

    public TimeSpan ToTimeSpan() => Duration.ToTimeSpan();

    /// <summary>For display: 0 also when the wait can't be ended for that currency.</summary>
    public int GetCompletionPrice(CurrencyType type) => CompletionPrices.In(type) ?? 0;
}

public static class PriceExtensions
{
    /// <summary>What has no price at all is free; otherwise it is sold only for the currencies that are listed.</summary>
    public static int? In(this CurrencyAmount[] prices, CurrencyType type)
    {
        foreach (var price in prices)
            if (price.CurrencyType == type) return price.Amount;
        return prices.Length == 0 ? 0 : null;
    }
}
