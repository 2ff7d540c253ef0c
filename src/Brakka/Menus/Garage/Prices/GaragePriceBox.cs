using System.Globalization;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The colours of a price: its edge, and its face from top to bottom.</summary>
public record struct GaragePriceBoxStyle
{
    public Color Background, Button, ButtonShade;
}

/// <summary>One price of something in the garage. Pressed once it asks, pressed again it buys.</summary>
public class GaragePriceBox : CurrencyBox
{
    /// <summary>The other face of the button.</summary>
    public SceneObject ConfirmPurchaseOverlay = null!;
    public Label ConfirmText = null!;
    public string ConfirmTextFormat = "Pay {0:N0}";

    public Shape BackgroundImage = null!, ButtonImage = null!;
    public GaragePriceBoxStyle DefaultStyle, BlackMarketStyle;

    public bool IsShowingConfirmation { get => ConfirmPurchaseOverlay.IsActive; set => SetShowingConfirmation(value); }

    /// <summary>Its price is that of the black market, and looks like it.</summary>
    public bool IsBlackMarketModeEnabled
    {
        get;
        set
        {
            field = value;
            ApplyUiStyle(value ? BlackMarketStyle : DefaultStyle);
        }
    }

    public virtual void SetShowingConfirmation(bool isShowing)
    {
        ConfirmPurchaseOverlay.IsActive = isShowing;
        ConfirmText.Text = string.Format(CultureInfo.InvariantCulture, ConfirmTextFormat, CurrencyAmount);
    }

    void ApplyUiStyle(GaragePriceBoxStyle style) => (BackgroundImage.Color, ButtonImage.Color, ButtonImage.Shade) = (style.Background, style.Button, style.ButtonShade);
}
