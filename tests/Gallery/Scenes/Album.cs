using System.Numerics;
using Runtime.Devices;

namespace Gallery.Scenes;

/// <summary>
/// The pictures that menus show of arenas, their maps, cars and modes, taken from the real thing: "-- Album --size 960x540" writes them to
/// resources. Taken in another size, for another folder, or with all other scenes, nothing is written.
/// </summary>
sealed class Album : GalleryScene
{
    const float Exposure = 0.3f;

    /// <summary>A map shows so many metres; the eye of a view stands where one sees what the arena is.</summary>
    static readonly (string Level, float Metres, Vector3 Eye, Vector3 At)[] arenas =
    [
        ("ParkingLot1-Day", 150, new(-34, 13, -52), new(4, 2, 0)), ("ScrapYard1-Day", 170, new(-44, 15, -54), new(6, 3, 4)), ("Quarry1-Day", 160, new(-30, 17, -48), new(4, 3, 6)),
        ("Sumo1-Day", 100, new(-34, 17, -46), new(0, -3, 0)), ("Race1-Day", 340, new(-99, 14, -101), new(-30, 0, -78)),
        ("Bowling1-Day", 180, new(-4.4f, 5.2f, -8), new(1.4f, 1.5f, 40)),
    ];

    static readonly string[] cars = ["Crumb", "Skitter", "Strut", "GravyBoat", "Plank", "Hobnail", "Breadbin", "Auntie"];

    readonly string folder = Path.Combine(App.FindResources(), "Assets/UI/Album");
    readonly bool writes = Environment.GetCommandLineArgs() is var words && words.Contains("Album") && words.Contains("960x540") && !words.Contains("--pictures");
    int shown = -1;

    /// <summary>The last one: where players meet.</summary>
    static int Yard => FirstMode + Modes.All.Length;

    static int Count => Yard + 1;

    public override float Seconds => writes ? Count * Exposure + 0.1f : 0.1f;

    public override void Build() => Directory.CreateDirectory(folder);

    public override void Act(float time)
    {
        int next = (int)(time / Exposure);
        if (next == shown) return;
        if (shown >= 0 && writes) GameWindow.SavePicture(Path.Combine(folder, NameOf(shown) + ".png"), IsWide(shown) ? Screen.Width : Screen.Height);
        shown = next;
        foreach (var root in Runtime.Scenes.Active.Roots.ToList()) root.Destroy();
        if (shown < arenas.Length * 2) ShowArena(arenas[shown / 2], isMap: shown % 2 == 1);
        else if (shown < FirstMode) ShowCar(cars[shown - arenas.Length * 2]);
        else if (shown < Yard) Modes.All[shown - FirstMode].Show();
        else if (shown == Yard) ShowCar("Plank");
    }

    static int FirstMode => arenas.Length * 2 + cars.Length;

    /// <summary>Maps and cars are square.</summary>
    static bool IsWide(int number) => number >= FirstMode || number < arenas.Length * 2 && number % 2 == 0;

    static string NameOf(int number) => number == Yard ? "Yard" : number >= FirstMode ? Modes.All[number - FirstMode].Mode
        : number >= arenas.Length * 2 ? cars[number - arenas.Length * 2] : arenas[number / 2].Level + (number % 2 == 1 ? "-Map" : "");

    static void ShowArena((string Level, float Metres, Vector3 Eye, Vector3 At) arena, bool isMap)
    {
        var view = Arena(arena.Level, arena.Eye, arena.At, 58);
        if (!isMap) return;
        view.Object.IsActive = false;
        const float height = 900; // from so far away nothing leans
        foreach (var sky in Runtime.Scenes.Active.Roots.Select(root => root.GetInChildren<Sky>()).Where(sky => sky.Exists())) sky!.Object.Destroy();
        SceneObject.Create("Air").Add<Sky>().Haze = 0;
        var camera = Camera(new(0, height, 0), default, 2 * MathF.Atan(arena.Metres / 2 / height) * 180 / MathF.PI);
        camera.Transform.Angles = new(90, 0, 0);
        camera.Object.Tag = ""; // As the main one it would get the range of the game.
        (camera.Near, camera.Far) = (height / 2, height * 1.2f);
        camera.Layers = LayerMask.Parse("-Props");
    }

    static void ShowCar(string car)
    {
        Model("Stages/Yard", default).Add<Runtime.Physics.ModelCollider>().Model = Assets.Find<Model>("Models/Stages/Yard");
        SceneObject.Instantiate(Assets.Find<SceneObject>("Cars/" + car)!).Transform.SetPose(new(0, 0.05f, 0), Maths.Rotation(0, 215, 0));
        Camera(new(0, 2.2f, -8), new(0, 0.95f, 0), 40);
    }
}
