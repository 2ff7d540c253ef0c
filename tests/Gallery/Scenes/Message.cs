using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>A question over the main menu.</summary>
sealed class Message : MenuScene
{
    public override float Seconds => 0.5f;

    public override void Build()
    {
        new MainMenu().Build();
        MessageBox.Show("Confirmation", "Are you sure you want to quit?", MessageBox.MessageBoxOptions.YesNo);
    }
}
