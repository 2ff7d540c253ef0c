namespace Halcyra.Commerce;

/// <summary>The number is shown to the player.</summary>
public enum OfferPurchaseFailureReason { Unknown, BillingFailure, OfferMissing, OfferMismatch, InvalidOffer }

/// <param name="BillingFailureReason">Counts if that was where it failed.</param>
public readonly record struct OfferPurchaseFailureData(Offer? Offer, OfferPurchaseFailureReason Reason,
    PurchaseFailureReason BillingFailureReason = PurchaseFailureReason.Unknown)
{
    bool IsBillingFailure => Reason == OfferPurchaseFailureReason.BillingFailure;

    /// <summary>Like "3", or "1-5" for what the store has said.</summary>
    public string GetErrorCodeString() => IsBillingFailure ? $"{(int)Reason}-{(int)BillingFailureReason}" : $"{(int)Reason}";

    public override string ToString() =>
        $"(reason: {Reason}{(IsBillingFailure ? $", billing failure reason: {BillingFailureReason}" : "")}, error code: {GetErrorCodeString()})\n";
}
