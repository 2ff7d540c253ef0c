using Brakka.Economy;
using Brakka.Garage;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a price in the garage is for.</summary>
public enum PurchaseMode
{
    Default,

    /// <summary>Ends the wait for something that was bought.</summary>
    PaywallSkip,

    /// <summary>For gears, below the level that it takes.</summary>
    BlackMarket,
}

/// <summary>All prices of what the garage shows. The first press of one asks, the second one buys.</summary>
[FindsParts]
public abstract class GarageMultiPriceBox : MultiCurrencyBox
{
    /// <summary>Seconds in which nothing can be pressed after a purchase: in the same place something else may be sold next.</summary>
    const float BreathTime = 0.9f;

    /// <summary>Seen while a price asks.</summary>
    public SceneObject? ConfirmPurchaseHeaderBox;

    public GaragePriceBox BlackMarketPriceBox = null!;

    /// <summary>What is sold, and how.</summary>
    public Label? ProductText, OfferText;
    public string DefaultOffer = "Buy for", BlackMarketOffer = "Early, for gears", PaywallSkipOffer = "Have it now";

    public SlidePanel? SlidePanel { get; private set; }
    public PurchaseMode PurchaseMode { get; private set; }

    /// <summary>The price that asks: pressed again, it buys.</summary>
    public GaragePriceBox? ConfirmationPriceBox { get; private set; }

    /// <summary>None while nothing is for sale.</summary>
    public HcButton? FirstPrice => IsOpen ? CurrencyBoxes.FirstOrDefault(box => box.Object.IsActive).OrNull()?.Button : null;

    bool IsOpen => !SlidePanel.Exists() || SlidePanel.Show;

    protected override void OnCreate()
    {
        base.OnCreate();
        SlidePanel = Get<SlidePanel>();
        if (ConfirmPurchaseHeaderBox.Exists()) ConfirmPurchaseHeaderBox.IsActive = false;
        foreach (var box in CurrencyBoxes.OfType<GaragePriceBox>()) box.IsShowingConfirmation = box.IsBlackMarketModeEnabled = false;
        BindEvents();
    }

    /// <summary>Follows its menu.</summary>
    protected abstract void BindEvents();

    public abstract void UpdateUi();
    protected abstract void Purchase(IProduct product, PurchaseMode purchaseMode, CurrencyType currencyType);

    /// <summary>Only for what players buy from a level on.</summary>
    public override void SetProduct(IProduct? product)
    {
        if (product is not null and not IBrakkaProduct)
        {
            Log.Warning($"Tried to set non-brakka product \"{product.Name}\" to garage price box \"{Object.Name}\".");
            return;
        }
        base.SetProduct(product);
        SetConfirmationPriceBox(null);
        UpdateBlackMarketState((IBrakkaProduct?)product);
        if (ProductText.Exists()) ProductText.Text = product?.Name ?? "";
    }

    public void SetBlackMarketProduct(IProduct product)
    {
        SetPurchaseMode(PurchaseMode.BlackMarket);
        BlackMarketPriceBox.SetAmount(BrakkaShopManager.Instance.GetBlackMarketPrice(product), CurrencyType.Hard);
    }

    protected void SetPurchaseMode(PurchaseMode mode)
    {
        PurchaseMode = mode;
        if (OfferText.Exists()) OfferText.Text = mode switch { PurchaseMode.BlackMarket => BlackMarketOffer, PurchaseMode.PaywallSkip => PaywallSkipOffer, _ => DefaultOffer };
    }

    void UpdateBlackMarketState(IBrakkaProduct? product)
    {
        bool isBlackMarket = BrakkaPlayerProfile.Instance?.Level < (product?.LevelRequirement ?? 0);
        SetPurchaseMode(PurchaseMode.Default);
        foreach (var box in CurrencyBoxes.OfType<GaragePriceBox>())
        {
            box.IsBlackMarketModeEnabled = isBlackMarket;
            if (isBlackMarket) box.SetAmount(0);
        }
        if (isBlackMarket) SetBlackMarketProduct(product!);
    }

    public void SetConfirmationPriceBox(GaragePriceBox? box)
    {
        if (ConfirmationPriceBox.Exists()) ConfirmationPriceBox.IsShowingConfirmation = false;
        ConfirmationPriceBox = box;
        if (box.Exists()) box.IsShowingConfirmation = true;
        if (!ConfirmPurchaseHeaderBox.Exists()) return;
        ConfirmPurchaseHeaderBox.IsActive = box.Exists();
        if (box.Exists()) Popping.Pulsate(ConfirmPurchaseHeaderBox, 0.2f, 1.2f);
    }

    /// <summary>What isn't sold in a currency has no price in it.</summary>
    protected override void OnCurrencyBoxAmountChangedInternal(CurrencyBox box)
    {
        base.OnCurrencyBoxAmountChangedInternal(box);
        box.Object.IsActive = box.CurrencyAmount > 0;
    }

    protected override void OnCurrencyBoxClickedInternal(CurrencyBox box)
    {
        if (!IsOpen) return; // It can still be reached while it slides away.
        base.OnCurrencyBoxClickedInternal(box);
        if (box.Product is not IBrakkaProduct product)
        {
            Log.Warning($"Could not process price box click because product \"{box.Product?.Name}\" is not a brakka product.");
            return;
        }
        if (!ShopManager.Instance.CanPlayerAfford(GetPrice(product, box.CurrencyType), box.CurrencyType))
        {
            SetConfirmationPriceBox(null);
            BrakkaMenuManager.Instance.ShowInsufficientCurrency(box.CurrencyType, PurchaseMode == PurchaseMode.BlackMarket ? product.LevelRequirement : 0);
            return;
        }
        if (box is GaragePriceBox { IsShowingConfirmation: false } asked)
        {
            SetConfirmationPriceBox(asked);
            return;
        }
        var mode = PurchaseMode;
        SetConfirmationPriceBox(null);
        BrakkaMenuManager.Instance.PauseInput(BreathTime);
        Purchase(product, mode, box.CurrencyType);
    }

    int GetPrice(IBrakkaProduct product, CurrencyType type) => PurchaseMode switch
    {
        PurchaseMode.BlackMarket => BrakkaShopManager.Instance.GetBlackMarketPrice(product),
        PurchaseMode.PaywallSkip => product.PaywallSettings.GetCompletionPrice(type),
        _ => product.GetPrice(type),
    };
}
