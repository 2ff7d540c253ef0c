using Brakka.Garage;
using Brakka.Progression;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Menus;

// From the garage to the first part on the car, and back out.

abstract class CustomizationStep(string id) : PointingStep<CustomizationMenu>(id)
{
    protected static Modification GetModification() => FirstPart.Template;

    protected static Button? FindGroup(CustomizationMenu menu, string group) =>
        GarageManager.Instance.GetModificationGroup(group).OrNull() is { } wanted ? menu.ModificationCarousel.GetBox(wanted).OrNull()?.Button : null;
}

sealed class CustomizationMenuStepP1S1() : CustomizationStep("CM_P1S1")
{
    protected override Button? FindTarget(CustomizationMenu menu) => FindGroup(menu, "BODY");
}

sealed class CustomizationMenuStepP1S2() : CustomizationStep("CM_P1S2")
{
    protected override Button? FindTarget(CustomizationMenu menu) => FindGroup(menu, "EXHAUSTS");
}

sealed class CustomizationMenuStepP1S3() : CustomizationStep("CM_P1S3")
{
    protected override Button? FindTarget(CustomizationMenu menu) => menu.ModificationDrawer.GetBox(GetModification()).OrNull()?.Button;
}

/// <summary>The price, which asks once more.</summary>
sealed class CustomizationMenuStepP2S1() : CustomizationStep("CM_P2S1")
{
    protected override bool IsDone(CustomizationMenu menu) => FirstPart.IsBought;
    protected override void Prepare(CustomizationMenu menu) => FirstPart.EnsurePlayerHasEnoughCurrency();
    protected override Button? FindTarget(CustomizationMenu menu) => menu.MultiPriceBox.GetCurrencyBox(CurrencyType.Soft).OrNull()?.Button;
}

/// <summary>The price that asks: pressed again, it buys. Until it has, the guide stays with it.</summary>
sealed class CustomizationMenuStepP2S2() : CustomizationStep("CM_P2S2")
{
    protected override bool IsDone(CustomizationMenu menu) => FirstPart.IsBought;
    protected override Button? FindTarget(CustomizationMenu menu) => menu.MultiPriceBox.GetCurrencyBox(CurrencyType.Soft).OrNull()?.Button;

    protected override void OnPressed(CustomizationMenu menu, Button target)
    {
        target.Press();
        if (FirstPart.IsBought) FirstPart.GiveBackPrice();
    }
}

/// <summary>The part is on its way. It may arrive while the guide still speaks.</summary>
abstract class DeliveryStep(string id) : CustomizationStep(id)
{
    protected override bool IsDone(CustomizationMenu menu) => FirstPart.IsOwned;
    protected override void Prepare(CustomizationMenu menu) => menu.ModificationDrawer.SlidePanel.Show = false;
    protected override Button? FindTarget(CustomizationMenu menu) => menu.MultiPriceBox.GetCurrencyBox(CurrencyType.Hard).OrNull()?.Button;

    protected internal override void OnActivated()
    {
        base.OnActivated();
        ShopManager.Instance.OnPaywallCompleted += OnPaywallCompleted;
    }

    protected internal override void OnDeactivated() => ShopManager.Instance.OnPaywallCompleted -= OnPaywallCompleted;

    /// <summary>Who pays for a quick delivery has it fitted by the menu.</summary>
    static void OnPaywallCompleted(Receipt receipt, bool hasExpired)
    {
        if (hasExpired && Equals(receipt.Product, GetModification())) FirstPart.Fit();
    }
}

sealed class CustomizationMenuStepP2S3() : DeliveryStep("CM_P2S3");

sealed class CustomizationMenuStepP2S4() : DeliveryStep("CM_P2S4")
{
    protected override void OnPressed(CustomizationMenu menu, Button target)
    {
        target.Press();
        if (FirstPart.IsOwned) FirstPart.GiveBackDeliveryPrice();
    }
}

sealed class CustomizationMenuStepP3S1() : TalkingStep("CM_P3S1", typeof(CustomizationMenu))
{
    protected override void OnShown(TutorialMessageBox box)
    {
        if (GetMenu<CustomizationMenu>().OrNull() is { } menu) menu.ModificationDrawer.SlidePanel.Show = false;
        if (GarageFreshnessBox.Instance.OrNull() is { } freshness) TutorialManager.PointToObject(freshness.Get<Rect>()!, box.ContentRoot);
    }
}

/// <summary>Up to where all parts begin.</summary>
sealed class CustomizationMenuStepP3S2() : CustomizationStep("CM_P3S2")
{
    protected override void Prepare(CustomizationMenu menu) => menu.ModificationDrawer.SlidePanel.Show = false;

    protected override Button? FindTarget(CustomizationMenu menu)
    {
        Breadcrumb? root = null;
        foreach (var crumb in menu.ModificationCarousel.Breadcrumbs) root = crumb;
        return root.OrNull()?.Button;
    }
}

/// <summary>Out of the menu, by the button that leads out of all others too.</summary>
sealed class CustomizationMenuStepP3S3() : CustomizationStep("CM_P3S3")
{
    protected override Button? FindTarget(CustomizationMenu menu) => WayBack.Open();

    /// <summary>By keys, each press goes up by one step at most.</summary>
    protected override void OnPressed(CustomizationMenu menu, Button target)
    {
        target.Press();
        if (!menu.HasFocus) GoToNextStep();
    }
}

sealed class CustomizationMenuStepP3S4() : PointingStep<GarageMenu>("CM_P3S4")
{
    /// <summary>After a match the way home is a button of its own.</summary>
    protected override Button? FindTarget(GarageMenu menu) => menu.IsPostMatchModeActive ? menu.MainMenuButton : WayBack.Open();
}

/// <summary>The back button above the menus, which rests while the guide leads.</summary>
static class WayBack
{
    public static Button? Open()
    {
        if (PlayerProfileBar.Instance.OrNull()?.BackButton.OrNull() is not { } button) return null;
        button.Object.IsActive = button.Interactable = true;
        return button;
    }
}
