/*
 * Lists the packs that hold one currency, as a sliding page of the shop. OnCreate builds the boxes
 * once, from the products that BillingManager knows at that time; UpdateUi redraws those and adds
 * none. The toggle button and OnTurnPage set ShopMenu's Category, and ShopMenu in turn shows or
 * hides the views through IsVisible.
 */
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The packs of one currency, the smallest first.</summary>
[FindsParts]
[Needs(typeof(SlidePanel))]
public sealed class ShopCategoryView : Component, ITurnPage
{
    public CurrencyType Category, NextCategory;
    public HcButton ToggleButton = null!;
    public Transform BoxesRoot = null!;
    public ShopProductBox BoxTemplate = null!;

    readonly List<ShopProductBox> boxes = [];

    public SlidePanel SlidePanel => Get<SlidePanel>()!;
    public bool IsVisible { get => SlidePanel.Show; set => SlidePanel.Show = value; }

    protected override void OnCreate()
    {
        ToggleButton.OnClick.Add(_ => ShopMenu.Instance!.Category = NextCategory);
        foreach (var pack in BillingManager.Instance.Products.OfType<BrakkaCurrencyProduct>()
            .Where(pack => pack.GetCurrencyAmount(Category) != 0).OrderBy(pack => pack.GetCurrencyAmount(Category))) CreateBox(pack);
    }

    /// <summary>
    /// CurrencyType is set before Product, because setting Product draws the box at once and reads
    /// the currency for it.
    /// </summary>
    void CreateBox(BrakkaCurrencyProduct pack)
    {
        var box = SceneObject.Instantiate(BoxTemplate, BoxesRoot);
        (box.CurrencyType, box.Product) = (Category, pack);
        boxes.Add(box);
    }

    public void UpdateUi()
    {
        foreach (var box in boxes) box.UpdateUi();
    }

    /// <summary>
    /// The direction doesn't matter: either way leads to NextCategory.
    /// </summary>
    public bool OnTurnPage(int by)
    {
        ShopMenu.Instance!.Category = NextCategory;
        return true;
    }
}
