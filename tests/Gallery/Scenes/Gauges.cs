/*
 * Lays the gauges over the chase scene and gives each a value, while a hand, moved on by Act,
 * holds the analog stick.
 */
using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>What shows a value or takes one while driving.</summary>
sealed class Gauges : MenuScene
{
    readonly Hand hand = new();

    public override float Seconds => 0.7f;

    public override void Act(float time) => hand.Step();

    public override void Build()
    {
        new Chase().Build();
        var shown = Show("UI/Gauges");
        shown.Find("Health")!.Get<Bar>()!.SetTargetProgress(0.72f);
        var experience = shown.Find("Experience")!.Get<ComparisonBar>()!;
        experience.SetTargetValue(45);
        experience.SetTargetDifferenceValue(30);
        var score = shown.Find("Score")!.Get<BufferedNumberText>()!;
        // The text starts at 1250 and then gets 1500 as its goal, which leaves 250 to count up.
        score.SetNumberDirect(1250);
        score.SetNumber(1500);
        shown.Find("Pages")!.Get<Carousel>()!.SetCapacity(5, 2);
        hand.Hold(shown.Find("AnalogStick")!, shown.Find("AnalogStick")!);
    }
}
