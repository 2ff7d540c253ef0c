using System.Numerics;

namespace Gallery.Scenes;

/// <summary>What the player sees of a match.</summary>
sealed class Hud : MenuScene
{
    public override void Build()
    {
        new Chase().Build();
        if (IsUpright)
        {
            Runtime.Drawing.Camera.Main!.Transform.Position = new(-0.6f, 3.1f, -48);
            Runtime.Drawing.Camera.Main.FieldOfView = 74;
        }
        Show("UI/Hud");
        AddName("Mika", new(-4.4f, 2.3f, -27));
        AddName("Dora Dent", new(6.2f, 2.1f, -24));
    }

    /// <summary>Above a car, as a part of the arena.</summary>
    static void AddName(string player, Vector3 place)
    {
        var tag = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/NameTag")!);
        tag.Transform.Position = place;
        Write(tag, ("Player", player));
    }
}
