using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>The drawer of the main menu, with a daily that is half done and opened; and the panels of dailies and freshness after a match.</summary>
sealed class Dailies : MenuScene
{
    public override float Seconds => 1.5f;

    public override void Build()
    {
        var half = RetentionManager.Instance.GetDaily("GRAND_TOUR")!;
        RetentionManager.Instance.SetActiveDailies([RetentionManager.Instance.GetDaily("NO_HARD_FEELINGS")!, half]);
        half.Count(half.Challenges[0]);
        Show("UI/DailyDrawer").Get<DailyDrawer>()!.SetExpanded(true);
        Show("UI/FreshnessBar").Get<Rect>()!.AnchoredPosition = new(0, 480);
        var panel = Show("UI/CompletedDailiesPanel").Get<CompletedDailiesPanel>()!;
        panel.Get<Rect>()!.AnchoredPosition = new(0, -440);
        var match = new PlayerProgression();
        match.AddCompletedDaily(half);
        panel.Show(match);
    }

    public override void Act(float time)
    {
        if (time is > 0.5f and < 0.52f) Runtime.Scenes.Active.Roots.Select(root => root.GetInChildren<ExpandableBox>()).First(box => box.Exists())!.ToggleButton.Press();
    }
}
