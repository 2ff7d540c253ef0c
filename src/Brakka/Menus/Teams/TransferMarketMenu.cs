/*
 * Lists the drivers on the market beside a large card of the selected one. DriverDatabase events
 * drive it: a modified inventory redraws the list, a refreshed one also queues a notice, and a
 * completed transfer only queues one. Tick shows the queued notices and the countdown to the next
 * refresh. The player can buy a refresh early after a question, and opening the compare menu fades
 * an overlay in until that menu closes. The handlers attached in OnStart are taken off in
 * OnRemoved.
 */
using Brakka.Economy;
using Brakka.Leagues;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Drivers for hire. New ones come every day, or at once for a price.</summary>
public sealed class TransferMarketMenu : BrakkaMenu
{
    public DriverListDisplay DriversDisplay = null!;
    public TeamDriverDisplay SelectedDriverDisplay = null!;
    public Label NextRefreshText = null!;
    public CurrencyBox RefreshMarketCurrencyBox = null!;

    /// <summary>Dims the market while somebody is compared.</summary>
    public CanvasGroup DriversBlockingOverlay = null!;
    public float DriversOverlayFadeDuration = 0.25f;

    public DialogMessage DriverTransferCompleteDialogText = new("Transfer completed!", "{0} has finished transferring and has been added to your team.");
    public DialogMessage MarketRefreshedDialogText = new("Notice", "New drivers have arrived!");
    public DialogMessage RefreshMarketDialogText = new("Confirmation", "Would you like to see new drivers for just {0} gears?");

    /// <summary>Told one after another: a second message would take the place of the first.</summary>
    readonly Queue<DialogMessage> news = new();

    /// <summary>
    /// Below the clamped count of at least 0, so the first tick writes the text.
    /// </summary>
    int shownSecondsLeft = -1;
    MessageBox? activeMessageBox;
    Routine? driversOverlayRoutine;

    static DriverMarketSettings Settings => ChampionshipManager.Instance.DriverAssetDatabase.MarketSettings;

    protected override void OnCreate()
    {
        base.OnCreate();
        DriversDisplay.OnPanelSelected += panel => SelectedDriverDisplay.Driver = panel.Item;
        RefreshMarketCurrencyBox.OnClicked += _ => AskForRefresh();
        SelectedDriverDisplay.OnCompareMenuOpened += OnCompareDriversMenuOpened;
    }

    protected override void OnStart()
    {
        base.OnStart();
        DriverDatabase.Instance.OnMarketInventoryRefreshed += OnMarketInventoryRefreshed;
        DriverDatabase.Instance.OnMarketInventoryModified += UpdateUi;
        DriverDatabase.Instance.OnDriverTransferCompleted += OnDriverTransferCompleted;
        UpdateUi();
    }

    /// <summary>Whoever was looked at stays on the large card, also when he is for hire no more.</summary>
    void UpdateUi()
    {
        // A question from before the change, such as one about hiring a driver who is gone now, is
        // closed first.
        CloseMessageBoxes();
        // Read before SetItems, which may select a panel and so put another driver on the card
        // through OnPanelSelected.
        var selected = SelectedDriverDisplay.Driver;
        DriversDisplay.SetItems(DriverDatabase.Instance.MarketDrivers);
        if (selected is null) DriversDisplay.SelectFirstPanel();
        else if (DriversDisplay.TryGetPanel(selected, out var panel)) panel.Select();
        RefreshMarketCurrencyBox.SetAmount(Settings.ForcedRefreshPrice);
    }

    void CloseMessageBoxes()
    {
        activeMessageBox.OrNull()?.Close();
        activeMessageBox = null;
        SelectedDriverDisplay.CloseMessageBoxes();
    }

    protected override void Tick()
    {
        base.Tick();
        // The menu is tested first, so a message stays queued while another menu is on top. These
        // boxes are not kept in activeMessageBox, and UpdateUi therefore leaves them open.
        if (MenuManager.TopMenu == this && news.TryDequeue(out var message)) MessageBox.Show(message, MessageBox.MessageBoxOptions.Ok);
        int secondsLeft = (int)Math.Round(Math.Max(ChampionshipManager.Instance.MarketRefreshTimeLeft.TotalSeconds, 0));
        if (secondsLeft == shownSecondsLeft) return;
        shownSecondsLeft = secondsLeft;
        NextRefreshText.Text = TimeTools.FormatTimeCode(secondsLeft, alwaysShowHours: true);
    }

    // New drivers

    void AskForRefresh()
    {
        activeMessageBox = MessageBox.Show(RefreshMarketDialogText.FormatBody(Settings.ForcedRefreshPrice.Amount), MessageBox.MessageBoxOptions.YesNo);
        if (activeMessageBox.Exists()) activeMessageBox.OnYesClicked += RefreshMarket;
    }

    static void RefreshMarket()
    {
        // Without a successful purchase the market stays as it is.
        if (BrakkaShopManager.Instance.Purchase(Settings.ForcedRefreshPrice)) ChampionshipManager.Instance.GenerateMarketDrivers();
    }

    void OnMarketInventoryRefreshed()
    {
        UpdateUi();
        news.Enqueue(MarketRefreshedDialogText);
    }

    void OnDriverTransferCompleted(Driver driver) => news.Enqueue(DriverTransferCompleteDialogText.FormatBody(driver.Name));

    // Comparing

    void OnCompareDriversMenuOpened(CompareDriversMenu menu)
    {
        FadeOverlay(1);
        menu.OnClosed += _ => FadeOverlay(0);
    }

    /// <summary>
    /// Starts from the present alpha: if the compare menu closes with the overlay at 0.4, it fades
    /// from 0.4 to 0 instead of jumping to 1 first.
    /// </summary>
    void FadeOverlay(float alpha) => RoutineTools.StartRoutine(
        RoutineTools.MoveValue(DriversBlockingOverlay.Alpha, alpha, DriversOverlayFadeDuration, TimeSpace.Scaled, value => DriversBlockingOverlay.Alpha = value),
        this, ref driversOverlayRoutine);

    protected override void OnRemoved()
    {
        if (HalcyraCore.IsShuttingDown) return;
        // DriverDatabase would otherwise go on calling this menu after its removal.
        DriverDatabase.Instance.OnMarketInventoryRefreshed -= OnMarketInventoryRefreshed;
        DriverDatabase.Instance.OnMarketInventoryModified -= UpdateUi;
        DriverDatabase.Instance.OnDriverTransferCompleted -= OnDriverTransferCompleted;
    }
}
