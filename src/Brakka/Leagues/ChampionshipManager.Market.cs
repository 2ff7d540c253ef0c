using Halcyra.Storage;

namespace Brakka.Leagues;

public sealed partial class ChampionshipManager
{
    /// <summary>Those of the loaded profile.</summary>
    DriverDatabase? drivers;

    double nextTransferCompletionTime = double.PositiveInfinity;

    /// <summary>When new drivers come: on the wall, and on the clock that counts from the start of the program.</summary>
    public DateTime NextMarketRefreshDateTime { get; private set; }
    public double NextMarketRefreshTime { get; private set; }

    void InvalidateNextMarketRefreshTime()
    {
        NextMarketRefreshDateTime = drivers!.LastMarketRefresh.AddHours(DriverAssetDatabase.MarketSettings.RefreshIntervalHours);
        NextMarketRefreshTime = Clock.UnscaledTime + (NextMarketRefreshDateTime - DateTimeTools.Now).TotalSeconds;
    }

    public void GenerateMarketDrivers() => GenerateMarketDrivers(DriverAssetDatabase.MarketSettings.GenerationAmount);

    /// <summary>New drivers for hire, about as good as the player. The best come first.</summary>
    public void GenerateMarketDrivers(int amount)
    {
        if (drivers is null) return;
        var settings = DriverAssetDatabase.MarketSettings;
        int playerLevel = ChampionshipSystemModule.Instance.PlayerProfile.Level, highest = DriverAssetDatabase.MaxDriverLevel;
        int from = Math.Clamp(playerLevel - settings.LevelRangeMin, 1, highest), below = Math.Clamp(playerLevel + settings.LevelRangeMax, 1, highest);
        var offered = new Driver[amount];
        for (int i = 0; i < amount; i++) offered[i] = GenerateDriver(Chance.Int(from, below), QualityDatabase.GetRandomQuality()!.GetRandomExpertise());
        Array.Sort(offered, CompareForMarket);
        drivers.SetMarketDrivers(offered);
        PlayerProfileManager.IsSavePending = true;
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Generated {amount} new drivers for the transfer market.");
    }

    static int CompareForMarket(Driver one, Driver other) =>
        one.Stats.Quality == other.Stats.Quality ? other.Stats.Level - one.Stats.Level : other.Stats.Expertise.CompareTo(one.Stats.Expertise);

    void OnDriverTransferStarted(Driver driver) => nextTransferCompletionTime = Math.Min(nextTransferCompletionTime, driver.TransferInfo!.RelativeEndTime);

    /// <summary>Whoever should be here by now has arrived.</summary>
    void ProcessTransfers()
    {
        nextTransferCompletionTime = double.PositiveInfinity;
        foreach (var driver in drivers!.TransferringDrivers.ToArray())
        {
            if (driver.TransferInfo!.RelativeEndTime > Clock.UnscaledTime)
            {
                OnDriverTransferStarted(driver);
                continue;
            }
            HcDebug.Log(LogCategory, $"Driver transfer for {driver.Name} expired at {driver.TransferInfo.EndTime}.");
            driver.CompleteTransfer();
            PlayerProfileManager.IsSavePending = true;
        }
    }
}
