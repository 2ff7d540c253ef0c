/*
 * Shows the reward of a daily streak and holds the player until it is claimed. ShowIfEarned takes
 * the waiting reward from RetentionManager, opens the menu and passes the reward to SetReward,
 * which fills the texts and the row of days. OnCreate closes the ways out, and Claim opens them
 * again and grants the reward through Extend. Each DayBox reads Today from its DayList to tell
 * whether its day is reached.
 */
using Brakka.Progression;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The reward for coming back today. The way out opens when it is claimed.</summary>
public sealed class ConsecutivePlayRewardMenu : Menu
{
    public Image IconImage = null!;
    public Label SoftText = null!, HardText = null!, ClaimedText = null!;
    public DayList Days = null!;
    public HcButton ClaimButton = null!, ContinueButton = null!;

    ConsecutivePlayReward? reward;

    /// <summary>None without a reward that waits. It is offered once.</summary>
    public static Menu? ShowIfEarned()
    {
        // The reward is looked up before the menu is opened, and cleared only once there is a
        // menu. If the menu can't be opened, the reward therefore still waits.
        if (RetentionManager.ConsecutivePlayReward.OrNull() is not { } earned || MenuManager.ActivateMenu<ConsecutivePlayRewardMenu>().OrNull() is not { } menu) return null;
        RetentionManager.ClearConsecutivePlayReward();
        menu.SetReward(earned);
        return menu;
    }

    public void SetReward(ConsecutivePlayReward newReward)
    {
        reward = newReward;
        Title = $"Day {reward.Day}/{RetentionManager.Instance.MaxConsecutivePlayStreak} reward!";
        IconImage.Sprite = reward.Icon;
        SoftText.Text = $"{reward.GetReward(CurrencyType.Soft):N0}";
        HardText.Text = $"{reward.GetReward(CurrencyType.Hard):N0}";
        // Today has to be set before the items, because the boxes compare their day with it when
        // they update.
        Days.Today = reward.Day;
        Days.SetItems(RetentionManager.Instance.ConsecutivePlayRewards.OfType<ConsecutivePlayReward>());
    }

    public override void ShowSample() => SetReward(RetentionManager.Instance.ConsecutivePlayRewards[2]!);

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = ClaimedText.Object.IsActive = ContinueButton.Object.IsActive = false;
        ClaimButton.OnClick.Add(_ => Claim());
        ContinueButton.OnClick.Add(_ => Close());
    }

    void Claim()
    {
        // SupportsBackButton doubles as the mark that the reward is claimed: OnCreate sets it to
        // false and the first claim to true, so a second click ends here and can't extend the
        // reward again.
        if (SupportsBackButton) return;
        SupportsBackButton = ClaimedText.Object.IsActive = ContinueButton.Object.IsActive = true;
        ClaimButton.Object.IsActive = false;
        UiEffects.Pulsate(ClaimedText, 0.3f, 1, new(1.5f));
        reward.OrNull()?.Extend();
    }
}

/// <summary>All days of a streak.</summary>
public sealed class DayList : ObjectDisplay<ConsecutivePlayReward, DayBox, DayList>
{
    /// <summary>This one and those before it are reached.</summary>
    public int Today { get; set; }
}

public sealed class DayBox : ObjectDisplayPanel<ConsecutivePlayReward, DayBox, DayList>
{
    public Image IconImage = null!;
    public Label DayText = null!;
    public SceneObject Checked = null!, Current = null!;

    protected override void UpdateUi()
    {
        if (!Item.Exists()) return;
        // With Today at 3, days 1 to 3 are checked, day 3 is also the current one, and day 4 is
        // drawn at half strength.
        bool isReached = Display!.Today >= Item.Day;
        (IconImage.Sprite, DayText.Text) = (Item.Icon, $"Day {Item.Day}");
        (Checked.IsActive, Current.IsActive) = (isReached, Display.Today == Item.Day);
        Object.GetOrAdd<CanvasGroup>().Alpha = isReached ? 1 : 0.5f;
    }
}
