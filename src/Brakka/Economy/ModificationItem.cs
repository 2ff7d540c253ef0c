using Brakka.Garage;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Economy;

/// <summary>A part that isn't fitted yet. Using it leads to the garage, which asks for which car it is, and takes it out of its slot.</summary>
public sealed class ModificationItem : BrakkaItem
{
    const int ModificationKey = 50;

    /// <summary>This version of the game may not know the part: a later one will.</summary>
    int savedId;

    public Modification? Modification
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            UpdateMetadata();
        }
    }

    /// <summary>The player wants to fit the one in this slot.</summary>
    public static event Action<ItemSlot>? OnInstallationWanted;

    public override bool InstanceEquals(Item other) => other is ModificationItem { Modification: var modification } && modification == Modification;

    public override ItemUsageResult Use(ItemUsageArguments arguments)
    {
        if (arguments.ForceConsume)
        {
            PlaySoundEffect();
            return new(arguments, WasSuccessful: true);
        }
        if (arguments.Slot is { } slot) OnInstallationWanted.InvokeEach(slot);
        return new(arguments);
    }

    public override void Save(Node node)
    {
        base.Save(node);
        node.GetIntAttributes().SetPackedUInt32(ModificationKey, (uint)(Modification.OrNull()?.NumId ?? savedId));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        savedId = (int)node.GetIntAttributes().GetPackedUInt32(ModificationKey, 0);
        Modification = GarageManager.Instance.GetModificationTemplate(savedId);
        if (!Modification.Exists()) Log.Warning($"Customization item failed to load its modification because no modification with ID {savedId} could be found.");
    }

    void UpdateMetadata()
    {
        if (Modification.OrNull()?.Category.OrNull() is { } category)
            Describe(category.NameSingular, category.NamePlural, Modification!.Icon, Modification.IconColor);
        else Describe("", "", null);
    }
}
