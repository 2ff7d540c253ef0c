using Halcyra.Economy;

namespace Brakka.Leagues;

/// <summary>The drivers who are for hire.</summary>
public sealed class DriverMarketSettings
{
    /// <summary>So far below and above the player's level.</summary>
    public int LevelRangeMin = 5, LevelRangeMax = 10;

    public int GenerationAmount = 16;
    public int CostPerLevel = 100;

    /// <summary>Of 1 + expertise.</summary>
    public float ExpertiseCostExponent = 2;

    public float RefreshIntervalHours = 24;

    /// <summary>For whoever doesn't want to wait.</summary>
    public CurrencyAmount ForcedRefreshPrice = new(CurrencyType.Hard, 20);
}

/// <summary>The way of a hired driver to his team.</summary>
public sealed class DriverTransferSettings
{
    /// <summary>Seconds.</summary>
    public float Duration = 3600;

    /// <summary>For whoever doesn't want to wait.</summary>
    public CurrencyAmount CostPerHour = new(CurrencyType.Hard, 2);
}

public sealed class DriverSellSettings
{
    public int CostPerLevel = 75;

    /// <summary>Of 1 + expertise.</summary>
    public float ExpertisePower = 2;
}

/// <summary>What drivers are made of, and what they cost.</summary>
public sealed class DriverAssetDatabase : DataAsset
{
    public DriverStatDatabase? DriverStatDatabase;
    public DriverPortraitDatabase? DriverPortraitDatabase;
    public DriverNameDatabase? DriverNameDatabase;
    public DriverMarketSettings MarketSettings = new();
    public DriverTransferSettings TransferSettings = new();
    public DriverSellSettings SellSettings = new();

    public int MaxDriverLevel => DriverStatDatabase!.MaxDriverLevel;

    public void Load()
    {
        DriverNameDatabase!.Load();
        DriverPortraitDatabase!.Load();
    }

    /// <summary>Three of four drivers are men.</summary>
    public static Gender GetRandomDriverGender() => Chance.Int(4) < 3 ? Gender.Male : Gender.Female;

    // Prices, in dollars

    public int GetDriverPrice(Driver driver) => GetDriverPrice(driver.Stats.Level, driver.Stats.Expertise);
    public int GetDriverPrice(int level, float expertise) =>
        GetDriverPrice(level, expertise, MarketSettings.CostPerLevel, MarketSettings.ExpertiseCostExponent);

    public int GetDriverSellPrice(Driver driver) => GetDriverSellPrice(driver.Stats.Level, driver.Stats.Expertise);
    public int GetDriverSellPrice(int level, float expertise) => GetDriverPrice(level, expertise, SellSettings.CostPerLevel, SellSettings.ExpertisePower);

    public static int GetDriverPrice(int level, float expertise, int costPerLevel, float exponent) =>
        (int)MathF.Round(MathF.Pow(expertise + 1, exponent) * (level * costPerLevel));

    /// <summary>The level that one gets for a price.</summary>
    public int GetDriverLevel(float expertise, int price) =>
        (int)Math.Clamp(MathF.Round(price / (MathF.Pow(expertise + 1, MarketSettings.ExpertiseCostExponent) * MarketSettings.CostPerLevel)), 1, MaxDriverLevel);

    /// <summary>The expertise that one gets for a price, where it counts as a square.</summary>
    public float GetDriverExpertise(int level, int price) =>
        Math.Clamp(MathF.Sqrt(Math.Max(price, 0) / ((float)level * MarketSettings.CostPerLevel)) - 1, 0, 1);

    /// <summary>What it costs to have him here at once; nothing on the last stretch.</summary>
    public CurrencyAmount GetTransferCompletionPrice(Driver driver)
    {
        if (driver.TransferInfo?.GetTimeLeft() is not (> 0 and var secondsLeft)) return CurrencyAmount.Empty;
        var perHour = TransferSettings.CostPerHour;
        return new(perHour.CurrencyType, (int)MathF.Round(secondsLeft / 3600 * perHour.Amount));
    }
}
