using Halcyra.Storage;

namespace Brakka.Leagues;

public sealed partial class ChampionshipManager
{
    /// <summary>Those of the loaded profile.</summary>
    DriverDatabase? drivers;

    /// <summary>When new drivers come: on the wall, and on the clock that counts from the start of the program.</summary>
    public DateTime NextMarketRefreshDateTime { get; private set; }
    public double NextMarketRefreshTime { get; private set; }

    /// <summary>Below 0 for a profile that never had a market.</summary>
    public TimeSpan MarketRefreshTimeLeft => DateTimeTools.GetTimeLeft(NextMarketRefreshDateTime, NextMarketRefreshTime);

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
        var offered = Enumerable.Range(0, amount).Select(_ => (Quality: QualityDatabase.GetRandomQuality()!, Level: Chance.Int(from, below))).ToArray();
        // They get their faces in the order in which they are seen: no two alike stand side by side.
        drivers.SetMarketDrivers([.. offered.OrderByDescending(driver => driver.Quality.ScoringThreshold).ThenByDescending(driver => driver.Level)
            .Select(driver => GenerateDriver(driver.Level, driver.Quality.GetRandomExpertise()))]);
        PlayerProfileManager.IsSavePending = true;
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Generated {amount} new drivers for the transfer market.");
    }

    /// <summary>Whoever should be here by now has arrived.</summary>
    void ProcessTransfers()
    {
        for (int i = drivers!.TransferringDrivers.Count - 1; i >= 0; i--)
        {
            var driver = drivers.TransferringDrivers[i];
            if (driver.TransferInfo!.GetTimeLeft() > 0) continue;
            HcDebug.Log(LogCategory, $"Driver transfer for {driver.Name} expired at {driver.TransferInfo.EndTime}.");
            driver.CompleteTransfer();
            PlayerProfileManager.IsSavePending = true;
        }
    }
}
