/*
 * Draws one pack of the shop and starts its purchase on a click. ShopCategoryView creates the box,
 * sets CurrencyType and then Product, whose setter calls UpdateUi. The view calls UpdateUi again
 * when the removal of ads changes, so it sets every part anew from the product and keeps nothing
 * from the last drawing.
 */
using System.Globalization;
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>One pack: what is in it, and what it costs.</summary>
[FindsParts]
public sealed class ShopProductBox : Component
{
    public HcButton Button = null!;
    public Image IconImage = null!, CurrencyIconImage = null!;
    public Label TitleText = null!, PriceText = null!, CurrencyAmount = null!, BonusPercentageText = null!;
    public SceneObject BonusPercentageBox = null!, RemovesAdsBox = null!;

    // A shop that never held less, and recommends nothing, has no place for these.
    public Label? PreviousCurrencyAmount;
    public SceneObject? PreviousCurrencyAmountBox, RecommendedBox;

    BrakkaCurrencyProduct? product;

    /// <summary>
    /// Setting it doesn't redraw the box, so it has to come before Product.
    /// </summary>
    public CurrencyType CurrencyType { get; set; }
    public BrakkaCurrencyProduct? Product { get => product; set => SetProduct(value); }

    /// <summary>
    /// The product is read at the click, not when the listener is added, so the button follows
    /// later changes of Product.
    /// </summary>
    protected override void OnCreate() => Button.OnClick.Add(_ => ShopMenu.Purchase(product!));

    public void SetProduct(BrakkaCurrencyProduct? shown)
    {
        product = shown;
        UpdateUi();
    }

    public void UpdateUi()
    {
        // Without a product the box keeps what it last showed.
        if (!product.Exists()) return;
        var currency = EconomyManager.Instance.GetCurrency(CurrencyType)!;
        (IconImage.Sprite, TitleText.Text, PriceText.Text) = (product.Icon, product.Name, product.PriceString);
        (CurrencyIconImage.Sprite, CurrencyIconImage.Color) = (currency.Icons.Default.Sprite, currency.TextColor);
        CurrencyAmount.Text = Write(product.GetCurrencyAmount(CurrencyType));
        BonusPercentageText.Text = $"{product.BonusPercentage}%";
        BonusPercentageBox.IsActive = product.BonusPercentage > 0;
        // Once ads are off there is nothing left to remove, so the pack stops promising it.
        RemovesAdsBox.IsActive = product.RemovesAds && AdManager.Instance.AreAdsEnabled;
        // An amount of 0 hides the box of the previous amount, though its label is still written.
        int previous = product.GetPreviousCurrencyAmount(CurrencyType);
        if (PreviousCurrencyAmount.Exists()) PreviousCurrencyAmount.Text = Write(previous);
        if (PreviousCurrencyAmountBox.Exists()) PreviousCurrencyAmountBox.IsActive = previous > 0;
        if (RecommendedBox.Exists()) RecommendedBox.IsActive = product.IsRecommended;
    }

    /// <summary>
    /// The invariant culture writes 12500 as 12,500 whatever the language of the device.
    /// </summary>
    static string Write(int amount) => amount.ToString("N0", CultureInfo.InvariantCulture);
}
