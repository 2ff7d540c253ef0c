/*
 * Keeps the parts on a car in step with a preset and with a synced list that travels between
 * peers. Changes go into the preset, whose events apply the part to the car or take it off, mark
 * the stats as dirty and update the list. A received list enters through SetModifications and
 * takes the same path. AwakeComponent must run before any of this, as it creates the preset, the
 * anchors and the list.
 */
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;

namespace Brakka.Garage;

/// <summary>Carries what a car is fitted with, the same on every peer.</summary>
public class Body : HcNetworkBehaviour, IVehicleComponent
{
    /// <summary>What the car is sold with.</summary>
    public List<Modification> StockModifications = [];

    /// <summary>Lists on the screen what is fitted.</summary>
    public bool EnableDebugging;

    /// <summary>
    /// Holds one anchor for each category, the first that the model lists; only that one gets its
    /// Body set.
    /// </summary>
    readonly Dictionary<ModificationCategory, PartAnchor> anchors = [];
    /// <summary>
    /// A group may have empty places, so callers of GetAnchors must expect null entries.
    /// </summary>
    readonly Dictionary<ModificationCategory, PartAnchor?[]> anchorGroups = [];
    ModificationPreset preset = null!;
    ListSyncVar<Modification> syncedModifications = null!;
    /// <summary>
    /// The preset's events don't carry the mode, so the handlers read it from here while a change
    /// runs.
    /// </summary>
    bool isDemoModeActive;

    public Vehicle Vehicle { get; set; } = null!;
    public BrakkaCar Car => (BrakkaCar)Vehicle;

    /// <summary>Whose car it is, when it stands in the garage.</summary>
    public CarSlot? CarSlot { get => preset.CarSlot; set => preset.CarSlot = value; }

    public IReadOnlyList<Modification> Modifications => preset.Modifications;
    public IReadOnlyCollection<PartAnchor> Anchors => anchors.Values;

    /// <summary>Before anybody fits something, which may be long before its own creation.</summary>
    public void AwakeComponent()
    {
        base.OnCreate();
        preset = new() { InstantiateModifications = true };
        // Subscribed before anything is fitted: a part added earlier would be in the preset but
        // neither on the car nor in the synced list.
        preset.OnModificationAdded += OnModificationAddedInternal;
        preset.OnModificationRemoved += OnModificationRemovedInternal;
        // Needs Vehicle to be set, since the anchors come from the car's model.
        FindAnchors();
        syncedModifications = new("Modifications", Modification.Serialize, ReadModification);
        // The list changes while it is applied, so it is copied first.
        syncedModifications.OnValueChanged += (received, _) => SetModifications(received.ToArray());
        RegisterSyncVar(syncedModifications);
    }

    public void StartComponent() { }

    public PartAnchor? GetAnchor(ModificationCategory category) => anchors.GetValueOrDefault(category);
    public IReadOnlyList<PartAnchor?> GetAnchors(ModificationCategory category) => anchorGroups.GetValueOrDefault(category) ?? [];

    public bool ContainsModification(Modification modification) => preset.ContainsModification(modification);

    /// <param name="useDemoMode">Only shown in the garage: it may come with an animation.</param>
    public bool AddModification(Modification modification, bool useDemoMode) => InDemoMode(useDemoMode, () => preset.AddModification(modification));

    public bool RemoveModification(Modification modification, bool useDemoMode) => InDemoMode(useDemoMode, () => preset.RemoveModification(modification));

    /// <summary>
    /// Leaves the demo flag as it stands, which is false outside of InDemoMode.
    /// </summary>
    public void AddModifications(IEnumerable<Modification> modifications) => preset.AddModifications(modifications);

    /// <summary>Lets the car carry exactly these, as far as they fit it and the categories allow it.</summary>
    public void SetModifications(IEnumerable<Modification?> wanted)
    {
        // Both are copies, because the fitted parts change during the steps below. A part that
        // doesn't fit the car drops out of the wanted ones, and so is taken off if it was fitted.
        Modification[] list = [.. wanted.OfType<Modification>().Where(modification => modification.Compatibility.Fits(Car))], former = [.. Modifications];
        // With A and B fitted and B and C wanted, C is added, B is left alone and A is removed.
        var added = Array.FindAll(list, modification => !ContainsModification(modification));
        if (added.Length > 0) AddModifications(added);
        foreach (var modification in former)
            if (!list.Contains(modification)) preset.RemoveModification(modification);
    }

    public void SetStockModifications() => SetModifications(StockModifications);

    /// <summary>Done already when the vehicle woke it.</summary>
    protected override void OnCreate() { }

    protected override void Tick()
    {
        if (EnableDebugging) GuiHelper.DrawDebugText(string.Join('\n', Modifications.Select(static part => part.Id).Prepend("Modifications:")), width: 0.5f, height: 0.5f);
    }

    /// <summary>
    /// The preset is still null if the body goes before it was woken.
    /// </summary>
    protected override void OnRemoved() => preset?.Destroy();

    protected virtual void OnModificationAddedInternal(Modification modification, ModificationPreset changed)
    {
        modification.ApplyToCar(Car, isDemoModeActive);
        NoteChange(modification, isThere: true);
    }

    protected virtual void OnModificationRemovedInternal(Modification modification, ModificationPreset changed)
    {
        modification.RemoveFromCar(Car, isDemoModeActive);
        NoteChange(modification, isThere: false);
    }

    void NoteChange(Modification modification, bool isThere)
    {
        // A part without stats leaves the tuner's result as it is, and a car may have no tuner.
        if (modification.Stats != StatLevels.Empty) Car.Tuner.OrNull()?.SetStatsDirty();
        // Ends the circle between preset and list: a received list changes the preset, its events
        // lead here, and a list that already agrees isn't written again.
        if (syncedModifications.Contains(modification) == isThere) return;
        if (isThere) syncedModifications.Add(modification);
        else syncedModifications.Remove(modification);
    }

    /// <summary>
    /// An unknown ID rejects the message with an exception instead of leaving the part out.
    /// </summary>
    static Modification ReadModification(MessageReader reader) =>
        Modification.TryDeserialize(reader, out var modification, out string id) ? modification : throw new BadMessageException($"there is no modification {id}");

    bool InDemoMode(bool isDemo, Func<bool> change)
    {
        // Puts back the former value rather than false, so a change inside another keeps the outer
        // one's mode, even when it throws.
        bool before = isDemoModeActive;
        isDemoModeActive = isDemo;
        try { return change(); }
        finally { isDemoModeActive = before; }
    }

    void FindAnchors()
    {
        // A car without a model simply gets no anchors.
        foreach (var anchor in Car.Model.OrNull()?.PartAnchors ?? [])
        {
            if (!anchor.Category.Exists()) Log.Warning($"PartAnchor \"{anchor.Name}\" on car \"{Car.Id}\" has no category.");
            else if (anchors.TryAdd(anchor.Category, anchor)) anchor.Body = this;
            else Log.Warning($"Car \"{Car.Id}\" has several PartAnchors with category \"{anchor.Category.Id}\".");
        }
        // Each category works out its group once here, which leaves GetAnchors with a mere lookup.
        foreach (var category in GarageManager.Instance.ModificationCategories) anchorGroups[category] = category.CachePartAnchors(this);
    }
}
