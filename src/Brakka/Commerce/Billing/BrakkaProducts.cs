using Halcyra.Commerce;
using Halcyra.Economy;
using Product = Halcyra.Commerce.Product;

namespace Brakka.Commerce;

/// <summary>A pack of the shop. Players read the name of its file.</summary>
public sealed class BrakkaCurrencyProduct : CurrencyProduct
{
    /// <summary>What was in it before, if it ever held less.</summary>
    public CurrencyAmount[] PreviousPrices = [];

    public bool IsRecommended;

    /// <summary>No more ads either.</summary>
    public bool RemovesAds;

    /// <summary>How much more it holds than the smallest pack, for its price.</summary>
    public int BonusPercentage = 40;

    public int GetPreviousCurrencyAmount(CurrencyType type) => Array.Find(PreviousPrices, price => price.CurrencyType == type).Amount;

    public override void OnPurchased()
    {
        base.OnPurchased();
        if (RemovesAds) BrakkaAdManager.AreAdsRemoved = true;
    }
}

public sealed class RemoveAdsProduct : Product
{
    /// <summary>Packs and offers remove them, too.</summary>
    public override bool IsOfUse => base.IsOfUse && !BrakkaAdManager.AreAdsRemoved;

    public override void OnPurchased() => BrakkaAdManager.AreAdsRemoved = true;
}
