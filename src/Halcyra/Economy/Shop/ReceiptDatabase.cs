using System.Diagnostics.CodeAnalysis;
using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>The purchases that wait for their delivery, in the order in which they were made.</summary>
public sealed class ReceiptDatabase(PlayerProfile profile) : ProfileModule(profile, "RECEIPTS")
{
    readonly List<Receipt> receipts = [];
    /// <summary>Taken out of the list, but not in the player's hands yet: they are saved until they are.</summary>
    readonly List<Receipt> inDelivery = [];

    /// <summary>For products that this version of the game doesn't know, but that are paid: they are written back as they were read.</summary>
    readonly List<Node> unknownReceipts = [];

    public IReadOnlyList<Receipt> Receipts => receipts;

    public event Action<Receipt>? OnReceiptAdded;
    public event Action<Receipt>? OnReceiptRemoved;

    public bool HasReceipt(Receipt receipt) => receipts.Contains(receipt);

    public IReadOnlyList<Receipt> GetReceipts(IProduct product) => GetReceipts(product.Id);
    public IReadOnlyList<Receipt> GetReceipts(string productId) => receipts.FindAll(receipt => receipt.Product.Id == productId);

    public void AddReceipt(Receipt receipt)
    {
        if (HasReceipt(receipt)) return;
        receipts.Add(receipt);
        OnReceiptAdded.InvokeEach(receipt);
    }

    public void RemoveReceipt(Receipt receipt)
    {
        if (receipts.Remove(receipt)) OnReceiptRemoved.InvokeEach(receipt);
    }

    /// <summary>Removes the receipt and hands over its goods. Should that fail, it is saved on, and tried again at the next start.</summary>
    internal bool Deliver(Receipt receipt, bool expired)
    {
        inDelivery.Add(receipt);
        RemoveReceipt(receipt);
        try
        {
            receipt.CompletePaywall(expired);
            return inDelivery.Remove(receipt);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }

    protected override void Save(Node moduleNode)
    {
        foreach (var receipt in inDelivery) moduleNode.AddFile(receipt);
        foreach (var receipt in receipts) moduleNode.AddFile(receipt);
        foreach (var unknown in unknownReceipts) moduleNode.AddNode(unknown);
    }

    protected override void Load(Node moduleNode)
    {
        foreach (var receipt in receipts.ToArray()) RemoveReceipt(receipt);
        unknownReceipts.Clear();
        foreach (var node in moduleNode.ChildNodes)
            if (TryLoad(node, out var receipt)) AddReceipt(receipt);
            else if (node.TryKeepAsItIs()) unknownReceipts.Add(node);
    }

    static bool TryLoad(Node node, [NotNullWhen(true)] out Receipt? receipt)
    {
        receipt = null;
        string id = node.ReadFile<ProductId>()?.Value ?? "";
        if (ShopManager.Instance.GetProduct(id) is not { } product)
        {
            Log.Warning($"Receipt \"{node}\" refers to unknown product \"{id}\". It is kept for later versions.");
            return false;
        }
        node.ReadFile(receipt = product.CreateReceipt(isNewlyPurchased: false));
        return true;
    }

    /// <summary>The first field of a receipt, which tells what kind it is.</summary>
    sealed class ProductId : HcInternalFile
    {
        public string Value { get; private set; } = "";

        public override void ReadInternal(BinaryReader reader) => Value = reader.ReadString();
        public override void WriteInternal(BinaryWriter writer) => throw new NotSupportedException();
    }
}
