/*
 * Fills whatever labels and images are set with a reward's name, pictures and amount, and does so
 * for a menu and a message box too. Both hand the reward to their AdRewardDisplay, and the box
 * also builds its title from it. Nothing here gives the reward to the player; it is only shown.
 */
using System.Globalization;
using Halcyra.Commerce;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows what an ad brings.</summary>
public sealed class AdRewardDisplay : Component
{
    public Label? NameText, AmountText;
    public Image? PhotoImage, IconImage;
    public string AmountTextFormat = "{0:N0}";

    /// <summary>Up to this amount the number isn't worth showing.</summary>
    public int MinimumSupportedAmount = 2;

    public AdReward? Reward { get; private set; }

    public void SetReward(AdReward? reward)
    {
        Reward = reward;
        // Without a reward the widgets keep what they showed before, though Reward is already
        // empty.
        if (!reward.Exists()) return;
        var item = reward.GetItemMetadata();
        if (NameText.Exists() && reward.DisplayName != "") NameText.Text = reward.DisplayName;
        if (PhotoImage.Exists()) PhotoImage.Sprite = item.Photo;
        if (IconImage.Exists()) IconImage.Sprite = item.Icon;
        if (!AmountText.Exists()) return;
        // With the minimum at 2, an amount of 2 hides the label and 3 shows it. The text is
        // written in both cases.
        AmountText.Object.IsActive = reward.Amount > MinimumSupportedAmount;
        AmountText.Text = string.Format(CultureInfo.InvariantCulture, AmountTextFormat, reward.Amount);
    }
}

/// <summary>Shows a reward that was received.</summary>
[NameInFiles("EngineAdRewardMenu")]
public class AdRewardMenu : Menu
{
    public AdRewardDisplay AdRewardDisplay = null!;

    public virtual void SetReward(AdReward reward) => AdRewardDisplay.SetReward(reward);
}

/// <summary>The same in a message box.</summary>
public sealed class AdRewardMessageBoxPanel : MessageBoxPanel
{
    public AdRewardDisplay AdRewardDisplay = null!;
    public HcButton ConfirmButton = null!;
    public string TitleTextFormat = "You've received {0}!";

    public void SetReward(AdReward reward)
    {
        AdRewardDisplay.SetReward(reward);
        // The title belongs to the box around this panel, so it can be set only once there is one.
        if (MessageBox.Exists()) MessageBox.Title = string.Format(CultureInfo.InvariantCulture, TitleTextFormat, reward.GetItemMetadata().NamePlural);
    }

    protected override void OnCreate() => ConfirmButton.OnClick.Add(_ => Close());
    protected override void OnMessageBoxSet() => MessageBox!.SetOptions(MessageBox.MessageBoxOptions.None);
}
