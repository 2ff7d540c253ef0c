/*
 * Creates offers through the active strategy, keeps the one on display and takes in chains sent as
 * text. TryCreateOffer asks the strategy, validates the result and passes it to SetOffer, which
 * connects the offer's answers to AcceptOffer and DeclineOffer. A chain's text waits behind a
 * static flag until both a module and a player exist, then goes through parsing to
 * OfferChainModule. When a chain starts there, the strategy changes to one for chains.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>
/// Makes offers, one at a time, sells them, and hands over what is in them. It belongs to the device, not to the player's
/// profile, which gets the goods.
/// </summary>
[InitialisedAtStart]
public partial class OfferModule : StandardFileModule
{
    static OfferModule? instance;
    /// <summary>
    /// Static, because the text can arrive before a module exists. Only the flag is kept; the text
    /// is read from offerChain when its turn comes, so the latest one counts.
    /// </summary>
    static bool hasPendingOfferChain;

    readonly MonetizationManager monetizationManager;
    readonly OfferBuilder offerBuilder;
    /// <summary>
    /// With minus infinity the time passed is infinite, so the first offer is never on cooldown.
    /// </summary>
    double lastOfferTime = double.NegativeInfinity;

    public OfferModule(MonetizationManager manager) : base("OFFER")
    {
        (instance, monetizationManager, offerBuilder) = (this, manager, new(manager));
        AddModule(OfferChainModule = new(this));
        AddModule(OfferHistory = new(this, maxPricingHistorySize.Value));
        // Also runs when a saved chain is loaded, since loading starts it in the usual way; the
        // strategy therefore needn't be saved here.
        OfferChainModule.OnOfferChainStarted += _ => OfferStrategy = new OfferChainStrategy(this);
        // Last, so that the strategy is enabled when both submodules are there.
        ActivateGeneratedOfferStrategy();
    }

    /// <summary>The last one that was made.</summary>
    public static OfferModule? Instance => instance;

    public OfferHistory OfferHistory { get; }
    public OfferChainModule OfferChainModule { get; }

    /// <summary>On display, or being paid.</summary>
    public Offer? CurrentOffer { get; private set; }

    /// <summary>
    /// Assigning disables the old strategy and enables the new one, even if they are the same.
    /// </summary>
    public OfferStrategy? OfferStrategy { get; set => SetOfferStrategy(ref field, value); }

    public event Action<Offer>? OnOfferPurchaseCompleted;
    public event Action<OfferPurchaseFailureData>? OnOfferPurchaseFailed;

    // Making offers

    public bool AreOffersOnCooldown() => Clock.UnscaledTime - lastOfferTime < OfferInterval.Value;

    public bool TryCreateOffer([NotNullWhen(true)] out Offer? offer) => TryCreateOffer(skipCooldown: false, out offer);

    /// <summary>A new one for this player, which takes the place of the one before. False if there can't be any now.</summary>
    public virtual bool TryCreateOffer(bool skipCooldown, [NotNullWhen(true)] out Offer? offer)
    {
        // The caller must go by the result, not by offer: an invalid one is still handed out along
        // with false.
        offer = null;
        if (!CanCreateOffer() || !skipCooldown && AreOffersOnCooldown()) return false;
        if (OfferStrategy is null)
        {
            LogWarning("Could not create an offer because no offer strategy is active.");
            return false;
        }
        offer = OfferStrategy.GetOffer();
        if (offer is null)
        {
            LogWarning($"Offer strategy \"{OfferStrategy.GetType().Name}\" returned an empty offer.");
            return false;
        }
        if (!ValidateOffer(offer))
        {
            LogWarning($"Ignoring new offer because it is not valid. Offer: {offer}");
            return false;
        }
        // Only a valid offer gets this far, so a failed attempt neither replaces the current offer
        // nor starts the cooldown.
        SetOffer(offer);
        lastOfferTime = Clock.UnscaledTime;
        return true;
    }

    /// <summary>
    /// The order matters: BillingManager.Instance is used only once billing is known to be enabled.
    /// A product still pending blocks new offers.
    /// </summary>
    bool CanCreateOffer() => AreOffersEnabled.Value && BillingManager.IsBillingEnabled && BillingManager.Instance.HasBillerInitializedSuccessfully
        && !BillingManager.Instance.PendingProduct.Exists() && Device.Connection != InternetConnection.None;

    public virtual bool ValidateOffer(Offer offer) => offerBuilder.Validate(offer);

    /// <summary>Where the game shows it.</summary>
    public virtual void ShowOffer(Offer offer) { }

    public OfferProduct? CreateOfferProduct(string id) =>
        monetizationManager.TryGetOfferProductTemplate(id, out var template) ? CreateOfferProduct<OfferProduct>(template) : null;

    public OfferProduct? CreateOfferProduct(int numId) =>
        monetizationManager.TryGetOfferProductTemplate(numId, out var template) ? CreateOfferProduct<OfferProduct>(template) : null;

    /// <summary>
    /// Gives null if the template makes a product of another type than T.
    /// </summary>
    public static T? CreateOfferProduct<T>(OfferProductTemplate template) where T : OfferProduct => template.CreateProduct() as T;

    void SetOffer(Offer? offer)
    {
        // Without this, an offer that was replaced would still call this module when answered.
        if (CurrentOffer is { } old)
        {
            old.OnAccepted -= AcceptOffer;
            old.OnDeclined -= DeclineOffer;
        }
        CurrentOffer = offer;
        if (offer is not null)
        {
            offer.OnAccepted += AcceptOffer;
            offer.OnDeclined += DeclineOffer;
        }
        // Called after the handlers are in place, so an override sees the finished state;
        // CurrentOffer is null if the offer was cleared.
        OnOfferChangedInternal();
    }

    protected virtual void OnOfferChangedInternal() { }

    // Strategies

    static void SetOfferStrategy(ref OfferStrategy? current, OfferStrategy? next)
    {
        // The old one is disabled while it is still the active strategy; the new one is already in
        // its place when it is enabled.
        current?.DisableInternal();
        current = next;
        next?.EnableInternal();
    }

    public OfferStrategy ActivateGeneratedOfferStrategy() => OfferStrategy = new FluctuatingOfferStrategy(this);

    // Chains

    static void OnOfferChainReceived(string chain)
    {
        // An empty text means no chain and leaves one that is pending as it is.
        if (chain == "") return;
        hasPendingOfferChain = true;
        AddPendingOfferChain();
    }

    /// <summary>A chain may come before there is a player whom it could be for.</summary>
    public static void AddPendingOfferChain()
    {
        // The flag stays set if module or player is missing, so a later call can try again.
        if (!hasPendingOfferChain || instance is not { } module || PlayerProfile.Main is null) return;
        // Cleared before parsing, so a text that fails isn't tried again until a new one arrives.
        hasPendingOfferChain = false;
        if (module.TryParseOfferChain(offerChain.Value, out var chain)) module.AddOfferChain(chain);
    }

    public bool TryParseOfferChain(string xml, [NotNullWhen(true)] out OfferChain? chain)
    {
        chain = null;
        if (xml == "") return false;
        // The text comes from outside, so whatever goes wrong is logged and ends in false. Parse
        // returns a chain only when it is complete.
        try { chain = OfferChain.Parse(xml, this); }
        catch (Exception exception)
        {
            LogError($"Encountered an unexpected {exception.GetType().Name} whilst parsing an offer chain. Stack trace:\n{exception}");
        }
        return chain is not null;
    }

    /// <summary>
    /// A chain comes in only between offers, as its start changes the strategy. One that is
    /// rejected here isn't kept; waiting for a turn happens only in OfferChainModule.
    /// </summary>
    public void AddOfferChain(OfferChain chain)
    {
        if (IsPurchasingOffer) LogWarning($"Rejected new offer chain {chain.Id} because an offer is currently being purchased.");
        else if (CurrentOffer is not null) LogWarning($"Rejected new offer chain {chain.Id} because an offer is currently active.");
        else if (OfferChainModule.CanAcceptOfferChain(chain)) OfferChainModule.AddOfferChain(chain);
        else LogDebug($"Could not add offer chain {chain.Id} because it could not be accepted.");
    }

    protected override void ResolveReferences()
    {
        base.ResolveReferences();
        // Gives a chain that came before this module its chance, provided there is a player.
        AddPendingOfferChain();
    }

    // Telling

    public void AppendDebug(StringBuilder text)
    {
        text.Append($"=== Misc ===\nOffer strategy: {OfferStrategy?.GetType().Name}\n");
        OfferStrategy?.AppendDebug(text);
        text.Append('\n');
        if (CurrentOffer is not null) text.Append($"Current offer: {CurrentOffer}\n");
        if (debugHistory.Value) text.Append($"\n=== Offer History ===\n{string.Concat(OfferHistory.Offers)}");
    }

    /// <summary>
    /// Runtime.Log is written in full because Log alone means this method here.
    /// </summary>
    internal static void Log(string message) => Runtime.Log.Info($"[Offer System] {message}");
    internal static void LogWarning(string message) => Runtime.Log.Warning($"[Offer System] {message}");
    internal static void LogError(string message) => Runtime.Log.Error($"[Offer System] {message}");

    /// <summary>
    /// Callers build the message even when debugging is off, so costly text needs its own check.
    /// </summary>
    internal static void LogDebug(string message)
    {
        if (EnableDebugging) Log(message);
    }
}
