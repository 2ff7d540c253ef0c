namespace Gallery.Scenes;

/// <summary>A driver on his way from one list to the other.</summary>
sealed class DraggedDriver : MenuScene
{
    readonly Hand hand = new();

    public override float Seconds => 0.5f;

    public override void Act(float time) => hand.Step();

    public override void Build()
    {
        new Chase().Build();
        var menu = Show("UI/Menus/CrewMenu").Get<CrewMenu>()!;
        hand.Hold(menu.Team.Slots[0].Object, menu.Bench.Slots[2].Object);
    }
}
