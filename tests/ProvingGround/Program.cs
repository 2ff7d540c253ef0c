using System.Globalization;
using Brakka.Garage;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;
using ProvingGround;
using Runtime.Drawing;

// dotnet run --project tests/ProvingGround -c Release -- [--car light|heavy|NAME] [--start PLACE]
//   --stats 0.5        tunes each of its stats that far, from 0 to 1; without it the car is as it is sold
// In its window one drives by hand. With --drive SCRIPT a script does, and these work too:
//   --telemetry FILE   writes a line for each physics step
//   --pictures FOLDER  leaves a picture of every half second, which needs no display
//   --speed KMH        drives no faster
//   --from DEGREES     looks at the car from that side, 0 is from ahead. A crash ends the drive: the car backs off, and
//                      there are more pictures
//   --headless         has no picture and no sound, and takes as little time as it can
//
// dotnet run --project tests/ProvingGround -c Release -- --arena ParkingLot1-Day [--mode FlagHunt]
// Eight bots play a round without picture and sound, and a table says how it went. The same seed gives the same table.
//   --driver beginner  takes one of the cars, or the one that --car names; the other one is good
//   --seed 1           begins another round
//   --rounds 10        plays so many, each with the next seed
//                      (what came before leaves its mark: to see one of them again, play them all)
//   --details          shows the table of each
//   --pictures FOLDER  leaves a picture of what one of the players sees, every 5 seconds, or as often as --every says
//   --sound FILE.wav   records what he hears, and beside it what happened when
//
// dotnet run --project tests/ProvingGround -c Release -- --matches 10 [--seed 1]
// The first matches of a new player, and what each of them brings him.
//
// dotnet run --project tests/ProvingGround -c Release -- --evening 20
// So many practice matches in a row, by Enter alone, and what the program holds after each: nothing may pile up.
//
// dotnet run --project tests/ProvingGround -c Release -- --bowl 100 --aside 0.5 --off 2 [--seed 1]
// So many throws of a driver who comes down the lane that far from its middle and lets go that many degrees too early or too late:
// pins, strikes, and the seconds of a turn. --details shows each throw, --angle 9 wants another angle, --pictures FOLDER leaves
// a picture every 0.2 seconds.
//
// dotnet run --project tests/ProvingGround -c Release -- --league 3 --driver good --rounds 20 [--seed 1]
// Matches of the third league, and how many of them were won. --first-team leaves the driver with those whom he began with.
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

bool isMatch = Option("--arena") is not null || Option("--matches") is not null || Option("--evening") is not null || Option("--bowl") is not null || Option("--league") is not null;
if (isMatch) Environment.SetEnvironmentVariable("BRAKKA_DATA", Directory.CreateTempSubdirectory("brakka-match").FullName);

float? stats = Option("--stats") is { } level ? float.Parse(level, CultureInfo.InvariantCulture) : null;
bool isHeadless = isMatch && Option("--pictures") is null && Option("--sound") is null || args.Contains("--headless");
App.Start(isHeadless ? ["-batchmode", "-no-tutorials", "-no-ads"] : [.. args, "-no-tutorials", "-no-ads"], App.FindResources(), typeof(HalcyraCore).Assembly, typeof(CarTuner).Assembly, typeof(Track).Assembly);
if (isMatch) Log.Output = entry => { if (entry.Type is LogMessageType.Error or LogMessageType.Exception) Console.Error.WriteLine($"{entry.Message} {entry.Exception}"); };
HalcyraCore.KickStart();
if (Option("--matches") is { } matchCount)
{
    FirstMatches.Play(int.Parse(matchCount, CultureInfo.InvariantCulture), int.Parse(Option("--seed") ?? "1", CultureInfo.InvariantCulture));
    return 0;
}
if (Option("--league") is { } league)
{
    LeagueNight.Play(int.Parse(league, CultureInfo.InvariantCulture), Option("--driver") == "good", args.Contains("--first-team"), (int)Number("--rounds", 20), (int)Number("--seed", 1));
    return 0;
}
if (Option("--evening") is { } evening)
{
    Evening.Play(int.Parse(evening, CultureInfo.InvariantCulture));
    return 0;
}
if (Option("--bowl") is { } throws)
{
    new BowlingNight(Number("--angle", 13), Number("--aside", 0), Number("--off", 0)) { Folder = Option("--pictures"), HasDetails = args.Contains("--details") }
        .Play(int.Parse(throws, CultureInfo.InvariantCulture), (int)Number("--seed", 1));
    return 0;
}
if (isMatch) return PlayMatches(Option("--arena")!);

string name = Option("--car") switch { null or "light" => "Crumb", "heavy" => "Auntie", var other => other };
if (Assets.Find<Car>("Cars/" + name).OrNull() is not { } template) return Fail($"There is no car \"{name}\" in resources/Assets/Cars");
if (stats is { } all && template.Object.Get<CarTuner>().OrNull() is { } tuner)
    (tuner.Acceleration, tuner.Handling, tuner.Health, tuner.Nitro, tuner.TopSpeed, tuner.Weight) = (all, all, all, all, all, all);
if (!Track.Starts.TryGetValue(Option("--start") ?? "straight", out var start)) return Fail($"Drives start at {string.Join(", ", Track.Starts.Keys)}");
if (isHeadless && Option("--drive") is null) return Fail("--headless needs a script to --drive");

Track.Build();
var camera = SceneObject.Create("Camera").Add<Camera>();
camera.Object.Tag = "MainCamera";
try
{
    if (Option("--drive") is { } file) Play(DriveScript.Read(file));
    else DriveByHand();
    return 0;
}
catch (Exception exception) when (exception is IOException or FormatException or InvalidOperationException)
{
    return Fail(exception.Message);
}

int PlayMatches(string arena)
{
    if (SceneManager.Instance.GetSceneInfo(arena).OrNull() is not { } scene) return Fail($"There is no arena {arena}");
    var mode = Option("--mode") is { } id ? GameTypeManager.GetGameMode(id) : scene.SupportedGameModes.FirstOrDefault();
    if (!mode.Exists()) return Fail($"There is no mode {Option("--mode")}");
    int seed = int.Parse(Option("--seed") ?? "1", CultureInfo.InvariantCulture), rounds = int.Parse(Option("--rounds") ?? "1", CultureInfo.InvariantCulture);
    if (Option("--pictures") is { } folder)
    {
        WatchedMatch.Film(arena, mode, seed, folder, Number("--every", 5), Number("--seconds", 60));
        return 0;
    }
    if (Option("--sound") is { } file)
    {
        WatchedMatch.Record(arena, mode, seed, file, Number("--seconds", 150));
        return 0;
    }
    string? driver = Option("--driver");
    if (driver is not (null or "beginner" or "good")) return Fail("The driver is a beginner or good");
    var car = Option("--car") is { } model ? Assets.Find<BrakkaCar>("Cars/" + model) : null;
    var matches = new List<MatchRecord>();
    for (int round = 0; round < rounds; round++)
    {
        matches.Add(ArenaMatch.Play(arena, mode, seed + round, driver, car));
        if (rounds == 1 || args.Contains("--details")) MatchTable.Print($"{mode.Id} in {arena}, seed {seed + round}", matches[^1]);
    }
    MatchTable.PrintSummary(matches);
    return 0;
}

void DriveByHand()
{
    var drive = SceneObject.Create("Drive").Add<TestDrive>();
    drive.Transform.SetPose(start.Position, Maths.Rotation(start.Angles));
    (drive.Start, drive.Camera) = (drive.Transform, camera);
    drive.Cars = [template, .. new[] { "Crumb", "Auntie" }.Select(other => Assets.Find<Car>("Cars/" + other)!).Where(car => car != template)];
    GameWindow.Run("Proving ground");
}

void Play(DriveScript script)
{
    string? pictures = Option("--pictures");
    bool isSeen = !isHeadless && pictures is null;
    if (!isHeadless) GameWindow.Open("Proving ground", isSeen: isSeen);
    double began = Clock.RealTime;
    var car = SceneObject.Instantiate(template, start.Position, Maths.Rotation(start.Angles));
    float limit = Option("--speed") is { } speed ? float.Parse(speed, CultureInfo.InvariantCulture) : float.PositiveInfinity;
    var onlooker = Option("--from") is null ? null : camera.Object.Add<Onlooker>();
    double SinceCrash() => onlooker.OrNull()?.SinceCrash ?? double.NegativeInfinity;
    car.Object.Add<ScriptedDriver>().Controls = () => SinceCrash() > 0.4 ? new() { Throttle = SinceCrash() < 1.5 ? -1 : 0 } : Limited(script.At((float)Clock.Time - Clock.PhysicsStep), car.SignedSpeedKmh, limit);
    if (onlooker.Exists()) onlooker.Watch(car, float.Parse(Option("--from")!, CultureInfo.InvariantCulture));
    else DriverView.Show(car, camera);
    using var telemetry = Option("--telemetry") is { } path ? new Telemetry(path) : null;
    while (Clock.Time < script.Length - 0.001 && SinceCrash() < 3.5)
    {
        bool isPictured = pictures is not null && (Clock.Frame + 1) % (SinceCrash() is > 0 and < 1 ? 5 : 25) == 0;
        camera.IsEnabled = pictures is null || isPictured; // Drawing takes the most time by far.
        FrameLoop.Step(Clock.PhysicsStep);
        telemetry?.Write(car);
        if (isPictured) GameWindow.SavePicture(Path.Combine(pictures!, Clock.Time.ToString("00.0", CultureInfo.InvariantCulture) + ".png"));
        if (!isSeen) continue;
        GameWindow.Present();
        Thread.Sleep(TimeSpan.FromSeconds(Math.Max(Clock.Time - Clock.RealTime + began, 0)));
    }
    GameWindow.Close();
}

static Controls Limited(Controls wanted, float speed, float limit) => speed > limit ? wanted with { Throttle = 0 } : wanted;

float Number(string option, float otherwise) => Option(option) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

static int Fail(string message)
{
    Console.Error.WriteLine(message);
    return 1;
}
