using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>
/// Something a player can own. Kinds that carry data of their own ask for an instance in each stack: a copy of this
/// definition, saved with the inventory.
/// </summary>
public class Item : DataAsset, IDatabaseRecord
{
    [Setting, PermanentId] int numId;

    public ItemMetadata Metadata = new();
    public ItemStackSettings StackSettings = new();
    public ItemUsageSettings UsageSettings = new();

    /// <summary>How it lies in the world: each template stands for its own amount at least.</summary>
    public WorldItem[] Representations = [];

    /// <summary>The data of an instance changed.</summary>
    public event Action? OnDirty;

    public int NumId { get => numId; set => numId = value; }
    public bool IsInstanced { get; private set; }
    public virtual bool RequiresInstancing => false;

    /// <summary>A copy that may change; an instance is returned as it is.</summary>
    public Item CreateInstance()
    {
        if (IsInstanced) return this;
        var instance = this.Copy();
        instance.AwakeInstance();
        return instance;
    }

    public void AwakeInstance()
    {
        IsInstanced = true;
        AwakeInstanceInternal();
    }

    /// <summary>Is it this very instance? A definition equals nothing.</summary>
    public virtual bool InstanceEquals(Item other) => IsInstanced && this == other;

    public void SetDirty() => OnDirty.InvokeEach();

    /// <summary>The name for a rich text, in the colour of its quality and with the amount if there are several.</summary>
    public virtual string GetDisplayText(int amount)
    {
        string name = Metadata.Name.SingularTitleCased;
        if (Metadata.Quality.Exists()) name = $"<color={Metadata.Quality.Color.ToHex()}>{name}</color>";
        return amount > 1 ? $"{name} x{amount}" : name;
    }

    /// <summary>The template for the largest amount that isn't more than this.</summary>
    public virtual WorldItem? GetWorldRepresentation(int amount) => Representations.Where(template => template.Amount <= amount).MaxBy(template => template.Amount);

    public ItemUsageResult Use() => Use(ItemUsageArguments.None);

    /// <summary>What it does for the player. The stack takes care of what is consumed.</summary>
    public virtual ItemUsageResult Use(ItemUsageArguments arguments) => new(arguments, WasSuccessful: true);

    /// <summary>Writes the data of an instance.</summary>
    public virtual void Save(Node node) { }

    public virtual void Load(Node node) { }

    protected virtual void AwakeInstanceInternal() { }
}
