using Brakka.Progression;
using Brakka.Rules;
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Cards of a match as they come, and the panels of dailies and freshness.</summary>
sealed class Rewards : MenuScene
{
    RewardDisplay display = null!;

    public override int Pictures => 3;
    public override float Seconds => 2.6f;

    public override void Build()
    {
        display = Show("UI/RewardDisplay").Get<RewardDisplay>()!;
        Show("UI/FreshnessBar").Get<Rect>()!.AnchoredPosition = new(0, 400);
        var panel = Show("UI/CompletedDailiesPanel").Get<CompletedDailiesPanel>()!;
        panel.Get<Rect>()!.AnchoredPosition = new(0, -400);
        var match = new PlayerProgression();
        match.AddCompletedDaily(RetentionManager.Instance.GetDaily("GRAND_TOUR")!);
        panel.Show(match);
        foreach (var prototype in RewardManager.Instance.Rewards)
        {
            var reward = prototype.Copy();
            reward.ConfigureTestData();
            display.AddItem(reward);
        }
        display.StartCycleAnimation();
    }

    public override void Turn(int picture)
    {
        if (picture == 2) display.StartCenterPanelsAnimation();
    }
}
