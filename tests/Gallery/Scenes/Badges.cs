namespace Gallery.Scenes;

/// <summary>The badge of each tier of ranks, and one that is only a number.</summary>
sealed class Badges : MenuScene
{
    public override void Build()
    {
        new Chase().Build();
        Show("UI/Badges");
    }
}
