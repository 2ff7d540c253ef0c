/*
 * Keeps the set of modifications that a car wears, and raises events as it changes.
 * AddModification makes room, chooses which copy to hold, stores it, sums the stats and then tells
 * listeners; RemoveModification goes the opposite way. VerifyIntegrity repairs the set as a whole,
 * and takes what is missing from the car slot. Its own steps add and remove with the checks
 * switched off, or they would call it again. Load links saved numbers to the slot's modifications,
 * so the slot must have those before.
 */
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>
/// Modifications that are on a car together, with the sum of their stats. It keeps the rules of the categories: one of a
/// kind, what must be there, what can't be there beside something else. Listeners may change it while it changes.
/// </summary>
public class ModificationPreset(CarSlot? carSlot = null) : IDatabaseRecord
{
    /// <summary>
    /// The count is stored under 1, the numbers from 100 on: three modifications take the keys 100,
    /// 101 and 102.
    /// </summary>
    const int NumIdKey = 0, TotalModificationsKey = 1, ModificationIdStartKey = 100;

    readonly ModificationCollection modifications = new();

    /// <summary>Those that this version of the game doesn't know: they are written back as they were read.</summary>
    readonly List<uint> unknownModifications = [];

    /// <summary>
    /// Silences UpdateStats while Load adds one after the other, so that stats are summed and
    /// announced once at the end.
    /// </summary>
    bool isDeserializing;

    /// <summary>Holds copies of its own, for one car in the world; otherwise those that it is given.</summary>
    public bool InstantiateModifications { get; init; }

    public virtual int NumId { get; set; }
    public CarSlot? CarSlot { get; internal set; } = carSlot;
    public StatLevels Stats { get; private set; }
    public IReadOnlyList<Modification> Modifications => modifications.Modifications;

    public event Action<Modification, ModificationPreset>? OnModificationAdded;
    public event Action<Modification, ModificationPreset>? OnModificationRemoved;
    public event Action<StatLevels, ModificationPreset>? OnStatsChanged;

    public IReadOnlyList<Modification> GetModifications(ModificationCategory category) => modifications.GetModifications(category);
    public Modification? GetModification(ModificationCategory category) => GetModifications(category).FirstOrDefault();
    public bool ContainsModification(Modification modification) => modifications.Contains(modification);

    /// <param name="verifyAddition">Makes room first: takes off what it replaces, and what conflicts with it.</param>
    /// <param name="verifyIntegrity">Then looks whether everything is there that must be.</param>
    public bool AddModification(Modification modification, bool verifyAddition = true, bool verifyIntegrity = true)
    {
        // Has to come before making room: in a category for one, a modification that is already
        // there would otherwise be taken off as its own predecessor.
        if (modifications.Contains(modification)) return false;
        if (verifyAddition) MakeRoomFor(modification.Category!);
        var held = CopyToHold(modification);
        if (!modifications.Add(held)) return false; // A listener was faster.
        BindModificationEvents(held);
        // Listeners of the addition find the new stats already in place.
        UpdateStats();
        OnModificationAdded.InvokeEach(held, this);
        if (verifyAddition && verifyIntegrity) VerifyIntegrity();
        return true;
    }

    public void AddModifications(IEnumerable<Modification> added)
    {
        foreach (var modification in added.ToArray()) AddModification(modification, verifyIntegrity: false);
        VerifyIntegrity();
    }

    /// <summary>
    /// Goes by id, so the copy that is held is removed, whichever copy is passed.
    /// </summary>
    public bool RemoveModification(Modification modification, bool verifyRemoval = true, bool verifyIntegrity = true) =>
        RemoveModification(modification.Id, verifyRemoval, verifyIntegrity);

    /// <param name="verifyRemoval">Refuses to take off the last one of a category that must have one.</param>
    public bool RemoveModification(string modificationId, bool verifyRemoval = true, bool verifyIntegrity = true)
    {
        if (!modifications.TryGetModification(modificationId, out var modification)) return false;
        // Replacing one goes around this check with verifyRemoval off, because the category is
        // empty for a moment then.
        if (verifyRemoval && modification.Category.OrNull() is { RequiresModification: true } category && GetModifications(category).Count == 1)
        {
            GarageManager.LogDebug($"Can't deactivate modification \"{modificationId}\" because its category ({category.Id}) requires at least one active modification.");
            return false;
        }
        modifications.Remove(modification);
        UnbindModificationEvents(modification);
        UpdateStats();
        // Listeners still get a living object: an instance is destroyed only after they have been
        // told. Other copies belong to the slot or the catalogue, and stay.
        OnModificationRemoved.InvokeEach(modification, this);
        if (modification.InstanceType == ModificationInstanceType.Instance) modification.Destroy();
        if (verifyRemoval && verifyIntegrity) VerifyIntegrity();
        return true;
    }

    /// <summary>Those that must be there come back, if the car has any.</summary>
    public void ClearModifications()
    {
        RemoveAll(Modifications);
        VerifyIntegrity();
    }

    /// <summary>
    /// The order matters: both removals can leave a required category empty, so gaps are filled
    /// last. If two present categories list each other as conflicting, the earlier one in the
    /// catalogue's order wins, as the later is empty when its turn comes.
    /// </summary>
    public void VerifyIntegrity()
    {
        var categories = GarageManager.Instance.ModificationCategories;
        foreach (var category in categories)
            if (category.ActivationMode == ActivationMode.Single && GetModifications(category).Count > 1) RemoveOverlapping(category);
        foreach (var category in categories)
            if (GetModifications(category).Count > 0) RemoveConflictingModifications(category);
        foreach (var category in GetMissingModificationCategories(modifications)) AddMissingModification(category);
    }

    /// <summary>Those that must have a modification, and have neither one nor another that stands in for it.</summary>
    public static IReadOnlyList<ModificationCategory> GetMissingModificationCategories(ModificationCollection collection)
    {
        var present = collection.Modifications.Select(modification => modification.Category!).ToHashSet();
        // Works in one direction: with A present and B among A's conflicts, B counts as covered
        // even if it requires one. That B lists A doesn't cover B.
        var covered = present.Concat(present.SelectMany(category => category.ConflictingCategories)).ToHashSet();
        return [.. GarageManager.Instance.ModificationCategories.Where(category => category.RequiresModification && !covered.Contains(category))];
    }

    /// <summary>Lets the car have exactly these modifications.</summary>
    public void ApplyModifications(BrakkaCar car) => car.Body.OrNull()?.SetModifications(Modifications);

    public void Destroy()
    {
        // Takes nothing out of the set and tells no listener. Copies that belong to a slot are
        // left alone.
        foreach (var modification in Modifications)
            if (modification.InstanceType == ModificationInstanceType.Instance) modification.Destroy();
    }

    /// <summary>Sums up anew each time, since a sum that was cut off can't be taken back.</summary>
    public void UpdateStats()
    {
        if (isDeserializing) return;
        Stats = Modifications.Aggregate(StatLevels.Empty, (sum, modification) => sum + modification.Stats);
        OnStatsChangedInternal();
    }

    /// <summary>
    /// A slot's copy may outlive its place in this preset, so the handler has to come off on
    /// removal, or its changes would go on updating stats that it is no longer part of.
    /// </summary>
    protected virtual void BindModificationEvents(Modification modification) => modification.OnDirty += OnModificationDirty;
    protected virtual void UnbindModificationEvents(Modification modification) => modification.OnDirty -= OnModificationDirty;

    protected virtual void OnModificationDirty(Modification modification)
    {
        GarageManager.LogDebug($"Modification \"{modification.Id}\" is dirty. Updating stats of modification preset {CarSlot?.Id}");
        UpdateStats();
    }

    protected virtual void OnStatsChangedInternal() => OnStatsChanged.InvokeEach(Stats, this);

    void MakeRoomFor(ModificationCategory category)
    {
        if (category.ActivationMode == ActivationMode.Single && GetModification(category).OrNull() is { } replaced)
        {
            GarageManager.LogDebug($"Removing mod \"{replaced.Id}\" from preset (replacement).");
            // Without checks, since this may be the last one of a category that requires one; its
            // successor comes right after.
            RemoveModification(replaced, false, false);
        }
        RemoveConflictingModifications(category);
    }

    /// <summary>
    /// Decides who owns what is held. A template becomes a slot copy if there is a slot and no
    /// instances are wanted, otherwise an instance. A slot copy is held as it is, so that its
    /// changes reach this preset, unless instances are wanted. An instance is taken over, and
    /// destroyed when it is removed.
    /// </summary>
    Modification CopyToHold(Modification modification)
    {
        bool isInstance = InstantiateModifications || CarSlot is null;
        return modification.InstanceType switch
        {
            ModificationInstanceType.Template when !isInstance => Modification.Instantiate(modification, ModificationInstanceType.CarSlotTemplate)!,
            ModificationInstanceType.Template => Modification.Instantiate(modification, ModificationInstanceType.Instance)!,
            ModificationInstanceType.CarSlotTemplate when InstantiateModifications => Modification.Instantiate(modification, ModificationInstanceType.Instance)!,
            _ => modification,
        };
    }

    void RemoveOverlapping(ModificationCategory category)
    {
        foreach (var modification in GetModifications(category))
            Log.Warning($"Removing modification \"{modification.Id}\" because only one modification is allowed in category \"{category.Id}\".");
        // All of them go, not all but one. If the category requires one, the last step of
        // VerifyIntegrity brings one back from the slot.
        RemoveAll(GetModifications(category));
    }

    void RemoveConflictingModifications(ModificationCategory category)
    {
        // Looks only at what this category lists itself, not at categories that list this one.
        foreach (var conflicting in category.ConflictingCategories)
        {
            foreach (var modification in GetModifications(conflicting))
                GarageManager.LogDebug($"Removing modification \"{modification.Id}\" because it conflicts with category \"{category.Id}\".");
            RemoveAll(GetModifications(conflicting));
        }
    }

    void RemoveAll(IReadOnlyList<Modification> removed)
    {
        // The list passed in is usually a live one that shrinks with each removal, so a copy is
        // walked.
        foreach (var modification in removed.ToArray()) RemoveModification(modification, false, false);
    }

    void AddMissingModification(ModificationCategory category)
    {
        if (CarSlot is null) return; // What nobody owns has its looks from its template.
        // The slot's active one comes first, then the first that it owns in this category.
        if ((CarSlot.GetActiveModification(category).OrNull() ?? CarSlot.GetModifications(category).FirstOrDefault()).OrNull() is not { } modification)
        {
            Log.Warning($"Active modification for category \"{category.Id}\" is missing on car slot \"{CarSlot.Id}\" (preset {NumId}) and there's no modification to fall back to.");
            return;
        }
        GarageManager.LogDebug($"Adding modification \"{modification.Id}\" (missing).");
        AddModification(modification, false, false);
    }

    // In a file

    public void Save(Node presetNode)
    {
        var attributes = presetNode.GetIntAttributes();
        attributes.SetPackedUInt32(NumIdKey, (uint)NumId);
        // The unknown numbers follow the known ones and count towards the total. Load stops at
        // that total, so higher keys left from a longer list aren't read.
        uint[] all = [.. Modifications.Select(modification => (uint)modification.NumId), .. unknownModifications];
        for (int i = 0; i < all.Length; i++) attributes.SetPackedUInt32(ModificationIdStartKey + i, all[i]);
        attributes.SetPackedUInt32(TotalModificationsKey, (uint)all.Length);
    }

    public void Load(Node presetNode)
    {
        var attributes = presetNode.GetIntAttributes();
        NumId = (int)attributes.GetPackedUInt32(NumIdKey, 0);
        isDeserializing = true;
        // Added up as long, since the stored count can be as large as a uint and would overflow an
        // int. The loop also ends at the first missing key, so a count that is too high does no
        // harm.
        long end = ModificationIdStartKey + (long)attributes.GetPackedUInt32(TotalModificationsKey, 0);
        for (int key = ModificationIdStartKey; key < end && attributes.HasPackedUInt32(key); key++) LoadModification(attributes.GetPackedUInt32(key, 0));
        isDeserializing = false;
        UpdateStats();
    }

    void LoadModification(uint modificationId)
    {
        // Added without checks, so the set comes back as it was saved, and Load itself doesn't
        // repair it. The slot must be set by now.
        if (CarSlot!.GetModification((int)modificationId).OrNull() is { } modification) AddModification(modification, false, false);
        else Log.Warning($"Failed to link modification {modificationId} in preset {NumId} of car slot {CarSlot.NumId}.");
        // Kept only if the catalogue doesn't know the number either. One that it knows but the
        // slot lacks isn't kept, and is gone with the next save.
        if (!GarageManager.Instance.GetModificationTemplate((int)modificationId).Exists()) unknownModifications.Add(modificationId);
    }
}
