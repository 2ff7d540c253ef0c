/*
 * Gives a reward first and then, only if that worked, shows it to the player. ExtendReward fixes
 * this order, and the subclasses decide just how the reward is shown: in a menu or in a message
 * box.
 */
using Halcyra.Commerce;

namespace Halcyra.Menus;

/// <summary>Gives rewards to the player, and shows him what he got.</summary>
public abstract class AdRewardReceiveHandler : Component
{
    public virtual void ExtendReward(AdReward reward)
    {
        bool isGiven = false;
        // An exception leaves isGiven false, so it is logged and then ends like a refusal, in
        // OnExtendFailed and with nothing shown.
        try { isGiven = reward.Extend(); }
        catch (Exception exception) { HcDebug.LogException(exception, this); }
        if (isGiven) OnExtendSucceeded(reward);
        else OnExtendFailed(reward);
    }

    protected abstract void ShowReceiveUi(AdReward reward);
    protected virtual void OnExtendSucceeded(AdReward reward) => ShowReceiveUi(reward);
    protected virtual void OnExtendFailed(AdReward reward) { }
}

public sealed class AdRewardMenuHandler : AdRewardReceiveHandler
{
    public AdRewardMenu? RewardReceiveMenuTemplate;

    protected override void ShowReceiveUi(AdReward reward)
    {
        // The reward is given by now, so a missing menu costs the player only the display.
        if (MenuManager.ActivateMenu(RewardReceiveMenuTemplate).OrNull() is { } menu) menu.SetReward(reward);
        else HcDebug.LogWarning(AdManager.Lc, $"Extended ad reward \"{reward.Name}\" but could not show a reward receive menu because no such menu is specified.", this);
    }
}

public sealed class AdRewardMessageBoxHandler : AdRewardReceiveHandler
{
    public AdRewardMessageBoxPanel MessageBoxPanelTemplate = null!;

    protected override void ShowReceiveUi(AdReward reward) => MessageBox.Show(MessageBoxPanelTemplate).OrNull()?.SetReward(reward);
}
