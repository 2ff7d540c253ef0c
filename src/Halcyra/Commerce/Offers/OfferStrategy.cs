/*
 * Sets the price and worth of the next offer in one of three ways: from the latest offer's
 * outcome, from the average accepted price, or from a prepared chain. The module turns a strategy
 * on and off through the internal pair of methods, asks it for an offer, and reports what became
 * of it through the accept and decline hooks. The two generated strategies read the module's offer
 * history afresh for each offer. The chain strategy keeps its place in the chain module and hands
 * over to a generated one when the chain ends or yields nothing valid.
 */
using System.Globalization;
using System.Text;

namespace Halcyra.Commerce;

/// <summary>Decides what the next offer costs, and what it is worth.</summary>
public abstract class OfferStrategy(OfferModule offerModule)
{
    /// <summary>
    /// Makes enabling and disabling idempotent: a second call in a row does nothing, so a hook that
    /// subscribes to an event can't do so twice.
    /// </summary>
    bool isEnabled;

    protected OfferModule OfferModule => offerModule;

    /// <summary>None if it has none.</summary>
    public abstract Offer? GetOffer();

    public virtual void AppendDebug(StringBuilder text) { }

    // What became of the last one

    public virtual void OnOfferAccepted() { }
    public virtual void OnOfferDeclined() { }

    protected virtual void OnEnabled() { }
    protected virtual void OnDisabled() { }

    /// <summary>
    /// The flag changes before the hook runs, so a hook that leads back here returns at once
    /// instead of running again.
    /// </summary>
    internal void EnableInternal()
    {
        if (isEnabled) return;
        isEnabled = true;
        OnEnabled();
    }

    internal void DisableInternal()
    {
        if (!isEnabled) return;
        isEnabled = false;
        OnDisabled();
    }
}

/// <summary>Asks more from who has bought, and less from who hasn't.</summary>
public sealed class FluctuatingOfferStrategy(OfferModule offerModule) : OfferStrategy(offerModule)
{
    float lastPrice;

    /// <summary>
    /// With no history the starting price is used; otherwise the last raw price goes up after a
    /// purchase and down after a refusal. With a last price of 10 and a downward multiplier of 0.75
    /// that gives 7.5, which rounds to 8.
    /// </summary>
    public override Offer GetOffer()
    {
        float price = OfferModule.OfferHistory.Latest is not { } last ? OfferModule.StartingPrice.Value
            : last.RawPrice * (last.WasAccepted ? OfferModule.GetUpwardPricingMultiplier(last.RawPrice) : OfferModule.GetDownwardPricingMultiplier(last.RawPrice));
        // Rounding comes first and the floor of 1 after it, so 0.4 becomes 0 and then 1. The
        // rounded price is kept for the debug text, and also picks the value ratio.
        lastPrice = Math.Max(MathF.Round(price), 1);
        return new(lastPrice, lastPrice * OfferModule.GetPriceValueRatio(lastPrice));
    }

    public override void AppendDebug(StringBuilder text) => text.Append(CultureInfo.InvariantCulture, $"Price: {lastPrice}\nUpward multiplication: ")
        .Append(CultureInfo.InvariantCulture, $"{OfferModule.GetUpwardPricingMultiplier(lastPrice)}\nDownward multiplication: {OfferModule.GetDownwardPricingMultiplier(lastPrice)}\n");
}

/// <summary>Asks a multiple of what the player has paid on average.</summary>
public sealed class HistoryAverageOfferStrategy(OfferModule offerModule) : OfferStrategy(offerModule)
{
    /// <summary>
    /// Once there is a history, the price is the accepted average, taken as at least 1, times the
    /// aggressiveness. An average of 4 and an aggressiveness of 1.5 give 6.
    /// </summary>
    public override Offer GetOffer()
    {
        var history = OfferModule.OfferHistory;
        float price = OfferModule.StartingPrice.Value;
        if (history.Count > 0)
        {
            float average = history.GetAcceptedPricesAverage();
            // A single record is left alone even when its average is 0; from two on, an average of
            // 0 or less wipes the history, while this offer is still priced from the floor of 1.
            if (average <= 0 && history.Count > 1)
            {
                Log.Info("<color=grey>Resetting history (too many wrong guesses).</color>");
                history.Clear();
            }
            price = Math.Max(1, Math.Max(average, 1) * OfferModule.PricingAggressiveness.Value);
        }
        price = MathF.Round(price);
        // The price is worked out by now, so dropping a refused first record changes only later
        // offers. The count is read again here because the history may just have been cleared.
        if (history.Count == 2 && !history.Offers[0].WasAccepted)
        {
            Log.Info("<color=grey>Removed wrong first-time guess</color>");
            history.RemoveOfferRecord(0);
        }
        return new(price, price * OfferModule.GetPriceValueRatio(price));
    }
}

/// <summary>Takes the offers of a chain in their order. When something is wrong with them, it gives way to the usual ones.</summary>
public sealed class OfferChainStrategy(OfferModule offerModule) : OfferStrategy(offerModule)
{
    /// <summary>
    /// Bounds the search, so that a chain full of invalid offers can't keep the loop running for
    /// ever.
    /// </summary>
    const int MostAttempts = 100;

    OfferChainModule Chains => OfferModule.OfferChainModule;

    /// <summary>
    /// Both an exception and an empty result end in the same fallback: the generated strategy
    /// becomes the active one and supplies this very offer.
    /// </summary>
    public override Offer? GetOffer()
    {
        try
        {
            if (FindValidOffer() is { } offer) return offer;
        }
        catch (Exception exception)
        {
            OfferModule.LogError($"Encountered an unexpected {exception.GetType().Name} whilst fetching an offer from an offer chain. {exception}");
        }
        OfferModule.LogWarning("Falling back to a generated offer strategy because the offer chain strategy failed to return a valid offer.");
        return OfferModule.ActivateGeneratedOfferStrategy().GetOffer();
    }

    /// <summary>
    /// Advances the chain itself past each invalid offer, so these stay skipped on the next call.
    /// Chain and offer are read again on each turn, because advancing changes them.
    /// </summary>
    Offer? FindValidOffer()
    {
        for (int attempt = 0; attempt < MostAttempts; attempt++)
        {
            if (Chains.OfferChain is not { } chain)
            {
                OfferModule.LogWarning("Could not retrieve an offer because no offer chain is active.");
                return null;
            }
            if (Chains.CurrentOffer is not { } offer)
            {
                OfferModule.LogWarning($"Fetched a null offer from offer chain {chain.Id}.");
                return null;
            }
            if (OfferModule.ValidateOffer(offer)) return offer;
            OfferModule.LogWarning($"Failed to validate offer {Chains.OfferIndex + 1}/{chain.Offers.Count} of offer chain {chain.Id}. Moving on to the next offer.");
            Chains.AdvanceOffer();
        }
        OfferModule.LogWarning($"Failed to fetch a valid offer from the offer chain after surpassing the maximum amount of allowed attempts ({MostAttempts}).");
        return null;
    }

    /// <summary>
    /// One purchase ends the whole chain, while a refusal only moves on to its next offer.
    /// </summary>
    public override void OnOfferAccepted() => Chains.EndOfferChain();
    public override void OnOfferDeclined() => Chains.AdvanceOffer();

    /// <summary>
    /// Listens only while enabled, so a chain that ends while another strategy is in use doesn't
    /// switch strategies from here.
    /// </summary>
    protected override void OnEnabled() => Chains.OnOfferChainEnded += OnOfferChainEnded;
    protected override void OnDisabled() => Chains.OnOfferChainEnded -= OnOfferChainEnded;

    void OnOfferChainEnded(OfferChain chain) => OfferModule.ActivateGeneratedOfferStrategy();

    public override void AppendDebug(StringBuilder text)
    {
        text.Append($"Chain: {(Chains.OfferChain is { } active ? $"{active.Id}" : "N/A")}");
        if (Chains.OfferChain is { } chain) text.Append($", offer {Chains.OfferIndex + 1}/{chain.Offers.Count}.");
        text.Append('\n');
    }
}
