namespace Gallery.Scenes;

/// <summary>A question over the main menu.</summary>
sealed class Message : MenuScene
{
    public override void Build()
    {
        new MainMenu().Build();
        var box = Show("UI/MessageBox");
        Write(box, ("Title/Words", "Confirmation"), ("Question", "Are you sure you want to quit?"));
    }
}
