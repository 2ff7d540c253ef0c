/*
 * Loads the desires and product templates from their databases when the manager awakes, and keeps
 * them for lookup by OfferBuilder and the storage modules. It also adds a MonetizationModule to
 * each global storage created while a manager exists; that module holds the OfferModule and the
 * DesireModule. Events of the store and of player profiles go through static handlers to the
 * OfferModule, whose results come back out as static events of this class. Listeners can therefore
 * subscribe before there is any module.
 */
using System.Diagnostics.CodeAnalysis;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>Knows what players may want and what offers can hold, and brings offers and the store together.</summary>
[InitialisedAtStart]
public class MonetizationManager : Manager<MonetizationManager>
{
    static readonly BoolConVar debug = new("mtz_debug", false, "Toggles monetization debugging");

    public DesireDatabase? DesireDatabase;
    public OfferProductTemplateDatabase? OfferProductTemplateDatabase;
    public OfferIapDatabase? OfferIapDatabase;

    /// <summary>
    /// The first list keeps the order of the database; the second is scratch space for
    /// GetDesiresDescending.
    /// </summary>
    readonly List<Desire> desires = [], sortedDesires = [];
    readonly Dictionary<OfferProductTemplate, Desire> desiresByProductTemplate = [];
    readonly Database<OfferProductTemplate> offerProductTemplates = new();
    readonly Dictionary<string, OfferProductTemplate> offerProductTemplatesById = [];

    /// <summary>
    /// Subscribes once for the type rather than per manager, so the instance is looked up when a
    /// storage is created. If there is none at that moment, the storage gets no monetization
    /// module.
    /// </summary>
    static MonetizationManager() => GlobalStorage.OnCreated += storage =>
    {
        if (Instance.Exists()) storage.AddModule(Instance.CreateMonetizationModule());
    };

    public IReadOnlyList<Desire> Desires => desires;

    public static event Action<Offer>? OnOfferPurchaseCompleted;
    public static event Action<OfferPurchaseFailureData>? OnOfferPurchaseFailed;

    /// <summary>So many dollars came in place of something that was paid, and couldn't be delivered.</summary>
    public static event Action<int>? OnPaidOut;

    protected override void AwakeManager()
    {
        LoadDesires();
        LoadOfferProductTemplates();
        OfferModule.BindRemoteSettings();
        BillingManager.OnPurchaseCompleted += OnPurchaseCompleted;
        BillingManager.OnPurchaseFailed += OnPurchaseFailed;
        PlayerProfileManager.OnProfileLoaded += OnProfileLoaded;
    }

    protected override void OnRemoved()
    {
        // These events are static and outlive the manager. If the handlers stayed, the next
        // manager to awake would add them again, and each purchase would be handled twice.
        BillingManager.OnPurchaseCompleted -= OnPurchaseCompleted;
        BillingManager.OnPurchaseFailed -= OnPurchaseFailed;
        PlayerProfileManager.OnProfileLoaded -= OnProfileLoaded;
        base.OnRemoved();
    }

    static void OnPurchaseCompleted(Product product) => OfferModule.Instance?.OnPurchaseCompletedInternal(product);
    static void OnPurchaseFailed(Product? product, PurchaseFailureReason reason) => OfferModule.Instance?.OnPurchaseFailedInternal(product, reason);
    static void OnProfileLoaded(PlayerProfile? profile) => OfferModule.AddPendingOfferChain();

    /// <summary>
    /// Needs a loaded profile when the amount is positive, and throws without one. Listeners hear
    /// of it after the money has been added; zero or less changes nothing and tells nobody.
    /// </summary>
    internal void PayOut(int softAmount)
    {
        if (softAmount <= 0) return;
        PlayerProfile.Main!.AdjustCurrencyAmount(CurrencyType.Soft, softAmount);
        OnPaidOut.InvokeEach(softAmount);
    }

    // Modules of the global storage

    public MonetizationModule CreateMonetizationModule() => new(this);

    /// <summary>
    /// The events are passed on here and not in CreateOfferModuleInternal, so a derived manager
    /// that supplies its own module can't lose them.
    /// </summary>
    public OfferModule CreateOfferModule()
    {
        var module = CreateOfferModuleInternal();
        module.OnOfferPurchaseCompleted += offer => OnOfferPurchaseCompleted.InvokeEach(offer);
        module.OnOfferPurchaseFailed += failure => OnOfferPurchaseFailed.InvokeEach(failure);
        return module;
    }

    public DesireModule CreateDesireModule() => CreateDesireModuleInternal();

    protected virtual OfferModule CreateOfferModuleInternal() => new(this);
    protected virtual DesireModule CreateDesireModuleInternal() => new(this);

    // Desires

    void LoadDesires()
    {
        foreach (var desire in DesireDatabase.OrNull()?.Desires ?? [])
        {
            desires.Add(desire);
            // Lets OfferBuilder find who can repair a product, by its template. If two desires
            // share a template, the later one in the database is found; a desire without one is
            // still used, but not found this way.
            if (desire.GetProductTemplate().OrNull() is { } template) desiresByProductTemplate[template] = desire;
            desire.Initialize();
        }
    }

    public void UpdateDesires()
    {
        foreach (var desire in desires) desire.UpdateWeight();
    }

    /// <summary>The strongest first, as they are now. The list is used again by the next call.</summary>
    public IReadOnlyList<Desire> GetDesiresDescending()
    {
        UpdateDesires();
        sortedDesires.Clear();
        sortedDesires.AddRange(desires);
        // Weights of 0.2, 0.9 and 0.5 come out as 0.9, 0.5, 0.2. The sort isn't stable, so equal
        // weights may come in any order.
        sortedDesires.Sort(static (a, b) => b.Weight.CompareTo(a.Weight));
        return sortedDesires;
    }

    public bool TryGetDesire(OfferProductTemplate template, [NotNullWhen(true)] out Desire? desire) => desiresByProductTemplate.TryGetValue(template, out desire);

    // What offers can hold

    void LoadOfferProductTemplates()
    {
        // Only numbers from 1 up are taken; a template with another is skipped with a warning, and
        // the rest still load.
        foreach (var template in OfferProductTemplateDatabase.OrNull()?.ProductTemplates ?? [])
            if (template.NumId > 0) AddOfferProductTemplate(template);
            else Runtime.Log.Warning($"Failed to load offer product template {template.Name} because it has an invalid num ID.");
    }

    public void AddOfferProductTemplate(OfferProductTemplate template)
    {
        // The text id is entered only if the database took the template, so a refused one can't be
        // found by its id either.
        if (offerProductTemplates.Add(template)) offerProductTemplatesById[template.Id] = template;
    }

    public bool TryGetOfferProductTemplate(int numId, [NotNullWhen(true)] out OfferProductTemplate? template) => offerProductTemplates.TryGet(numId, out template);
    public bool TryGetOfferProductTemplate(string id, [NotNullWhen(true)] out OfferProductTemplate? template) => offerProductTemplatesById.TryGetValue(id, out template);
}

/// <summary>All that this device remembers of offers.</summary>
public sealed class MonetizationModule : StandardFileModule
{
    public MonetizationModule(MonetizationManager manager) : base("MONETIZATION")
    {
        // Both are made through the manager, so that its overrides decide which modules are used.
        AddModule(OfferModule = manager.CreateOfferModule());
        AddModule(DesireModule = manager.CreateDesireModule());
    }

    public OfferModule OfferModule { get; }
    public DesireModule DesireModule { get; }

    /// <summary>
    /// Nothing to write here: the two modules added above save and load their own data.
    /// </summary>
    protected override void Save(Node moduleNode) { }
    protected override void Load(Node moduleNode) { }
}
