namespace Gallery.Scenes;

/// <summary>Texts in three alphabets, and what texts can do.</summary>
sealed class Lettering : MenuScene
{
    public override void Build()
    {
        new Chase().Build();
        Show("UI/Lettering");
    }
}
