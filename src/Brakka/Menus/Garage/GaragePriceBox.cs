using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>One price of something in the garage. It is pressed twice.</summary>
public class GaragePriceBox : CurrencyBox
{
    public SceneObject ConfirmPurchaseOverlay = null!;

    public bool IsShowingConfirmation { get => ConfirmPurchaseOverlay.IsActive; set => ConfirmPurchaseOverlay.IsActive = value; }
}

/// <summary>All prices of what the garage shows.</summary>
public abstract class GarageMultiPriceBox : MultiCurrencyBox
{
    /// <summary>Pressed once: the next press buys.</summary>
    public GaragePriceBox? ConfirmationPriceBox { get; private set; }
}

public class CarPriceBox : GarageMultiPriceBox;

public class ModificationPriceBox : GarageMultiPriceBox;
