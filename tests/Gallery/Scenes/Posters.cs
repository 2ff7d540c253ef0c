using Brakka.Commerce;
using Brakka.Menus;
using Runtime.Devices;

namespace Gallery.Scenes;

/// <summary>
/// The posters as they hang on boards: "-- Posters --size 480x192" writes them to resources. In another size they are only to
/// be looked at.
/// </summary>
sealed class Posters : MenuScene
{
    readonly List<Poster> posters = ResourcesManager.LoadAll<Poster>("Ads/Posters");
    PosterDisplay display = null!;

    static bool Writes => Environment.GetCommandLineArgs() is var words && words.Contains("Posters") && words.Contains("480x192") && !words.Contains("--pictures");

    public override int Pictures => posters.Count;

    public override void Build()
    {
        Camera(default, System.Numerics.Vector3.UnitZ);
        display = Show("UI/BoardPoster").Get<PosterDisplay>()!;
    }

    public override void Turn(int picture) => display.Poster = posters[picture];

    public override void Act(float time)
    {
        if (Writes && time > 0.05f) GameWindow.SavePicture(Path.Combine(App.FindResources(), $"Assets/Ads/Boards/{display.Poster!.Name}.png"), Screen.Width);
    }
}
