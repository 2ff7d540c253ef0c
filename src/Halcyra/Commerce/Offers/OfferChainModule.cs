/*
 * Keeps one chain of offers running, lets at most one other wait, and remembers the ids of ended
 * chains so that none of them is accepted twice. AddOfferChain decides between starting, waiting
 * and ignoring; SetOfferChain makes the switch. AdvanceOffer moves through the offers and, past
 * the last, calls EndOfferChain, which brings in the waiting chain. Listeners hear the end of the
 * old chain, then the start of the new one, then its first offer.
 */
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>The chain that runs, the one that waits for its end, and those that have ended.</summary>
public sealed class OfferChainModule(OfferModule offerModule) : StandardFileModule("CHAINS")
{
    /// <summary>
    /// Acceptance compares only with the ended chains still remembered, so this is also how far
    /// back an id can block a new one.
    /// </summary>
    const int MaxHistorySize = 5;
    const int OfferIndexKey = 10;
    const string HistoryNodeName = "HISTORY", OfferChainNodeName = "CHAIN";

    /// <summary>The oldest first.</summary>
    readonly Queue<OfferChain> history = [];

    /// <summary>
    /// Stays set while EndOfferChain starts this chain; SetOfferChain then clears it, because the
    /// started id is no longer below it.
    /// </summary>
    OfferChain? nextOfferChain;
    /// <summary>
    /// It is -1 while no offer has its turn, which also holds for a chain without offers.
    /// </summary>
    int offerIndex = -1;

    public OfferChain? OfferChain { get; private set; }

    /// <summary>The one of the chain whose turn it is.</summary>
    public Offer? CurrentOffer { get; private set; }

    public int OfferIndex { get => offerIndex; set => SetOfferIndex(value, ignoreDirty: false); }

    public event Action<OfferChain>? OnOfferChainStarted, OnOfferChainEnded;
    public event Action<Offer>? OnOfferChanged;

    // Which chains are taken

    public bool CanAcceptOfferChain(OfferChain? chain) => CanAcceptChainAsPrimary(chain) || CanAcceptChainAsSecondary(chain);

    /// <summary>
    /// The history check comes first and refuses null, hence the later chain!. With chain 5
    /// running, chain 6 cuts in only if it has ReplaceExisting; otherwise it can only wait.
    /// </summary>
    public bool CanAcceptChainAsPrimary(OfferChain? chain) =>
        CanAcceptChainViaHistory(chain) && (OfferChain is null || chain!.ReplaceExisting && OfferChain.Id < chain.Id);

    /// <summary>
    /// A comparison with a missing chain gives false, so nothing running or waiting is no obstacle.
    /// With 5 running and 8 waiting, 7 is refused, while 8 or 9 takes the waiting place.
    /// </summary>
    public bool CanAcceptChainAsSecondary(OfferChain? chain) =>
        CanAcceptChainViaHistory(chain) && !(OfferChain?.Id >= chain!.Id) && !(nextOfferChain?.Id > chain.Id);

    public bool CanAcceptChainViaHistory(OfferChain? chain) => chain is not null && history.All(ended => ended.Id < chain.Id);

    public void AddOfferChain(OfferChain chain)
    {
        if (CanAcceptChainAsPrimary(chain)) SetOfferChain(chain);
        else if (CanAcceptChainAsSecondary(chain))
        {
            nextOfferChain = chain;
            OfferModule.LogDebug($"Offer chain {chain.Id} has been set as the next chain.");
        }
    }

    // How they go on

    public void SetOfferChain(OfferChain? chain)
    {
        // This doesn't ask whether the chain is acceptable; AddOfferChain does that beforehand.
        if (chain == OfferChain) return;
        // The old state is kept aside and the new one set before any event, so listeners to the
        // end already see the new chain.
        var (old, oldIndex) = (OfferChain, offerIndex);
        (OfferChain, CurrentOffer, offerIndex) = (chain, null, -1);
        if (old is not null) EndOfferChainImmediate(old);
        if (OfferChain is not { } started) return; // Whoever heard of the end may have changed it.
        if (nextOfferChain is { } next && started.Id >= next.Id)
        {
            nextOfferChain = null;
            OfferModule.LogDebug($"The next offer chain ({next.Id}) has been cleared.");
        }
        OfferModule.Log($"Started offer chain {started.Id}. {(OfferModule.EnableDebugging ? started : "")}");
        OnOfferChainStarted.InvokeEach(started);
        // A chain with the same id continues where the old one stood, if it is long enough: from
        // index 2, one with four offers goes on at 2, one with two starts at 0.
        bool goesOn = old?.Id == started.Id && oldIndex >= 0 && oldIndex < started.Offers.Count;
        SetOfferIndex(goesOn ? oldIndex : 0, ignoreDirty: true);
    }

    /// <summary>Remembers that a chain has been, without touching the one that runs.</summary>
    public void EndOfferChainImmediate(OfferChain chain)
    {
        Remember(chain);
        OfferModule.Log($"Ended offer chain {chain.Id}.");
        OnOfferChainEnded.InvokeEach(chain);
    }

    void Remember(OfferChain chain)
    {
        history.Enqueue(chain);
        while (history.Count > MaxHistorySize) history.Dequeue();
    }

    public void SetOfferIndex(int index, bool ignoreDirty)
    {
        // An index out of range is ignored, so an empty chain has no current offer. With
        // ignoreDirty the offer is announced even if the index is unchanged.
        if (index == offerIndex && !ignoreDirty || OfferChain is null || index < 0 || index >= OfferChain.Offers.Count) return;
        offerIndex = index;
        CurrentOffer = OfferChain.Offers[index];
        OnOfferChanged.InvokeEach(CurrentOffer);
    }

    /// <summary>After the last one the chain has ended.</summary>
    public void AdvanceOffer()
    {
        if (OfferChain is null) return;
        // An empty chain compares -1 with -1 and so ends at once.
        if (offerIndex < OfferChain.Offers.Count - 1) OfferIndex++;
        else EndOfferChain();
    }

    /// <summary>The one that waits is next.</summary>
    public void EndOfferChain()
    {
        if (OfferChain is null) return;
        SetOfferChain(null);
        if (nextOfferChain is not { } next) return;
        OfferModule.LogDebug($"Moving on the next offer chain {next.Id}.");
        SetOfferChain(next);
    }

    // Saving

    protected override void Save(Node moduleNode)
    {
        if (OfferChain is not null)
        {
            OfferChain.Save(moduleNode.CreateNode(OfferChainNodeName));
            moduleNode.GetIntAttributes().SetPackedUInt32(OfferIndexKey, (uint)offerIndex);
        }
        if (history.Count == 0) return;
        var historyNode = moduleNode.CreateNode(HistoryNodeName);
        foreach (var (i, chain) in history.Index()) chain.Save(historyNode.CreateNode($"{i}"));
    }

    /// <summary>The one that ran goes on before the others are known, which would refuse it.</summary>
    protected override void Load(Node moduleNode)
    {
        history.Clear();
        (OfferChain, nextOfferChain, CurrentOffer, offerIndex) = (null, null, null, -1);
        if (moduleNode.FindChildNode(OfferChainNodeName) is { } chainNode)
        {
            // With history and running chain empty, this one is accepted and starts with its
            // events. Listeners hear of offer 0 first, then of the saved index if it differs.
            AddOfferChain(OfferChain.Load(chainNode, offerModule));
            OfferIndex = (int)moduleNode.GetIntAttributes().GetPackedUInt32(OfferIndexKey, 0);
        }
        // Remember raises no event, so old chains aren't reported as ended again.
        foreach (var node in moduleNode.FindNodes(HistoryNodeName)) Remember(OfferChain.Load(node, offerModule));
    }
}
