using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>How often the player bought each product of the store, by product id.</summary>
public sealed class BillingHistory : StringKeyValueFile
{
    public const string NodeName = "PURCHASES";

    public BillingHistory() { }
    public BillingHistory(string nodeName) : base(nodeName) { }
}

/// <summary>The part of a profile that remembers what was bought for real money.</summary>
public sealed class BillingModule(PlayerProfile profile) : ProfileModule(profile, "BILLING")
{
    public BillingHistory History { get; private set; } = new(BillingHistory.NodeName);

    protected override void Save(Node moduleNode) => moduleNode.AddFile(History);

    protected override void Load(Node moduleNode)
    {
        if (moduleNode.FindNode(BillingHistory.NodeName)?.ReadFile<BillingHistory>() is { } saved) History = saved;
    }
}
