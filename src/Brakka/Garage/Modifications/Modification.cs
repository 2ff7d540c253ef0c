using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Brakka.World;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Networking;
using Runtime.Ui;

namespace Brakka.Garage;

/// <summary>Whose copy of a modification it is.</summary>
public enum ModificationInstanceType
{
    /// <summary>The catalogue's own.</summary>
    Template,

    /// <summary>Owned with a car, with a level of its own.</summary>
    CarSlotTemplate,

    /// <summary>Fitted to one car in the world.</summary>
    Instance,
}

/// <summary>
/// Something that a car can be fitted with, and that the shop sells. Copies for the catalogue, for the player's cars and
/// for cars in the world are all the same modification: they are equal by their id.
/// </summary>
public abstract class Modification : DataAsset, IBrakkaProduct
{
    public ModificationCategory? Category;
    public string Description = "";
    public CurrencyAmount[] Prices = [];

    /// <summary>What it adds to the stats of a car that it is fitted to.</summary>
    public StatLevels Stats;

    public ModificationCompatibilitySettings Compatibility = new();

    /// <summary>The lower, the more players like it.</summary>
    public int PopularityRanking;

    [Setting, PermanentId] string id = "";
    [Setting, PermanentId] int numId;
    [Setting] string name = "";
    [Setting] Sprite? icon;
    [Setting] PaywallSettings paywallSettings = new();
    [Setting] int levelRequirement;

    readonly List<ModificationNotification> notifications = [];

    public new virtual string Id => id;

    /// <summary>Saves and other players know it by this, in 16 bits.</summary>
    public virtual int NumId { get => numId; set => numId = value; }

    public new virtual string Name => name;
    public virtual Sprite? Icon => icon;
    public virtual PaywallSettings PaywallSettings => paywallSettings;
    public virtual int LevelRequirement => levelRequirement;

    /// <summary>1 for the coolest of its category.</summary>
    public int CoolnessRanking { get; internal set; }

    /// <summary>The one in the menu under which the catalogue found it.</summary>
    public ModificationGroup? ModificationGroup { get; internal set; }

    public ModificationInstanceType InstanceType { get; set; } = ModificationInstanceType.Instance;

    public Color IconColor => GetIconColor();

    /// <summary>Its stats or prices have changed.</summary>
    public event Action<Modification>? OnDirty;

    public virtual void Initialize(ModificationInstanceType instanceType) => InstanceType = instanceType;

    /// <summary>A copy that can change without touching the original.</summary>
    public static Modification? Instantiate(Modification template, ModificationInstanceType instanceType)
    {
        if (instanceType == ModificationInstanceType.Template)
        {
            Log.Error($"Can't create a template of modification \"{template.Id}\". This must be done via the editor.");
            return null;
        }
        GarageManager.LogDebug($"Converting modification \"{template.Id}\" from \"{template.InstanceType}\" to \"{instanceType}\".");
        var copy = template.Copy();
        (copy.ModificationGroup, copy.CoolnessRanking) = (template.ModificationGroup, template.CoolnessRanking);
        copy.Initialize(instanceType);
        copy.CopyFrom(template);
        return copy;
    }

    /// <summary>Only a copy on a car goes away; the others belong to the catalogue or to the player.</summary>
    public new void Destroy()
    {
        if (InstanceType == ModificationInstanceType.CarSlotTemplate)
            Log.Error($"Tried to destroy modification car slot template \"{Id}\". This is not currently supported.");
        else if (InstanceType == ModificationInstanceType.Template) Log.Error($"Tried to destroy modification template \"{Id}\". Ignoring.");
        else
        {
            GarageManager.LogDebug($"Destroying modification instance \"{Id}\".");
            base.Destroy();
        }
    }

    protected virtual Color GetIconColor() => Color.White;

    /// <summary>For those that look different on each car.</summary>
    public virtual Color GetIconColor(BrakkaCar car) => IconColor;

    /// <summary>Takes over what one copy has and others haven't.</summary>
    public virtual void CopyFrom(Modification other) { }

    // On a car

    /// <param name="demoMode">Only shown in the garage: it may come with an animation.</param>
    public virtual void ApplyToCar(BrakkaCar car, bool demoMode) => OnApplied(car);

    public virtual void RemoveFromCar(BrakkaCar car, bool demoMode) => OnRemoved(car);

    protected virtual void OnApplied(BrakkaCar car) => GarageManager.LogDebug($"Applied modification {Id} to car {car.Object.Name}.");
    protected virtual void OnRemoved(BrakkaCar car) => GarageManager.LogDebug($"Removed modification {Id} from car {car.Object.Name}.");

    public void SetDirty() => OnDirtyInternal();

    protected virtual void OnDirtyInternal() => OnDirty.InvokeEach(this);

    // In the shop

    public virtual int GetPrice(CurrencyType type) => GetPrice(type, Prices);

    /// <param name="convertIfNecessary">The same number of the other currency, when it isn't sold for this one.</param>
    public virtual int GetPrice(CurrencyType type, bool convertIfNecessary) =>
        convertIfNecessary && GetPrice(type) == 0 ? GetPrice(type == CurrencyType.Soft ? CurrencyType.Hard : CurrencyType.Soft) : GetPrice(type);

    public static int GetPrice(CurrencyType type, CurrencyAmount[] prices) => prices.In(type) ?? 0;

    public virtual CurrencyAmount[] GetPrices() => Prices;

    public virtual Receipt CreateReceipt(bool isNewlyPurchased) => new ModificationReceipt(this, isNewlyPurchased);

    // What is new

    internal void AddNotification(ModificationNotification notification) => notifications.Add(notification);
    internal void RemoveNotification(ModificationNotification notification) => notifications.Remove(notification);
    internal void ClearNotifications() => notifications.Clear();

    public bool HasNotification(CarSlot carSlot) => TryGetNotification(carSlot, out _);

    public bool TryGetNotification(CarSlot carSlot, [NotNullWhen(true)] out ModificationNotification? notification) =>
        (notification = notifications.Find(known => known.GetCarSlot() == carSlot)) is not null;

    // In files and messages

    /// <summary>Whether a car slot gives it a node of its own.</summary>
    public virtual bool RequiresExtendedSaving() => false;

    public virtual void Save(Node node) { }
    public virtual void Load(Node node) { }

    /// <summary>Its number, and what its kind adds. The reader knows the kind from its own catalogue.</summary>
    public static void Serialize(Modification modification, MessageWriter writer)
    {
        writer.Write((ushort)modification.NumId);
        modification.SerializeInternal(writer);
    }

    /// <summary>False for a number that the catalogue doesn't know: what follows can't be told apart then.</summary>
    public static bool TryDeserialize(MessageReader reader, [NotNullWhen(true)] out Modification? modification, out string modificationId)
    {
        int numId = reader.ReadUInt16();
        modificationId = "";
        modification = null;
        if (GarageManager.Instance.GetModificationTemplate(numId).OrNull() is not { } template)
        {
            modificationId = numId.ToString(CultureInfo.InvariantCulture);
            return false;
        }
        modification = Instantiate(template, ModificationInstanceType.CarSlotTemplate)!;
        modification.DeserializeInternal(reader);
        return true;
    }

    protected virtual void SerializeInternal(MessageWriter writer) { }
    protected virtual void DeserializeInternal(MessageReader reader) { }

    // Identity

    public override bool Equals(object? other) => other is Modification modification && modification.Id == Id;
    public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);
    public override string ToString() => Id;
}
