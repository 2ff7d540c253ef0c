using Brakka.Leagues;
using Brakka.Storage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A driver: his face, his name, how good he is, and when he arrives if he is on his way. It follows him until it gets another one.</summary>
[FindsParts]
public class DriverDisplay : Component
{
    public Image? PortraitImage;
    public Label? NameText, LevelText;
    public RankDisplay? Grade;
    public DriverStatsDisplay? StatsDisplay;

    /// <summary>The player has his rank there instead of a level and a grade.</summary>
    public RankBadgeDisplay? OwnRank;

    /// <summary>Seen only while he is on his way, with the time that it still takes.</summary>
    public SceneObject? TransferOverlay;
    public Label? TransferTimeLeftText;

    int shownSecondsLeft = -1;

    public Driver? Driver { get; set { Follow(field, value); field = value; UpdateUi(); } }

    void Follow(Driver? former, Driver? next)
    {
        if (former is not null)
        {
            former.OnTransferStarted -= Redraw;
            former.OnTransferCompleted -= Redraw;
            former.OnTransferCancelled -= Redraw;
            former.OnNameChanged -= Redraw;
            former.OnLevelChanged -= Redraw;
        }
        if (next is null) return;
        next.OnTransferStarted += Redraw;
        next.OnTransferCompleted += Redraw;
        next.OnTransferCancelled += Redraw;
        next.OnNameChanged += Redraw;
        next.OnLevelChanged += Redraw;
    }

    void Redraw(Driver driver) => UpdateUi();
    void Redraw(Driver driver, int level, int previous) => UpdateUi();

    public virtual void UpdateUi()
    {
        if (Driver is null) return;
        if (PortraitImage.Exists()) PortraitImage.Sprite = Driver.Portrait?.Sprite;
        if (NameText.Exists()) NameText.Text = TextTools.NameToRichText($"{Driver.Name}");
        if (LevelText.Exists()) LevelText.Text = $"{Driver.Stats.Level}";
        if (Grade.Exists()) Grade.Configure(Driver);
        if (StatsDisplay.Exists()) StatsDisplay.Driver = Driver;
        if (TransferOverlay.Exists()) TransferOverlay.IsActive = Driver.IsBeingTransferred;
        if (OwnRank.Exists()) ShowOwnRank(OwnRank, Driver == Career.Instance.PlayerDriver);
    }

    void ShowOwnRank(RankBadgeDisplay badge, bool isOwn)
    {
        badge.Object.IsActive = isOwn;
        LevelText!.Object.IsActive = Grade!.Object.IsActive = !isOwn;
        if (isOwn) badge.Rank = BrakkaPlayerProfile.Instance!.Rank;
    }

    protected override void Tick()
    {
        if (Driver?.TransferInfo is not { } transfer || !TransferTimeLeftText.Exists()) return;
        int secondsLeft = (int)Math.Ceiling(Math.Max(transfer.GetTimeLeft(), 0));
        if (secondsLeft == shownSecondsLeft) return;
        shownSecondsLeft = secondsLeft;
        TransferTimeLeftText.Text = TimeTools.FormatTimeCode(secondsLeft, alwaysShowHours: true);
    }

    protected override void OnRemoved() => Follow(Driver, null);
}
