using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>A question over whatever goes on, and one that is too long for the screen.</summary>
sealed class Message : MenuScene
{
    public override float Seconds => 0.5f;
    public override int Pictures => 2;

    public override void Build() => new Chase().Build();

    public override void Turn(int picture)
    {
        const string sentence = "Whoever hits a wall at full speed has only himself to blame. ";
        string text = picture == 0 ? "Are you sure you want to quit?" : string.Concat(Enumerable.Repeat(sentence, 40));
        MessageBox.Show("Confirmation", text, MessageBox.MessageBoxOptions.YesNo);
    }
}
