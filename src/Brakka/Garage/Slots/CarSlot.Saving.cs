/*
 * Writes a car slot into a tree of nodes and restores it from there, or from a legacy file. Plain
 * modifications are saved as a run of numeric IDs, those with data of their own as child nodes,
 * and each preset as a node. Loading sets the car, then the owned modifications, then the presets,
 * and finally sees to an active preset and verifies the slot. IDs without a template are set aside
 * and go out again with the next save.
 */
using Halcyra.Storage;

namespace Brakka.Garage;

public partial class CarSlot
{
    const string ModificationsName = "M", PresetsName = "P";
    /// <summary>
    /// These belong to the saved format, so changing one makes existing saves unreadable. Equal
    /// numbers don't clash, as they are used on different nodes.
    /// </summary>
    const int NumIdKey = 0, CarIdKey = 1, ActivePresetKey = 2, ModificationCountKey = 0, FirstModificationKey = 100;

    /// <summary>A count of this size and more was damaged once, and so many are looked for instead.</summary>
    const int DamagedCount = 65536, MostModifications = 500;

    /// <summary>Those that this version of the game doesn't know: they are written back as they were read.</summary>
    readonly List<uint> unknownModifications = [];
    /// <summary>
    /// Kept as nodes, since an ID alone would lose data such as the level.
    /// </summary>
    readonly List<Node> unknownUpgrades = [];

    /// <summary>Some of its modifications may be missing: what is marked as new tells which.</summary>
    public bool HadCorruptedModifications { get; private set; }

    public void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetPackedUInt32(NumIdKey, (uint)NumId);
        // Without a car this is 0, which is also what Load assumes when the key is missing.
        attributes.SetPackedUInt32(CarIdKey, (uint)(Car.OrNull()?.NumId ?? 0));
        SaveModifications(node.CreateNode(ModificationsName));
        SavePresets(node.CreateNode(PresetsName));
    }

    void SaveModifications(Node node)
    {
        var plain = new List<uint>();
        for (int i = 0; i < Modifications.Count; i++)
        {
            var modification = Modifications[i];
            if (!modification.RequiresExtendedSaving())
            {
                plain.Add((uint)modification.NumId);
                continue;
            }
            // Named after its place in the list, so the names are unique but have gaps where plain
            // modifications stand.
            var child = node.CreateNode(i.ToString());
            child.GetIntAttributes().SetPackedUInt32(NumIdKey, (uint)modification.NumId);
            modification.Save(child);
        }
        // Unknown IDs join the run and its count: with 7 and 9 owned and 12 unknown, the count is
        // 3 and keys 100 to 102 hold them.
        plain.AddRange(unknownModifications);
        var attributes = node.GetIntAttributes();
        attributes.SetPackedUInt32(ModificationCountKey, (uint)plain.Count);
        for (int i = 0; i < plain.Count; i++) attributes.SetPackedUInt32(FirstModificationKey + i, plain[i]);
        for (int i = 0; i < unknownUpgrades.Count; i++)
        {
            // The names used above stay below Modifications.Count, so counting on from there can't
            // repeat one: with 5 modifications these become 5, 6 and so on.
            unknownUpgrades[i].Name = (Modifications.Count + i).ToString();
            node.AddNode(unknownUpgrades[i]);
        }
    }

    void SavePresets(Node node)
    {
        node.GetIntAttributes().SetPackedUInt32(ActivePresetKey, (uint)Preset.NumId);
        foreach (var preset in Presets) preset.Save(node.CreateNode(preset.NumId.ToString()));
    }

    public void Load(Node node)
    {
        var attributes = node.GetIntAttributes();
        NumId = (int)attributes.GetPackedUInt32(NumIdKey, 0);
        SetCar(CarManager.Instance.GetCar((int)attributes.GetPackedUInt32(CarIdKey, 0)));
        if (node.FindNode(ModificationsName) is { } modificationsNode) LoadModifications(modificationsNode);
        else Log.Warning($"Found no modifications whilst loading CarSlot {NumId}.");
        // Drops the presets the slot has by now, so that only the saved ones remain.
        presetDatabase.Clear();
        if (node.FindNode(PresetsName) is { } presetsNode) LoadPresets(presetsNode);
        else Log.Warning($"Unable to find presets whilst loading car slot {NumId}. Using new fallback preset.");
        // Comes before the check, which then finds an active preset even if the save had none.
        MakeAPresetActive();
        VerifyIntegrity();
    }

    void LoadModifications(Node node)
    {
        var attributes = node.GetIntAttributes();
        uint count = attributes.GetPackedUInt32(ModificationCountKey, 0);
        HadCorruptedModifications = count >= DamagedCount;
        if (HadCorruptedModifications)
        {
            Log.Warning($"Detected corrupted modification count for car slot {Id}. Applying fix...");
            count = MostModifications;
        }
        // Missing keys are passed over, so a guessed count works as well: 500 covers the keys 100
        // to 599.
        for (int key = FirstModificationKey; key < FirstModificationKey + count; key++)
        {
            if (!attributes.HasPackedUInt32(key)) continue;
            uint numId = attributes.GetPackedUInt32(key, 0);
            if (AddLoaded((int)numId, null)) continue;
            unknownModifications.Add(numId);
            Log.Warning($"Found unknown modification {numId} whilst deserializing car slot {NumId}.");
        }
        foreach (var child in node.ChildNodes)
        {
            uint numId = child.GetIntAttributes().GetPackedUInt32(NumIdKey, 0);
            if (AddLoaded((int)numId, child)) continue;
            // The node outlives this load and is saved again, so the records below it have to be
            // read now.
            unknownUpgrades.Add(Whole(child));
            Log.Warning($"Found unknown modification {numId} in extended modification data whilst deserializing car slot {NumId}.");
        }
    }

    /// <summary>
    /// Returns false, with the slot unchanged, when no template has this ID; the caller then keeps
    /// what it read.
    /// </summary>
    bool AddLoaded(int numId, Node? node)
    {
        if (GarageManager.Instance.GetModificationTemplate(numId).OrNull() is not { } template) return false;
        var owned = Modification.Instantiate(template, ModificationInstanceType.CarSlotTemplate)!;
        // Loaded before it is added, so the slot receives an upgrade at its saved level.
        if (node is not null) owned.Load(node);
        // Nothing is activated or announced here, as the presets are restored only afterwards.
        AddModification(owned, isActive: false, createNotification: false, skipActivation: true);
        return true;
    }

    void LoadPresets(Node node)
    {
        int active = (int)node.GetIntAttributes().GetPackedUInt32(ActivePresetKey, 0);
        foreach (var child in node.ChildNodes)
        {
            var preset = new ModificationPreset(this);
            // Loaded first, because its NumId is compared with the active one below.
            preset.Load(child);
            AddPreset(preset, setAsActive: preset.NumId == active, verifyPreset: false);
        }
    }

    public void LoadLegacy(CarSlotLegacyFile file)
    {
        // Keeps the order of Load: car, owned modifications, presets, then the active preset and
        // the check.
        SetCar(file.Car);
        foreach (var modification in file.Modifications) AddModification(modification, isActive: false, createNotification: false, skipActivation: true);
        presetDatabase.Clear();
        foreach (var saved in file.Presets)
        {
            var preset = new ModificationPreset(this);
            foreach (var modification in saved.Modifications) preset.AddModification(modification, verifyAddition: false);
            AddPreset(preset, saved.IsActive, verifyPreset: false);
        }
        MakeAPresetActive();
        VerifyIntegrity();
    }

    /// <summary>When none of the saved ones says that it is, the first one becomes it.</summary>
    void MakeAPresetActive()
    {
        // Also covers a save without presets, for which a new one is created without stock
        // modifications.
        if (Presets.Count == 0) CreatePreset(setAsActive: true, activateStockModifications: false, verifyPreset: false);
        else if (!Presets.Contains(Preset)) SetActivePreset(Presets[0]);
    }

    /// <summary>With all records below it, which can be read only now.</summary>
    internal static Node Whole(Node node)
    {
        node.ReadFile<IntKeyValueFile>();
        foreach (var child in node.ChildNodes) Whole(child);
        return node;
    }
}
