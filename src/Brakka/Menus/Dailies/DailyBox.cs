/*
 * Draws a list of dailies, each box with its rewards and a nested list of its challenges. DailyBox
 * hands its daily to the DailyChallengeList before the challenges, and every ChallengeBox goes
 * back through its Display to that daily to learn whether it is done. The state of completion
 * therefore stays in the daily and isn't copied into the boxes.
 */
using Brakka.Progression;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

public sealed class DailyList : ObjectDisplay<Daily, DailyBox, DailyList>;

/// <summary>One daily: its challenges, and what it pays.</summary>
public sealed class DailyBox : ObjectDisplayPanel<Daily, DailyBox, DailyList>
{
    /// <summary>Only a hard one has it.</summary>
    public SceneObject SpecialHeader = null!;

    public DailyChallengeList Challenges = null!;
    public Label XpRewardText = null!, SoftRewardText = null!, HardRewardText = null!;

    protected override void UpdateUi()
    {
        if (!Item.Exists()) return;
        SpecialHeader.IsActive = Item.Difficulty == DailyDifficulty.High;
        // Set before the items, because the boxes made from them ask this daily whether they are
        // done.
        Challenges.Daily = Item;
        Challenges.SetItems(Item.Challenges);
        XpRewardText.Text = $"{Item.XpReward} XP";
        SoftRewardText.Text = $"{Item.GetCurrencyReward(CurrencyType.Soft)}";
        HardRewardText.Text = $"{Item.GetCurrencyReward(CurrencyType.Hard)}";
    }
}

public sealed class DailyChallengeList : ObjectDisplay<Challenge, ChallengeBox, DailyChallengeList>
{
    public Daily? Daily { get; set; }
}

/// <summary>A challenge of a daily. It says what to do when it is opened.</summary>
public sealed class ChallengeBox : ObjectDisplayPanel<Challenge, ChallengeBox, DailyChallengeList>
{
    public Image RibbonImage = null!;
    public Label TitleText = null!, DescriptionText = null!;
    public SceneObject Done = null!;

    protected override void UpdateUi()
    {
        if (!Item.Exists()) return;
        (RibbonImage.Sprite, TitleText.Text, DescriptionText.Text) = (Item.RibbonSprite, Item.Name, Item.Description);
        // Without a list or a daily the left side is null, which isn't true, so the mark is
        // hidden.
        Done.IsActive = Display.OrNull()?.Daily.OrNull()?.HasCompletedChallenge(Item) == true;
    }
}
