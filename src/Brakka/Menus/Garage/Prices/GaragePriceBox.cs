using System.Globalization;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>One price of something in the garage. Pressed once it asks, pressed again it buys.</summary>
public class GaragePriceBox : CurrencyBox
{
    /// <summary>The other face of the button.</summary>
    public SceneObject ConfirmPurchaseOverlay = null!;
    public Label ConfirmText = null!;
    public string ConfirmTextFormat = "Pay {0:N0}";

    public bool IsShowingConfirmation { get => ConfirmPurchaseOverlay.IsActive; set => SetShowingConfirmation(value); }

    /// <summary>Its price is that of the black market.</summary>
    public bool IsBlackMarketModeEnabled { get; set; }

    public virtual void SetShowingConfirmation(bool isShowing)
    {
        ConfirmPurchaseOverlay.IsActive = isShowing;
        ConfirmText.Text = string.Format(CultureInfo.InvariantCulture, ConfirmTextFormat, CurrencyAmount);
    }
}
