/*
 * Keeps the modifications that one car has, the presets that choose among them and the stats that
 * result. A slot made from a car runs SetCar, which reads the stock modifications from the body,
 * and then VerifyIntegrity, which gives the slot its copies of them. An added modification goes
 * into the slot's own collection first and, if wanted, into the active preset afterwards. Changes
 * in a preset come back through the handlers that AddPreset attaches: they raise the slot's events
 * and, for the active preset, sum the stats again.
 */
using Brakka.World;

namespace Brakka.Garage;

/// <summary>
/// A car of the player: what was bought for it, and presets of what is on it, of which one is active. The modifications
/// are copies of its own, so each car has its own levels.
/// </summary>
public partial class CarSlot : IDatabaseRecord
{
    /// <summary>
    /// The first holds the copies that the slot owns. The second caches what the body lists, filled
    /// by SetCar, and its entries need not be owned yet.
    /// </summary>
    readonly ModificationCollection modifications = new(), stockModifications = new();
    readonly Database<ModificationPreset> presetDatabase = new();

    /// <summary>A slot that is read from a file next.</summary>
    public CarSlot(string id)
    {
        Id = id;
        Preset = new(this);
        // Preset is set already, so nothing has to be activated, but the preset must still be
        // registered to get its handlers. There is no body yet, hence no check.
        AddPreset(Preset, setAsActive: false, verifyPreset: false);
    }

    /// <summary>A car that the player just got, with all that it is sold with.</summary>
    public CarSlot(BrakkaCar car) : this(car.Id)
    {
        // Must come before the check, which works from the stock list and the body that are set
        // here.
        SetCar(car);
        VerifyIntegrity();
    }

    /// <summary>
    /// The key by which the module's database finds the slot again.
    /// </summary>
    public virtual int NumId { get; set; }
    public string Id { get; private set; }

    /// <summary>The template; none only while the slot is being read.</summary>
    public BrakkaCar? Car { get; private set; }

    /// <summary>
    /// Taken from the car's object in SetCar. While it is missing, AddPreset skips the check of the
    /// preset.
    /// </summary>
    public Body? Body { get; private set; }

    /// <summary>The car's own with those of the active preset.</summary>
    public StatLevels Stats { get; private set; }

    public ModificationPreset Preset { get; private set; }
    public IReadOnlyList<ModificationPreset> Presets => presetDatabase.Records;

    public IReadOnlyList<Modification> Modifications => modifications.Modifications;
    /// <summary>
    /// The entries as the body lists them, not the slot's copies. ActivateStockModifications finds
    /// the copies by id.
    /// </summary>
    public IReadOnlyList<Modification> StockModifications => stockModifications.Modifications;
    public IReadOnlyList<Modification> ActiveModifications => Preset.Modifications;

    public event Action<Modification, CarSlot>? OnModificationAdded;
    public event Action<Modification, CarSlot>? OnModificationRemoved;
    /// <summary>
    /// Raised for a registered preset even when it isn't the active one, so listeners must look at
    /// the third argument.
    /// </summary>
    public event Action<Modification, CarSlot, ModificationPreset>? OnModificationActivated;
    public event Action<Modification, CarSlot, ModificationPreset>? OnModificationDeactivated;
    public event Action<CarSlot, ModificationPreset>? OnPresetChanged;
    public event Action<StatLevels, CarSlot>? OnStatsChanged;

    /// <summary>
    /// The stats are summed before the test for a car, so a slot whose car is taken away gets Empty
    /// plus the stats of its preset.
    /// </summary>
    public void SetCar(BrakkaCar? car)
    {
        Car = car;
        UpdateStats();
        if (!car.Exists()) return;
        Body = car.Object.Get<Body>();
        if (Body.Exists())
        {
            stockModifications.Clear();
            stockModifications.AddRange(Body.StockModifications);
        }
        else Log.Warning($"Can't cache stock modifications for car slot {Id} because the car has no body component.");
    }

    public virtual void UpdateStats()
    {
        // The brackets matter: + binds tighter than ??, so without them the preset's stats would
        // count only for a car without a tuner.
        Stats = (Car.OrNull()?.Object.Get<CarTuner>().OrNull()?.GetStats() ?? StatLevels.Empty) + Preset.Stats;
        OnStatsChangedInternal();
    }

    protected virtual void OnStatsChangedInternal() => OnStatsChanged.InvokeEach(Stats, this);

    // Owned

    public Modification? GetModification(string modificationId) => modifications.GetModification(modificationId);
    public Modification? GetModification(int modificationNumId) => modifications.GetModification(modificationNumId);
    public IReadOnlyList<Modification> GetModifications(ModificationCategory category) => modifications.GetModifications(category);
    public bool HasModification(Modification modification) => modifications.Contains(modification);
    public Modification? GetStockModification(ModificationCategory category) => stockModifications.GetModifications(category).FirstOrDefault();

    /// <summary>Returns the copy that the slot owns from now on, or none when it has that modification already.</summary>
    /// <param name="skipActivation">Leaves the active preset as it is, whatever <paramref name="isActive"/> says.</param>
    public Modification? AddModification(Modification modification, bool isActive, bool createNotification, bool skipActivation = false)
    {
        // An instance is refused. A template is copied, and what is left, a CarSlotTemplate, is
        // taken over as the very object that was passed in.
        if (modification.InstanceType == ModificationInstanceType.Instance)
        {
            Log.Warning($"Tried to add modification instance \"{modification.Id}\" to car slot {Id}. Ignoring.");
            return null;
        }
        if (HasModification(modification)) return null;
        var owned = modification.InstanceType == ModificationInstanceType.Template
            ? Modification.Instantiate(modification, ModificationInstanceType.CarSlotTemplate)! : modification;
        modifications.Add(owned);
        OnModificationAddedInternal(owned, createNotification);
        // Comes after the adding, because SetModificationActive looks the modification up among
        // the owned ones and does nothing if it isn't there. With isActive false it takes the
        // modification off the active preset.
        if (!skipActivation) SetModificationActive(owned, isActive);
        return owned;
    }

    public void AddModifications(IEnumerable<Modification> added, bool activate, bool isNewlyPurchased)
    {
        // The input is copied first, since it may be a view of a list that changes while
        // modifications are added. Those that the slot has already come back as null and drop out,
        // so they aren't activated either. The preset then gets the rest in one call.
        var owned = added.ToArray().Select(modification => AddModification(modification, activate, isNewlyPurchased, skipActivation: true)).OfType<Modification>().ToArray();
        if (activate) Preset.AddModifications(owned);
    }

    /// <summary>What the car is sold with stays.</summary>
    public bool RemoveModification(string modificationId)
    {
        // Returns false without raising an event both for stock modifications and for ids that the
        // slot doesn't own.
        if (stockModifications.Contains(modificationId) || GetModification(modificationId).OrNull() is not { } owned) return false;
        modifications.Remove(owned);
        // Taken off the inactive presets too, or switching to one later would bring back a
        // modification that is no longer owned. The slot's removal event follows when this is
        // done.
        foreach (var preset in Presets) preset.RemoveModification(modificationId);
        OnModificationRemovedInternal(owned);
        return true;
    }

    protected virtual void OnModificationAddedInternal(Modification modification, bool createNotification)
    {
        OnModificationAdded.InvokeEach(modification, this);
        if (createNotification) GarageManager.Instance.CreateNotification(this, modification);
    }

    protected virtual void OnModificationRemovedInternal(Modification modification)
    {
        OnModificationRemoved.InvokeEach(modification, this);
        // The mark is on the catalogue's copy.
        if (GarageManager.Instance.GetModificationTemplate(modification.Id).OrNull()?.TryGetNotification(this, out var notification) == true)
            GarageManager.Instance.RemoveNotification(notification);
    }

    // Fitted

    public void SetModificationActive(Modification modification, bool activate)
    {
        // Works with the slot's own copy, found by id, so callers may pass the catalogue's
        // template.
        if (GetModification(modification.Id).OrNull() is not { } owned) return;
        if (activate) Preset.AddModification(owned);
        else Preset.RemoveModification(owned);
    }

    public bool IsModificationActive(Modification modification) => Preset.ContainsModification(modification);
    public IReadOnlyList<Modification> GetActiveModifications(ModificationCategory category) => Preset.GetModifications(category);
    public Modification? GetActiveModification(ModificationCategory category) => Preset.GetModification(category);

    public void ApplyModifications(BrakkaCar carInstance) => Preset.ApplyModifications(carInstance);

    // Presets

    public void CreatePreset(bool setAsActive, bool activateStockModifications = true, bool verifyPreset = true)
    {
        var preset = new ModificationPreset(this);
        // Done before AddPreset attaches the handlers, so the slot reports no activation for
        // these.
        if (activateStockModifications) ActivateStockModifications(preset);
        AddPreset(preset, setAsActive, verifyPreset);
    }

    public void AddPreset(ModificationPreset preset, bool setAsActive, bool verifyPreset)
    {
        presetDatabase.Add(preset);
        // Verified before the handlers are attached: what the check changes raises no events of
        // the slot and doesn't sum the stats.
        if (verifyPreset && Body.Exists()) VerifyPreset(preset);
        preset.OnModificationAdded += (modification, _) => OnModificationActivated.InvokeEach(modification, this, preset);
        preset.OnModificationRemoved += (modification, _) => OnModificationDeactivated.InvokeEach(modification, this, preset);
        // Compares with the active preset at the time of the call, so the handler stays right when
        // another preset is chosen later.
        preset.OnStatsChanged += (_, _) => { if (preset == Preset) UpdateStats(); };
        if (setAsActive) SetActivePreset(preset);
    }

    public void SetActivePreset(ModificationPreset? preset)
    {
        // Nothing is raised for null, for the preset that is active already, or for one that isn't
        // registered here. The number alone isn't enough: the database must hold this same object
        // under it.
        if (preset is null || preset == Preset || presetDatabase.Get(preset.NumId) != preset) return;
        Preset = preset;
        OnPresetChangedInternal();
    }

    protected virtual void OnPresetChangedInternal()
    {
        // Comes first, so that listeners of OnPresetChanged already find the new stats.
        // OnStatsChanged is therefore raised before it.
        UpdateStats();
        OnPresetChanged.InvokeEach(this, Preset);
    }

    public ModificationPreset? GetPreset(int presetNumId) => presetDatabase.Get(presetNumId);
    /// <summary>
    /// Empties the list but leaves Preset pointing to the last active one until another is set.
    /// </summary>
    public void ClearPresets() => presetDatabase.Clear();
    public void VerifyPreset(ModificationPreset preset) => preset.VerifyIntegrity();

    /// <summary>The slot's own copies: what the catalogue has knows no levels.</summary>
    public void ActivateStockModifications(ModificationPreset targetPreset) =>
        targetPreset.AddModifications(StockModifications.Select(stock => GetModification(stock.Id).OrNull() ?? stock));

    // What must hold

    public void VerifyIntegrity()
    {
        VerifyStockModifications();
        // Stock modifications come first, so the presets are checked against a complete set of
        // owned ones. The array keeps the loop valid if the list changes meanwhile.
        foreach (var preset in Presets.ToArray()) VerifyPreset(preset);
    }

    /// <summary>Gives the player what the car is sold with, and puts that on which is the first of its category.</summary>
    public void VerifyStockModifications()
    {
        var activated = new List<Modification>();
        foreach (var stock in StockModifications)
        {
            if (HasModification(stock)) continue;
            // Must be asked before the adding. With two stock modifications of one category and
            // none owned, the first finds 0 and is activated; the second finds 1 and is only
            // owned. If the player has another of that category, neither goes on.
            bool isFirst = GetModifications(stock.Category!).Count == 0;
            GarageManager.LogDebug($"Adding stock modification {stock.Id} to car slot {Id} (will be active: {isFirst}).");
            if (AddModification(stock, isActive: false, createNotification: false, skipActivation: true).OrNull() is { } owned && isFirst) activated.Add(owned);
        }
        Preset.AddModifications(activated);
    }
}
