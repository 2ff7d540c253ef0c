using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>How often the player bought each product of the store, by product id.</summary>
public sealed class BillingHistory : StringKeyValueFile
{
    public const string NodeName = "PURCHASES";

    public BillingHistory() { }
    public BillingHistory(string nodeName) : base(nodeName) { }

    public int GetPurchaseCount(Product product) => GetInt32(product.Id, 0);
    public void SetPurchaseCount(Product product, int count) => SetInt32(product.Id, count);
    public bool HasBeenPurchased(Product product) => GetPurchaseCount(product) > 0;

    /// <summary>What one has for good counts once.</summary>
    public void OnPurchaseCompleted(Product product)
    {
        if (!product.IsManaged || !HasBeenPurchased(product)) SetPurchaseCount(product, GetPurchaseCount(product) + 1);
    }
}

/// <summary>
/// The part of a profile that remembers what was bought for real money, and which payments it was for: a store tells of a
/// payment until it knows that the goods are safe, and they must come only once.
/// </summary>
public sealed class BillingModule(PlayerProfile profile) : ProfileModule(profile, "BILLING")
{
    const string DeliveredName = "DELIVERED";

    StringKeyValueFile delivered = new(DeliveredName);

    public BillingHistory History { get; private set; } = new(BillingHistory.NodeName);

    /// <summary>The goods of this payment are in the profile.</summary>
    public bool HasDelivered(string transactionId) => delivered.HasBool(transactionId);

    public void SetDelivered(string transactionId)
    {
        if (transactionId != "") delivered.SetBool(transactionId, true);
    }

    protected override void Save(Node moduleNode)
    {
        moduleNode.AddFile(History);
        moduleNode.AddFile(delivered);
    }

    protected override void Load(Node moduleNode)
    {
        History = moduleNode.FindNode(BillingHistory.NodeName)?.ReadFile<BillingHistory>() ?? History;
        delivered = moduleNode.FindNode(DeliveredName)?.ReadFile<StringKeyValueFile>() ?? delivered;
    }
}
