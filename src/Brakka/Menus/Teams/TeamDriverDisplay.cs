/*
 * Extends the driver card with what the player can do to the driver on it. UpdateUi decides from
 * the driver's team and transfer which controls are there, and Tick keeps the price of an early
 * arrival current. Hiring and selling run in two steps: the button's handler checks the team and
 * asks, and the Yes handler gets the same driver and price and changes team and money. The latest
 * question is held so that a menu can close it through CloseMessageBoxes. Hiring, early arrival,
 * selling and renaming each mark the profile for saving.
 */
using Brakka.Economy;
using Brakka.Leagues;
using Brakka.Storage;
using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The large card of a driver, where he is hired, sold, brought here sooner, or called something else.</summary>
public sealed class TeamDriverDisplay : DriverDisplay
{
    /// <summary>
    /// NameTooShortDialogText names this number in its text, so the two have to change together.
    /// </summary>
    const int ShortestName = 3;

    public InputField NameInputField = null!;
    public HcButton SellButton = null!, CompareButton = null!;
    public CurrencyBox HireCurrencyBox = null!, TransferCompletionPriceBox = null!;

    /// <summary>Shows whom one is about to sell.</summary>
    public DriverTransactionConfirmationMenu? DriverSellPanelTemplate;
    public SoundClip? DriverHiredAudioClip, DriverSoldAudioClip;

    public DialogMessage NameTooShortDialogText = new("Name too short", "The driver name must be at least 3 characters long.");
    public DialogMessage SellDriverDialogText = new("Confirmation", "Are you sure you want to sell {0} for {1:N0} dollars?");
    public DialogMessage DriverSoldDialogText = new("Sold!", "{0} has been sold!");
    public DialogMessage HireConfirmationDialogText = new("Confirmation", "Do you want to hire {0} for {1:N0} dollars?");
    public DialogMessage LastDriverSellDeniedDialog = new("Unable to sell driver",
        "This driver can not be sold because you must have <color=orange>at least one driver</color> in your team.");
    public DialogMessage TeamFullDialogMessage = new("Team is full", "Your team is full. Please sell a driver first.");

    /// <summary>
    /// Replaced by each new hiring or selling box; the notice about a short name is shown without
    /// being kept here.
    /// </summary>
    MessageBox? activeMessageBox;

    public event Action<Driver>? OnDriverHired, OnDriverSold;
    public event Action<CompareDriversMenu>? OnCompareMenuOpened;

    static DriverAssetDatabase Assets => ChampionshipManager.Instance.DriverAssetDatabase;
    static Team Team => Career.Instance.Team;
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;

    protected override void OnCreate()
    {
        base.OnCreate();
        NameInputField.OnEndEdit.Add(name => OnNameEditEnded($"{name}"));
        SellButton.OnClick.Add(_ => SellSelectedDriver());
        CompareButton.OnClick.Add(_ => OnCompareButtonClicked());
        HireCurrencyBox.OnClicked += _ => HireSelectedDriver();
        TransferCompletionPriceBox.OnClicked += _ => CompleteSelectedDriverTransfer();
    }

    public override void UpdateUi()
    {
        base.UpdateUi();
        if (Driver is null) return;
        // The player's own driver belongs to the team but can neither be sold nor renamed here, so
        // he gets isOwn without isEditable. A driver from outside the team gets the controls for
        // comparing and hiring instead.
        bool isOwn = Driver.Team == Team, isEditable = isOwn && Driver != Career.Instance.PlayerDriver;
        NameInputField.Text = $"{Driver.Name}";
        NameInputField.IsReadOnly = !(NameInputField.Interactable = isEditable);
        SellButton.Object.IsActive = isEditable;
        CompareButton.Object.IsActive = HireCurrencyBox.Object.IsActive = !isOwn;
        TransferCompletionPriceBox.Object.IsActive = Driver.IsBeingTransferred;
        SellButton.Text!.Text = $"Sell {Assets.GetDriverSellPrice(Driver):N0}";
        HireCurrencyBox.SetAmount(Assets.GetDriverPrice(Driver), CurrencyType.Soft);
        TransferCompletionPriceBox.SetAmount(Assets.GetTransferCompletionPrice(Driver));
    }

    /// <summary>To have him here at once costs less the closer he is.</summary>
    protected override void Tick()
    {
        base.Tick();
        if (Driver is not { IsBeingTransferred: true }) return;
        var price = Assets.GetTransferCompletionPrice(Driver);
        // The price is worked out at each tick, but the box is set only when the amount differs.
        if (price.Amount != TransferCompletionPriceBox.CurrencyAmount) TransferCompletionPriceBox.SetAmount(price);
    }

    /// <summary>Closes the question that it has asked last.</summary>
    public void CloseMessageBoxes()
    {
        activeMessageBox.OrNull()?.Close();
        activeMessageBox = null;
    }

    // Hiring

    void HireSelectedDriver()
    {
        // The Yes handler keeps this local and the price, so the answer goes to the driver asked
        // about at the amount named, even if the card shows another by then.
        if (Driver is not { } driver) return;
        if (Team.IsAtCapacity)
        {
            activeMessageBox = MessageBox.Show(TeamFullDialogMessage, MessageBox.MessageBoxOptions.Ok);
            return;
        }
        int price = Assets.GetDriverPrice(driver);
        activeMessageBox = MessageBox.Show(HireConfirmationDialogText.FormatBody(driver.Name, price), MessageBox.MessageBoxOptions.YesNo);
        if (activeMessageBox.Exists()) activeMessageBox.OnYesClicked += () => HireSelectedDriverImmediate(driver, price);
    }

    void HireSelectedDriverImmediate(Driver driver, int price)
    {
        // The money is checked at Yes, before anything has changed, so too little of it leaves
        // driver and profile as they were.
        if (!Profile.HasCurrencyAmount(new(CurrencyType.Soft, price)))
        {
            BrakkaMenuManager.Instance.ShowInsufficientCurrency(CurrencyType.Soft);
            return;
        }
        // Payment waits until the transfer has started: when StartTransfer returns false, nothing
        // is taken. The arrival is the present time plus Duration in seconds.
        if (!driver.StartTransfer(Team, DateTimeTools.Now.AddSeconds(Assets.TransferSettings.Duration)))
        {
            Log.Warning($"Failed to transfer driver \"{driver.Name}\".");
            return;
        }
        Profile.AdjustCurrencyAmount(CurrencyType.Soft, -price);
        PlayerProfileManager.IsSavePending = true;
        AudioManager.PlayClip2D(DriverHiredAudioClip);
        OnDriverHired.InvokeEach(driver);
    }

    /// <summary>He is here at once.</summary>
    void CompleteSelectedDriverTransfer()
    {
        // The order of the two tests matters: Purchase is reached only for a driver who is on his
        // way, and he arrives only if it returns true.
        if (Driver is not { IsBeingTransferred: true } driver || !BrakkaShopManager.Instance.Purchase(Assets.GetTransferCompletionPrice(driver))) return;
        driver.CompleteTransfer();
        PlayerProfileManager.IsSavePending = true;
    }

    // Selling

    void SellSelectedDriver()
    {
        if (Driver is not { } driver || driver.Team != Team) return;
        // Counted before the sale: a team of 2 is refused, a team of 3 may go down to 2.
        if (Team.Drivers.Count < 3)
        {
            activeMessageBox = MessageBox.Show(LastDriverSellDeniedDialog, MessageBox.MessageBoxOptions.Ok);
            return;
        }
        int price = Assets.GetDriverSellPrice(driver);
        var panel = MessageBox.Show(DriverSellPanelTemplate!);
        panel!.Configure(SellDriverDialogText.FormatBody(driver.Name, price), driver, new(CurrencyType.Soft, price));
        activeMessageBox = panel.MessageBox;
        activeMessageBox!.OnYesClicked += () => SellDriverImmediate(driver, price);
    }

    /// <summary>Others may hire him from now on.</summary>
    void SellDriverImmediate(Driver driver, int price)
    {
        // He may have left the team while the question stood open; then he is not put on the
        // market and no price is paid out.
        if (driver.Team != Team) return;
        DriverDatabase.Instance.RemoveDriver(driver);
        DriverDatabase.Instance.AddMarketDriver(driver);
        Profile.AdjustCurrencyAmount(CurrencyType.Soft, price);
        PlayerProfileManager.IsSavePending = true;
        activeMessageBox = MessageBox.Show(DriverSoldDialogText.FormatBody(driver.Name), MessageBox.MessageBoxOptions.Ok);
        AudioManager.PlayClip2D(DriverSoldAudioClip);
        // The base class redraws on transfer, name and level events, none of which tells of a new
        // team, so the buttons are set anew here.
        UpdateUi();
        OnDriverSold.InvokeEach(driver);
    }

    // Name, and comparing

    /// <summary>Without a name he is called as before.</summary>
    void OnNameEditEnded(string name)
    {
        if (Driver is null || name == $"{Driver.Name}") return;
        // With a limit of 3, "Al" is refused and the old name put back, while "Ann" and an empty
        // text go on to SetCustomName.
        if (name.Length is > 0 and < ShortestName)
        {
            NameInputField.Text = $"{Driver.Name}";
            MessageBox.Show(NameTooShortDialogText, MessageBox.MessageBoxOptions.Ok);
            return;
        }
        Driver.Name.SetCustomName(name);
        PlayerProfileManager.IsSavePending = true;
    }

    void OnCompareButtonClicked()
    {
        if (MenuManager.ActivateMenu<CompareDriversMenu>().OrNull() is { } menu) OnCompareMenuOpened.InvokeEach(menu);
    }
}
