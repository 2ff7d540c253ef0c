using System.Reflection;
using System.Runtime.InteropServices;
using Gallery;
using Halcyra.Sessions;
using Halcyra.World;

// dotnet run --project tests/Gallery -c Release -- [SCENE or MENU] [--pictures FOLDER] [--size 1280x720] [--low] [--only 3]
// Shows one scene after another, or leaves a picture of each, which needs no display. A menu is named by its path: UI/Menus/Start/MainMenu.
// Of a scene with several pictures, only the third.
// --check looks at each scene once, small, and fails if one is empty or has something to complain about.
const float LongStep = 0.1f;
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

App.Start([.. args, "-no-tutorials", "-no-ads"], App.FindResources(), Assembly.Load("Halcyra"), Assembly.Load("Brakka"), typeof(GalleryScene).Assembly);
string wanted = args.Length == 0 || args[0].StartsWith('-') ? "" : args[0];
bool isMenu = wanted.Contains('/');
var known = typeof(GalleryScene).Assembly.GetTypes()
    .Where(type => type is { IsAbstract: false } && type.IsAssignableTo(typeof(GalleryScene)) && type != typeof(OneMenu)).OrderBy(type => type.Name).ToList();
GalleryScene[] scenes = isMenu ? [new OneMenu(wanted)]
    : [.. known.Where(type => wanted == "" || type.Name == wanted).Select(type => (GalleryScene)Activator.CreateInstance(type)!)];
if (isMenu && !Assets.Find<SceneObject>(wanted).Exists()) return Fail($"There is no menu {wanted} in resources");
if (scenes.Length == 0) return Fail($"There is no scene {wanted}. These are: {string.Join(", ", known.Select(type => type.Name))}");

bool isCheck = args.Contains("--check");
var faults = new List<string>();
var size = (Option("--size") ?? (isCheck ? "320x180" : "1280x720")).Split('x').Select(int.Parse).ToArray();
if (isCheck || args.Contains("--low")) Quality.Current = Quality.Low;
try { GameWindow.Open("Gallery", size[0], size[1], isSeen: Option("--pictures") is null && !isCheck); }
catch (InvalidOperationException exception) { return Fail(exception.Message); }

HalcyraCore.KickStart();
foreach (var scene in scenes)
{
    if (isCheck)
    {
        Check(scene);
        continue;
    }
    Enter(scene);
    for (int picture = 0; picture < scene.Pictures; picture++)
        if (Option("--only") is not { } only || only.Split(',').Contains($"{picture + 1}")) Run(scene, picture);
}
GameWindow.Close();
return faults.Count > 0 ? Fail(string.Join('\n', faults)) : 0;

void Enter(GalleryScene scene)
{
    NetplayManager.DisconnectImmediate();
    SceneManager.Instance.StopAllRoutines(); // Or the game that has ended would lead to the main menu.
    var load = Scenes.Load("Transition"); // An empty one, with nothing of the scene before.
    do FrameLoop.Step(0.02);
    while (!load.IsDone);
    scene.Build();
}

void Check(GalleryScene scene)
{
    void Hear(LogEntry entry)
    {
        if (entry.Type != LogMessageType.Log) faults.Add($"{scene.Name}: {entry.Exception?.ToString() ?? entry.Message}");
    }
    Log.Written += Hear;
    try
    {
        Enter(scene);
        scene.Turn(scene.Sample);
        for (float time = 0; time < scene.Seconds; time += LongStep)
        {
            scene.Act(time);
            FrameLoop.Step(LongStep);
        }
    }
    catch (Exception exception) { Log.Exception(exception); }
    var pixels = MemoryMarshal.Cast<byte, int>(GameWindow.ReadPicture());
    if (!pixels.ContainsAnyExcept(pixels[0])) faults.Add($"{scene.Name}: The picture is empty.");
    Log.Written -= Hear;
}

void Run(GalleryScene scene, int picture)
{
    scene.Turn(picture);
    string? folder = Option("--pictures");
    for (float time = 0; time < scene.Seconds; time += 0.02f)
    {
        scene.Act(time);
        Picture.IsWanted = folder is null || time + 0.1f >= scene.Seconds; // Only the last one is kept, and drawing takes the most time by far.
        FrameLoop.Step(0.02);
        if (time + 0.02f < scene.Seconds) GameWindow.Present();
    }
    string name = scene.Pictures > 1 ? $"{scene.Name}{picture + 1}" : scene.Name;
    if (folder is not null) GameWindow.SavePicture(Path.Combine(folder, name + ".png"));
    GameWindow.Present();
    Console.WriteLine($"{name}: {Picture.DrawCalls} drawing calls, {Picture.Triangles} triangles");
}

static int Fail(string message)
{
    Console.Error.WriteLine(message);
    return 1;
}
