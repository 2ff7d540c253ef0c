using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>A question over whatever goes on.</summary>
sealed class Message : MenuScene
{
    public override float Seconds => 0.5f;

    public override void Build()
    {
        new Chase().Build();
        MessageBox.Show("Confirmation", "Are you sure you want to quit?", MessageBox.MessageBoxOptions.YesNo);
    }
}
