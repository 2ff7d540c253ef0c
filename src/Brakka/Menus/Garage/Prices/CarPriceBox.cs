/*
 * Shows the prices of the garage menu's car template while the menu has no car slot, and hands a
 * confirmed purchase back to that menu. BindEvents, called by the base's OnCreate, finds the menu;
 * from then on each selection of a car runs UpdateUi.
 */
using Brakka.Garage;
using Brakka.World;
using Halcyra.Economy;

namespace Brakka.Menus;

/// <summary>The prices of the car on the stage, as long as the player doesn't have it.</summary>
public class CarPriceBox : GarageMultiPriceBox
{
    GarageMenu menu = null!;

    protected override void BindEvents()
    {
        menu = Object.GetInParents<GarageMenu>()!;
        menu.OnCarSelected += OnCarSelected;
    }

    public override void UpdateUi()
    {
        bool isForSale = menu.CarSlot is null && menu.CarTemplate.Exists();
        if (SlidePanel.Exists()) SlidePanel.Show = isForSale;
        if (isForSale && menu.CarTemplate!.Product.OrNull() is { } product) SetProduct(product);
    }

    protected virtual void OnCarSelected(BrakkaCar? car, CarSlot? carSlot) => UpdateUi();

    protected override void Purchase(IProduct product, PurchaseMode purchaseMode, CurrencyType currencyType) => menu.PurchaseCar(currencyType);
}
