using Halcyra.Core;
using Halcyra.World;
using ProvingGround;

// dotnet run --project tests/ProvingGround -c Release -- [--car light|heavy|NAME] [--start PLACE] [--drive SCRIPT] [--headless] [--telemetry FILE]
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

bool isHeadless = args.Contains("--headless");
App.Start(isHeadless ? ["-batchmode"] : [], App.FindResources(), typeof(HalcyraCore).Assembly, typeof(Track).Assembly);

string name = Option("--car") switch { null or "light" => "Crumb", "heavy" => "Auntie", var other => other };
if (Assets.Find<SceneObject>("Cars/" + name).OrNull() is not { } template) return Fail($"There is no car \"{name}\" in resources/Assets/Cars");
if (!Track.Starts.TryGetValue(Option("--start") ?? "straight", out var start)) return Fail($"Drives start at {string.Join(", ", Track.Starts.Keys)}");
var script = Option("--drive") is { } file ? DriveScript.Read(file) : null;
if (isHeadless && script is null) return Fail("--headless needs a script to --drive");

Track.Build();
var car = SceneObject.Instantiate(template, start.Position, Maths.Rotation(start.Angles)).Get<Car>()!;
var driver = car.Object.Add<Driver>();
using var telemetry = Option("--telemetry") is { } path ? new Telemetry(path) : null;
driver.Controls = () => script!.At((float)Clock.Time - Clock.PhysicsStep);
while (Clock.Time < script!.Length - 0.001)
{
    FrameLoop.Step(Clock.PhysicsStep);
    telemetry?.Write(car);
}
return 0;

static int Fail(string message)
{
    Console.Error.WriteLine(message);
    return 1;
}
