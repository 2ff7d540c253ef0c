using Brakka.Leagues;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a driver is good at, one line each, and perhaps his level above them.</summary>
public sealed class DriverStatsDisplay : ObjectDisplay<DriverStatLevel, DriverStatPanel, DriverStatsDisplay>
{
    public DriverLevelDisplay? LevelDisplay;

    public Driver? Driver { get; set { field = value; UpdateUi(); } }

    void UpdateUi()
    {
        if (LevelDisplay.Exists()) LevelDisplay.Driver = Driver;
        SetItems(Driver?.Stats.StatLevels ?? []);
    }
}

/// <summary>One of them, with the letter and the colour of how good he is.</summary>
public sealed class DriverStatPanel : ObjectDisplayPanel<DriverStatLevel, DriverStatPanel, DriverStatsDisplay>
{
    public Image StatImage = null!;
    public Label StatNameText = null!;
    public RankDisplay Grade = null!;

    protected override void UpdateUi()
    {
        if (Item is null) return;
        (StatImage.Sprite, StatNameText.Text) = (Item.Stat.Sprite, Item.Stat.Name);
        Grade.Configure(ChampionshipManager.Instance.QualityDatabase.GetQuality(Item.LevelT));
    }
}

/// <summary>The level of a driver, on a bar that grows to it.</summary>
[FindsParts]
public sealed class DriverLevelDisplay : Component
{
    public Bar LevelBar = null!;
    public Label ValueText = null!;

    public Driver? Driver
    {
        get;
        set
        {
            field = value;
            if (value is null) return;
            LevelBar.TargetProgress = value.Stats.LevelT;
            ValueText.Text = $"{value.Stats.Level}/{ChampionshipManager.Instance.DriverAssetDatabase.MaxDriverLevel}";
        }
    }
}
