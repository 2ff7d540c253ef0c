using System.Globalization;
using Runtime.Ui;

namespace Halcyra.Economy;

/// <summary>How an item is called and shown.</summary>
public sealed class ItemMetadata
{
    public ItemNameSettings Name = new();
    public string Description = "";
    public Quality? Quality;
    [EnumFlags] public ItemFlags Flags;
    public ItemIconCollection Icons = new();
}

/// <summary>For the game to ask: the inventory treats all items alike.</summary>
[Flags]
public enum ItemFlags { None = 0, Essential = 1 }

public sealed class ItemNameSettings
{
    public string Singular = "", Plural = "";

    public string SingularTitleCased => field ??= ToTitleCase(Singular);
    public string PluralTitleCased => field ??= ToTitleCase(Plural);

    public override string ToString() => Singular;

    static string ToTitleCase(string name) => CultureInfo.CurrentCulture.TextInfo.ToTitleCase(name);
}

public enum ItemIconSize { Unspecified, Small, Average, Large }

public sealed class ItemIcon
{
    public ItemIconSize Size;
    public Sprite? Sprite;
    public Color Color = Color.White;
}

public sealed class ItemIconCollection
{
    public ItemIcon Default = new();
    public ItemIcon[] Variants = [];
}

public enum ItemStackSizeType { Finite, Infinite }

public sealed class ItemStackSettings
{
    public bool IsStackable;
    public ItemStackSizeType SizeType;
    [Setting] int maxStackSize = 20;

    /// <summary>At least one, or a slot could never be filled.</summary>
    public int MaxStackSize
    {
        get => !IsStackable ? 1 : SizeType == ItemStackSizeType.Infinite ? int.MaxValue : Math.Max(1, maxStackSize);
        set => maxStackSize = value;
    }
}

public sealed class ItemUsageSettings
{
    public bool IsUsable;

    /// <summary>A successful use takes one from the stack.</summary>
    public bool IsConsumable;
}
