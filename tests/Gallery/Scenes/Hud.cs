namespace Gallery.Scenes;

/// <summary>What the player sees of a match.</summary>
sealed class Hud : MenuScene
{
    public override void Build()
    {
        new Chase().Build();
        if (IsUpright)
        {
            Runtime.Drawing.Camera.Main!.Transform.Position = new(-0.75f, 2.9f, -36.5f);
            Runtime.Drawing.Camera.Main.FieldOfView = 79;
        }
        Show("UI/Hud");
    }
}
