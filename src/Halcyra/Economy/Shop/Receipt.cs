using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>
/// One purchase. Its end is never saved: it follows from the time of the purchase and from how long the product takes
/// today. While the game runs, the end doesn't depend on the device's clock.
/// </summary>
public class Receipt : HcInternalFile
{
    const ushort SerializationVersion = 1;

    public Receipt(IProduct product, bool isNewlyPurchased) : base(isNewlyPurchased ? "New receipt" : null)
    {
        Product = product;
        if (isNewlyPurchased) PurchaseTime = DateTimeTools.Now;
    }

    public IProduct Product { get; protected set; }

    public DateTime PurchaseTime
    {
        get;
        protected set
        {
            field = value;
            MetaNode?.Name = $"{Product.Id}_{value}";
            SetPaywallDuration(Product.PaywallSettings.ToTimeSpan());
        }
    }

    public DateTime CompletionDateTime { get; private set; }

    /// <summary>The same moment in seconds since the start of the program.</summary>
    public double CompletionTime { get; private set; }

    public bool HasCompletedPaywall { get; private set; }

    internal bool IsDelivered { get; private set; }

    /// <summary>The goods are there.</summary>
    public event Action<Receipt>? OnPaywallCompleted;

    public void SetPaywallDuration(TimeSpan duration)
    {
        // By universal time, or the wait would change with summer time.
        var end = PurchaseTime.ToUniversalTime() + duration;
        // A clock that was set back since would make the wait longer than it ever was.
        CompletionTime = Clock.UnscaledTime + Math.Min((end - DateTimeTools.Now.ToUniversalTime()).TotalSeconds, duration.TotalSeconds);
        CompletionDateTime = end.ToLocalTime();
    }

    /// <summary>Lets it be delivered at the next check.</summary>
    public void RemovePaywall() => SetPaywallDuration(TimeSpan.Zero);

    public float GetTimeTillAvailable() => (float)Math.Max(CompletionTime - Clock.UnscaledTime, 0);

    /// <summary>Negative once the wait is over.</summary>
    public TimeSpan GetTimeSpanTillAvailable() => TimeSpan.FromSeconds(CompletionTime - Clock.UnscaledTime);

    public void UpdatePaywall() => HasCompletedPaywall |= Clock.UnscaledTime >= CompletionTime;

    /// <summary>Delivers the goods, once.</summary>
    /// <param name="expired">The wait ran out, and wasn't ended early.</param>
    public void CompletePaywall(bool expired)
    {
        HasCompletedPaywall = true;
        if (IsDelivered) return;
        OnPaywallCompletedInternal(expired);
        IsDelivered = true;
    }

    /// <summary>Where kinds of the game hand over what was bought.</summary>
    protected virtual void OnPaywallCompletedInternal(bool expired) => OnPaywallCompleted.InvokeEach(this);

    public override string ToString() => MetaNode?.Name ?? Product.Id;

    public override void WriteInternal(BinaryWriter writer)
    {
        writer.Write(Product.Id);
        writer.Write(SerializationVersion);
        writer.Write(PurchaseTime.ToBinary());
        writer.Write(false); // What was delivered isn't written any more.
    }

    public override void ReadInternal(BinaryReader reader)
    {
        reader.ReadString(); // The product made this receipt.
        ushort version = reader.ReadUInt16();
        if (version > SerializationVersion)
        {
            Log.Warning($"Unsupported serialization version {version} for receipt {this}.");
            return;
        }
        var saved = EncodingExtensions.ToDate(reader.ReadInt64()) ?? default;
        // After a clock was set back, the purchase lies ahead: the wait begins anew, and is no longer than that.
        PurchaseTime = saved.ToUniversalTime() > DateTimeTools.Now.ToUniversalTime() ? DateTimeTools.Now : saved;
        reader.ReadBoolean();
    }
}
