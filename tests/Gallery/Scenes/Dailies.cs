using Brakka.Progression;

namespace Gallery.Scenes;

/// <summary>The drawer of the main menu, with a daily that is half done and opened.</summary>
sealed class Dailies : MenuScene
{
    public override float Seconds => 1.5f;

    public override void Build()
    {
        var half = RetentionManager.Instance.GetDaily("GRAND_TOUR")!;
        RetentionManager.Instance.SetActiveDailies([RetentionManager.Instance.GetDaily("NO_HARD_FEELINGS")!, half]);
        half.Count(half.Challenges[0]);
        Show("UI/DailyDrawer").Get<DailyDrawer>()!.SetExpanded(true);
    }

    public override void Act(float time)
    {
        if (time is > 0.5f and < 0.52f) Runtime.Scenes.Active.Roots.Select(root => root.GetInChildren<ExpandableBox>()).First(box => box.Exists())!.ToggleButton.Press();
    }
}
