using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Halcyra.Commerce;

/// <summary>The number is what stores and files know.</summary>
public enum ProductType
{
    /// <summary>Can be bought again and again.</summary>
    Consumable,

    /// <summary>Bought once, for good: the store remembers it, and it comes back with a new profile.</summary>
    NonConsumable,
    Subscription,
}

/// <summary>How one store calls a product, if not like the others.</summary>
public sealed class ProductPlatformId
{
    public BuildPlatform Platform;
    public string Id = "";
}

/// <summary>Something that is sold for real money. What it costs is the store's business.</summary>
[NameInFiles("BillingProduct")]
public class Product : DataAsset
{
    [Setting, PermanentId] string id = "";
    public ProductPlatformId[] PlatformSpecificIds = [];
    [Setting] ProductType type;
    public Sprite? Icon;

    /// <summary>About what it costs, in the money in which offers count.</summary>
    public float ReferencePrice;

    /// <summary>The one by which the store of this build, and the player's profile, know it.</summary>
    public new string Id => Array.Find(PlatformSpecificIds, other => other.Platform == BuildInfo.Instance.Platform)?.Id ?? id;

    public ProductType Type => type;

    /// <summary>Nobody needs it twice.</summary>
    public bool IsManaged => Type != ProductType.Consumable;

    /// <summary>False when the player would pay for what he has.</summary>
    public virtual bool IsOfUse => !IsManaged || PlayerProfile.Main?.Billing.History.HasBeenPurchased(this) != true;

    // As the store tells them; empty and 0 without one.

    public string Title => Biller.OrNull()?.GetProductTitle(this) ?? "";
    public decimal Price => Biller.OrNull()?.GetProductPrice(this) ?? 0;
    public string PriceString => Biller.OrNull()?.GetProductPriceString(this) ?? "";

    static Biller? Biller => BillingManager.Instance.OrNull()?.Biller;

    /// <summary>It is paid: here it gives the player what he bought.</summary>
    public virtual void OnPurchased() { }
}

/// <summary>A pack of the game's own money.</summary>
public class CurrencyProduct : Product
{
    /// <summary>What is in it.</summary>
    public CurrencyAmount[] Prices = [];

    public int GetCurrencyAmount(CurrencyType type) => Array.Find(Prices, price => price.CurrencyType == type).Amount;

    public override void OnPurchased()
    {
        foreach (var amount in Prices) PlayerProfile.Main!.AdjustCurrencyAmount(amount);
    }
}
