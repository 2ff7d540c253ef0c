using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Halcyra.Commerce;

/// <summary>What the player gets for watching an ad to its end: a file.</summary>
public abstract class AdReward : DataAsset
{
    /// <summary>Empty for one that its picture explains.</summary>
    public string DisplayName = "";

    public abstract int Amount { get; }

    /// <summary>Gives it to the player. False if there was nothing to give, or nobody.</summary>
    public abstract bool Extend();

    public abstract ItemMetadata GetItemMetadata();

    /// <summary>How menus show it.</summary>
    public readonly record struct ItemMetadata(string Name, string NamePlural, Sprite? Photo, Sprite? Icon);
}

public sealed class CurrencyAdReward : AdReward
{
    public CurrencyAmount CurrencyAmount;
    [Setting] Sprite? photo;

    public override int Amount => CurrencyAmount.Amount;

    public override bool Extend()
    {
        if (Amount < 1 || PlayerProfile.Main is not { } profile) return false;
        profile.Economy.AdjustCurrencyAmount(CurrencyAmount);
        return true;
    }

    public override ItemMetadata GetItemMetadata()
    {
        var currency = CurrencyAmount.Currency!;
        return new(currency.Name.Singular, currency.Name.Plural, photo, currency.Icons.Default.Sprite);
    }
}

/// <summary>What a network says that the player has earned.</summary>
public sealed record AdRewardDescriptor(string Type, double Amount)
{
    /// <summary>For networks that don't say.</summary>
    public static AdRewardDescriptor Empty { get; } = new("", 0);
}
