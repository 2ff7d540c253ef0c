/*
 * Shows the currency pack that the player has just bought, then goes away. Whoever opens the menu
 * sets Product: its setter calls SetProduct, which picks the currency and lets UpdateUi fill in
 * amount and icons. OnCreate notes the time that Tick measures against AutoCloseDelay, and
 * ContinueButton closes the menu sooner.
 */
using System.Globalization;
using Brakka.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Shows for a moment which pack the player has just got.</summary>
public sealed class IapCompletedMenu : Menu
{
    public Label CurrencyAmountText = null!;
    public Image CurrencyIconImage = null!, ProductIconImage = null!;
    public HcButton ContinueButton = null!;

    /// <summary>Seconds until it closes by itself.</summary>
    public float AutoCloseDelay = 5;

    double openTime;

    public CurrencyType CurrencyType { get; private set; }
    public BrakkaCurrencyProduct? Product { get; set { field = value; SetProduct(value); } }

    protected override void OnCreate()
    {
        base.OnCreate();
        openTime = Clock.Time;
        ContinueButton.OnClick.Add(_ => Close());
    }

    void SetProduct(BrakkaCurrencyProduct? product)
    {
        if (!product.Exists()) return;
        // The first price decides which currency is shown, so a pack needs at least one. UpdateUi
        // reads CurrencyType, which is why it is set before.
        CurrencyType = product.Prices[0].CurrencyType;
        UpdateUi(product);
    }

    void UpdateUi(BrakkaCurrencyProduct product)
    {
        var currency = EconomyManager.Instance.GetCurrency(CurrencyType)!;
        CurrencyAmountText.Text = product.GetCurrencyAmount(CurrencyType).ToString("N0", CultureInfo.InvariantCulture);
        (CurrencyIconImage.Sprite, CurrencyIconImage.Color) = (currency.Icons.Default.Sprite, currency.TextColor);
        ProductIconImage.Sprite = product.Icon;
    }

    protected override void Tick()
    {
        base.Tick();
        // Time without focus counts too: covered for 7 seconds with a delay of 5, the menu closes
        // on the first tick after it has focus again.
        if (HasFocus && Clock.Time - openTime > AutoCloseDelay) Close();
    }

    public override void ShowSample() => Product = BrakkaBillingManager.Instance.Products.OfType<BrakkaCurrencyProduct>().First();
}
