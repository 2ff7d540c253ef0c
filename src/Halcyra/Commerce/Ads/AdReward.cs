using Runtime.Ui;

namespace Halcyra.Commerce;

/// <summary>What the player gets for watching an ad to its end: a file.</summary>
public abstract class AdReward : DataAsset
{
    /// <summary>Empty for one that its picture explains.</summary>
    [Setting] string displayName = "";

    public string DisplayName => displayName;
    public abstract int Amount { get; }

    /// <summary>Gives it to the player. False if there was nothing to give, or nobody.</summary>
    public abstract bool Extend();

    public abstract ItemMetadata GetItemMetadata();

    /// <summary>How menus show it.</summary>
    public readonly record struct ItemMetadata(string Name, string NamePlural, Sprite? Photo, Sprite? Icon);
}

/// <summary>What a network says that the player has earned.</summary>
public sealed record AdRewardDescriptor(string Type, double Amount)
{
    /// <summary>For networks that don't say.</summary>
    public static AdRewardDescriptor Empty { get; } = new("", 0);
}
