/*
 * Keeps the registered drivers by number, and beside them two lists: those for hire and those on
 * their way. AddDriver subscribes to a driver's transfer events, and the handlers at the end move
 * him between the lists and pass the news on. So a driver has to be added before his transfer
 * starts, as Driver.StartTransfer does. Drivers for hire need not be registered, and then their
 * number is 0.
 */
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>All drivers of teams, those who are for hire, and those who are on their way to the player's team.</summary>
public sealed partial class DriverDatabase(BrakkaPlayerProfile profile) : ProfileModule(profile, "DRIVERS")
{
    readonly Database<Driver> drivers = new();
    readonly List<Driver> marketDrivers = [], transferringDrivers = [];

    public static DriverDatabase Instance => ChampionshipSystemModule.Instance.Offline.DriverDatabase;

    public IReadOnlyList<Driver> Drivers => drivers.Records;
    public IReadOnlyList<Driver> MarketDrivers => marketDrivers;
    public IReadOnlyList<Driver> TransferringDrivers => transferringDrivers;

    /// <summary>When those for hire were last replaced.</summary>
    public DateTime LastMarketRefresh { get; private set; }

    public event Action? OnLastMarketRefreshChanged, OnMarketInventoryRefreshed, OnMarketInventoryModified;
    public event Action<Driver>? OnDriverTransferStarted, OnDriverTransferCompleted;

    public Driver? GetDriver(int driverNumId) => drivers.Get(driverNumId);

    /// <summary>
    /// A driver whom the database refuses gets no handlers. One who is already on his way when he
    /// is added, as after loading, raises no start event any more, so he is listed here.
    /// </summary>
    public bool AddDriver(Driver driver)
    {
        if (!drivers.Add(driver)) return false;
        driver.OnTransferStarted += OnTransferStarted;
        driver.OnTransferCompleted += OnTransferCompleted;
        driver.OnTransferCancelled += OnTransferCancelled;
        if (driver.IsBeingTransferred) transferringDrivers.Add(driver);
        return true;
    }

    /// <summary>He leaves his team, and has no number any more.</summary>
    public bool RemoveDriver(Driver driver)
    {
        // Compares the object and not just the number, so another driver with the same number
        // can't push out the registered one.
        if (GetDriver(driver.NumId) != driver) return false;
        // Must come before the handlers are taken off: it cancels a running transfer, and only
        // OnTransferCancelled then strikes him from transferringDrivers.
        driver.OnRemoveInternal();
        drivers.Remove(driver);
        driver.NumId = 0;
        driver.OnTransferStarted -= OnTransferStarted;
        driver.OnTransferCompleted -= OnTransferCompleted;
        driver.OnTransferCancelled -= OnTransferCancelled;
        return true;
    }

    /// <summary>Forgets those who have no team and aren't for hire.</summary>
    public void CleanUpDrivers()
    {
        // Goes through a copy, because RemoveDriver changes the list behind Drivers.
        foreach (var driver in Drivers.Reverse().ToArray())
        {
            if (driver.Team is not null || marketDrivers.Contains(driver)) continue;
            Log.Info($"Removed unused driver {driver}.");
            RemoveDriver(driver);
        }
    }

    // The market

    public void AddMarketDriver(Driver driver, bool suppressInventoryModifiedEvent = false)
    {
        if (marketDrivers.Contains(driver)) return;
        marketDrivers.Add(driver);
        if (!suppressInventoryModifiedEvent) OnMarketInventoryModified.InvokeEach();
    }

    public void RemoveMarketDriver(Driver driver)
    {
        // Silent if he wasn't for hire, so OnTransferStarted may call it for anybody.
        if (marketDrivers.Remove(driver)) OnMarketInventoryModified.InvokeEach();
    }

    public void RemoveMarketDrivers()
    {
        marketDrivers.Clear();
        OnMarketInventoryModified.InvokeEach();
    }

    /// <summary>New faces for all places.</summary>
    public void SetMarketDrivers(IEnumerable<Driver> newMarketDrivers)
    {
        // This raises OnMarketInventoryModified while the market is empty, and the additions after
        // it are silent. Whoever wants to see the new drivers listens to
        // OnMarketInventoryRefreshed.
        RemoveMarketDrivers();
        foreach (var driver in newMarketDrivers) AddMarketDriver(driver, suppressInventoryModifiedEvent: true);
        // Set before both events, so that their listeners read the new time.
        LastMarketRefresh = DateTimeTools.Now;
        OnLastMarketRefreshChanged.InvokeEach();
        OnMarketInventoryRefreshed.InvokeEach();
    }

    // Transfers

    /// <summary>Whoever was hired is for hire no more.</summary>
    void OnTransferStarted(Driver driver)
    {
        // Driver.StartTransfer has set the team and the transfer's times before this runs, so
        // listeners can read both.
        transferringDrivers.Add(driver);
        RemoveMarketDriver(driver);
        OnDriverTransferStarted.InvokeEach(driver);
    }

    void OnTransferCompleted(Driver driver)
    {
        transferringDrivers.Remove(driver);
        OnDriverTransferCompleted.InvokeEach(driver);
    }

    void OnTransferCancelled(Driver driver) => transferringDrivers.Remove(driver);
}
