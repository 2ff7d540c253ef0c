/*
 * Holds the console variables and commands that tune and test offers, and the curves from which
 * prices and values are worked out. A curve is changed by text: its variable's callback hands the
 * text to ChangeCurve, which replaces the curve only if it can be parsed. BindRemoteSettings lets
 * remote settings write to some of the same variables, so a remote value takes the path of a local
 * one. Callbacks and commands reach the module through instance and do without it while there is
 * none.
 */
namespace Halcyra.Commerce;

public partial class OfferModule
{
    internal static readonly BoolConVar AreOffersEnabled = new("mtz_offer_enabled", true, "Toggles offer showing.", ConFlags.Development);
    /// <summary>
    /// Measured against Clock.UnscaledTime: at 300, an offer is refused 299 after the last one and
    /// allowed again at 300.
    /// </summary>
    internal static readonly FloatConVar OfferInterval = new("mtz_offer_interval", 300, "", ConFlags.Development);
    internal static readonly FloatConVar StartingPrice = new("mtz_offer_pricing_start", 10);
    internal static readonly FloatConVar PricingAggressiveness = new("mtz_offer_pricing_aggressiveness", 2.5f);

    internal static readonly FloatConVar ProductToCurrencyRatio = new("mtz_offer_productratio", 0.75f,
        "The product to currency ratio used when generating an offer.", ConFlags.Development);

    internal static readonly IntConVar MaxDesiresPerOffer = new("mtz_offer_maxdesires", 1, "The maximum amount of desires used when generating an offer.", ConFlags.Development);

    /// <summary>
    /// The callback reaches a module that exists; a later one reads the value in its constructor. A
    /// smaller size shows with the next record: going from 3 to 1 with three records, all three go
    /// and the new one stays.
    /// </summary>
    static readonly IntConVar maxPricingHistorySize = new("mtz_offer_history_maxsize", 3, onChanged: (_, size) => instance?.OfferHistory.MaxSize = size);
    static readonly BoolConVar enableDebugging = new("mtz_offer_debug", false, "Toggles offer debugging.");

    /// <summary>
    /// Has no effect unless mtz_offer_debug is on.
    /// </summary>
    static readonly IntConVar forcePurchaseResult = new("mtz_offer_debug_forcepurchaseresult", -1,
        "Forces the result of an offer purchase. A value of zero will result in a success and any value above zero will serve as an error code.", ConFlags.Development);

    static readonly BoolConVar debugHistory = new("mtz_history_debug", false, "Toggles offer history debugging.");
    /// <summary>
    /// Holds the chain's whole XML text, which stays here until AddPendingOfferChain reads it.
    /// </summary>
    static readonly StringConVar offerChain = new("mtz_offer_chain", "", onChanged: (_, chain) => OnOfferChainReceived(chain));

    static readonly StringConVar priceValueRatio = new("mtz_offer_pvr", "", "The price-value-ratio curve settings used for generating offers.", ConFlags.Development,
        (_, text) => ChangeCurve(ref priceValueRatioCurve, text, "PVR"));

    static readonly StringConVar upwardPricing = new("mtz_offer_pricing_upmultcurve", "", "", ConFlags.Development,
        (_, text) => ChangeCurve(ref upwardPricingMultCurve, text, "upward pricing mult"));

    static readonly StringConVar downwardPricing = new("mtz_offer_pricing_downmultcurve", "", "", ConFlags.Development,
        (_, text) => ChangeCurve(ref downwardPricingMultCurve, text, "downward pricing mult"));

    /// <summary>
    /// A waiting chain starts right after, as at a normal end.
    /// </summary>
    static readonly ConCommand endChain = new("mtz_offer_chain_end", () => instance?.OfferChainModule.EndOfferChain(), "Ends the current offer chain.", ConFlags.Development);
    /// <summary>
    /// Clears the answered offers, not the ended chains, whose ids still count.
    /// </summary>
    static readonly ConCommand clearHistory = new("mtz_offer_clearhistory", () => instance?.OfferHistory.Clear());
    static readonly ConCommand showOffer = new("mtz_offer_show", TestOffer);
    static readonly ConCommand accept = new("mtz_offer_test_accept", () => Answer("accept", offer => offer.Accept()));
    static readonly ConCommand decline = new("mtz_offer_test_decline", () => Answer("decline", offer => offer.Decline()));

    /// <summary>
    /// In force until a text that can be parsed replaces them.
    /// </summary>
    static PriceCurve upwardPricingMultCurve = new(20, 1, 1.25f, 2), downwardPricingMultCurve = new(20, 80, 0.5f, 0.2f), priceValueRatioCurve = new(1, 20, 2, 1.25f);

    public static bool EnableDebugging => enableDebugging.Value;

    /// <summary>What one gets for the money, of 1.</summary>
    public static float GetPriceValueRatio(float price) => priceValueRatioCurve.Evaluate(price);

    // How the price goes on after an offer that was bought, or not.

    public static float GetUpwardPricingMultiplier(float price) => upwardPricingMultCurve.Evaluate(price);
    public static float GetDownwardPricingMultiplier(float price) => downwardPricingMultCurve.Evaluate(price);

    static void ChangeCurve(ref PriceCurve curve, string text, string name)
    {
        // The curve is passed by reference, so one method serves all three. Text that can't be
        // parsed leaves the old curve in force.
        if (PriceCurve.TryParse(text, out var parsed))
        {
            curve = parsed;
            LogDebug($"New {name} curve: {curve}");
        }
        else Runtime.Log.Warning($"Failed to parse {name} curve: {text}");
    }

    /// <summary>These can change without a new build.</summary>
    internal static void BindRemoteSettings()
    {
        var settings = RemoteSettingsManager.Instance;
        if (!settings.Exists()) return;
        // The remote name is the console name, so renaming a variable also changes the key it is
        // looked up by.
        settings.BindBool(AreOffersEnabled.Name, value => AreOffersEnabled.Value = value);
        // Each turn of the loop has its own variable, so each callback writes to the right one.
        foreach (var variable in (FloatConVar[])[OfferInterval, StartingPrice, ProductToCurrencyRatio]) settings.BindFloat(variable.Name, value => variable.Value = value);
        foreach (var variable in (StringConVar[])[offerChain, priceValueRatio, upwardPricing, downwardPricing]) settings.BindString(variable.Name, value => variable.Value = value);
    }

    static void TestOffer()
    {
        // Skips only the cooldown; billing, connection and a valid offer are still required.
        if (instance is { } module && module.TryCreateOffer(skipCooldown: true, out var offer)) module.ShowOffer(offer);
        else LogWarning("Failed to create an offer.");
    }

    static void Answer(string way, Action<Offer> answer)
    {
        if (instance?.CurrentOffer is { } offer) answer(offer);
        else Log($"No offer to {way}.");
    }
}
