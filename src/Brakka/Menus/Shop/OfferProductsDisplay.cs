/*
 * Shows the contents of an offer as a set of panels, with a different look for some kinds of
 * product. Setting Offer hands the products that aren't hidden to SetItems, and GetFreePanel
 * chooses the panel to copy by the product's template. The panel classes then write their Item
 * into labels and images in UpdateUi. The derived ones let the base fill in name and picture
 * first, and add the currency amount or the driver.
 */
using System.Globalization;
using System.Numerics;
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How one kind of thing is shown.</summary>
public sealed class OfferPanelEntry
{
    public OfferProductTemplate ProductTemplate = null!;
    public OfferProductPanel PanelTemplate = null!;
}

/// <summary>What is in an offer, but for what the player gets without being told.</summary>
public sealed class OfferProductsDisplay : ObjectDisplay<OfferProduct, OfferProductPanel, OfferProductsDisplay>
{
    /// <summary>Kinds that aren't here are shown like all others.</summary>
    public List<OfferPanelEntry> PanelTemplates = [];

    public Offer? Offer
    {
        get;
        set
        {
            // Null is ignored: the last offer and its panels stay.
            if (value is null) return;
            field = value;
            SetItems(value.Products.Where(product => !product.IsHidden));
        }
    }

    /// <summary>
    /// The first entry with the product's template wins. Without one, or if its PanelTemplate is
    /// missing, the common PanelTemplate is copied.
    /// </summary>
    protected override OfferProductPanel GetFreePanel(OfferProduct? product, Transform root) =>
        SceneObject.Instantiate(PanelTemplates.Find(entry => entry.ProductTemplate == product!.Template)?.PanelTemplate.OrNull() ?? PanelTemplate!, root);
}

public class OfferProductPanel : ObjectDisplayPanel<OfferProduct, OfferProductPanel, OfferProductsDisplay>
{
    public Label? NameText;
    public Image? Image;
    public Transform? RaysTransform;

    /// <summary>Degrees a second.</summary>
    public float RaysRotationSpeed = 2;

    protected override void UpdateUi()
    {
        // A product without a name or a sprite leaves what the panel already shows.
        if (NameText.Exists() && Item!.Name != "") NameText.Text = Item.Name;
        if (Image.Exists() && Item!.Sprite.Exists()) (Image.Sprite, Image.Color) = (Item.Sprite, Item.SpriteColor);
    }

    protected override void Tick()
    {
        // Scaled by the frame time, so the speed doesn't depend on the frame rate: at 2 degrees a
        // second a full turn takes 180 seconds.
        if (RaysTransform.Exists()) RaysTransform.LocalAngles += new Vector3(0, 0, RaysRotationSpeed * Clock.Delta);
    }
}

public sealed class CurrencyProductPanel : OfferProductPanel
{
    public Label CurrencyAmountText = null!;

    protected override void UpdateUi()
    {
        base.UpdateUi();
        // The pattern also matches when Currency is null; the amount is still written then, and
        // the label keeps its colour.
        if (Item is not CurrencyOfferProduct { Currency: var currency } money) return;
        CurrencyAmountText.Text = money.CurrencyAmount.Amount.ToString("N0", CultureInfo.InvariantCulture);
        if (currency.Exists()) CurrencyAmountText.Color = currency.TextColor;
    }
}

public sealed class DriverProductPanel : OfferProductPanel
{
    public DriverStatsDisplay DriverDisplay = null!;

    protected override void UpdateUi()
    {
        base.UpdateUi();
        // An item of another kind gives null, which clears Driver.
        DriverDisplay.Driver = (Item as DriverOfferProduct)?.Driver;
    }
}
