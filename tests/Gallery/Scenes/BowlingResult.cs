namespace Gallery.Scenes;

/// <summary>A strike with a streak, row by row, and the offer to double it.</summary>
sealed class BowlingResult : MenuScene
{
    public override int Pictures => 6;
    public override float Seconds => 0.4f;

    public override void Build() => Show("UI/Menus/Summary/BowlingArcadeScoreboardMenu");
}
