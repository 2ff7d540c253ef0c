/*
 * Asks in a yes/no message box about one driver and a price: OnMessageBoxSet chooses the buttons,
 * while Configure, which needs the box to be set already, fills in the texts, the driver's card
 * and the amount.
 */
using Brakka.Leagues;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Shows whom one is about to sell, and for how much.</summary>
public sealed class DriverTransactionConfirmationMenu : MessageBoxPanel
{
    public Label ConfirmationText = null!;
    public DriverDisplay Card = null!;
    public CurrencyBox PriceBox = null!;

    protected override void OnMessageBoxSet() => MessageBox!.SetOptions(MessageBox.MessageBoxOptions.YesNo);

    public void Configure(DialogMessage message, Driver driver, CurrencyAmount price)
    {
        MessageBox!.SetTitle(message.HeaderText);
        ConfirmationText.Text = message.BodyText;
        Card.Driver = driver;
        PriceBox.SetAmount(price);
    }
}
