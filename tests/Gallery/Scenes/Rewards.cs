namespace Gallery.Scenes;

/// <summary>What a match has brought, as the cards come, with a new level, and at the end.</summary>
sealed class Rewards : MenuScene
{
    public override int Pictures => 9;
    public override float Seconds => 2.2f;

    public override void Build() => Show("UI/Menus/Summary/MatchSummaryMenu");
}
