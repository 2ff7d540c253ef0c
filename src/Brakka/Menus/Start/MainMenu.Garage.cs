/*
 * Connects the main menu's buttons for cars, parts, deliveries and inventory, and keeps the
 * inventory bubble and the upgrade label up to date. Every way to cars or parts checks for a
 * selected car and turns to the shop if there is none. ShowParts returns the menu it opened, so
 * that the redirection queue can use it too.
 */
using System.Globalization;
using Brakka.Economy;
using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The ways to the player's cars, their parts and what he was given.</summary>
public sealed partial class MainMenu
{
    const string UpgradeNewLabelShownKey = "MAINMENU_UPGRADE_NEW_SHOWN";

    public HcButton GarageButton = null!, CarShopButton = null!, CustomizeButton = null!, UpgradeButton = null!, DeliveriesButton = null!, InventoryButton = null!;
    public SceneObject InventoryBubble = null!, UpgradeNewLabel = null!;

    /// <summary>
    /// False too while there is no garage module, which then counts as having no car.
    /// </summary>
    static bool HasCar => GarageModule.Instance?.SelectedCarSlot is not null;

    void OpenDoorsToGarage()
    {
        GarageButton.OnClick.Add(_ => ShowCars(GarageMode.Default));
        CarShopButton.OnClick.Add(_ => ShowCars(GarageMode.Shop));
        CustomizeButton.OnClick.Add(_ => ShowParts(GarageManager.Instance.CustomizationsGroup));
        UpgradeButton.OnClick.Add(_ => ShowUpgrades());
        DeliveriesButton.OnClick.Add(_ => MenuManager.ActivateMenu<DeliveryMenu>());
        InventoryButton.OnClick.Add(_ => MenuManager.ActivateMenu<BrakkaInventoryMenu>(allowMultipleInstances: true));
    }

    /// <summary>Whoever has no car yet gets one first.</summary>
    static Menu? ShowCars(GarageMode mode)
    {
        var menu = MenuManager.ActivateMenu<GarageMenu>();
        // Without a car, a request for Default becomes Shop.
        if (menu.Exists()) menu.GarageMode = HasCar ? mode : GarageMode.Shop;
        return menu;
    }

    static Menu? ShowParts(ModificationGroup? group)
    {
        if (!HasCar) return ShowCars(GarageMode.Shop);
        var menu = MenuManager.ActivateMenu<CustomizationMenu>();
        menu.OrNull()?.ShowModificationGroup(group);
        return menu;
    }

    void ShowUpgrades()
    {
        ShowParts(GarageManager.Instance.UpgradesGroup);
        // Counts as clicked even if the player had no car and landed in the shop.
        BrakkaUiUtility.UpdateNewLabel(UpgradeNewLabel, UpgradeNewLabelShownKey, fireClicked: true);
    }

    void UpdateInventoryBubble()
    {
        // No inventory counts as zero new items, which hides the bubble.
        int count = BrakkaInventory.Instance?.GetNewItemAmount() ?? 0;
        InventoryBubble.IsActive = count > 0;
        InventoryBubble.Find("Words")!.Get<Label>()!.Text = count.ToString(CultureInfo.InvariantCulture);
    }
}
