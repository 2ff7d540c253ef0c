using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Tests;

/// <summary>Gives every test a runtime as new, with the real resources. Its state is static, so tests of one process run one by one.</summary>
public abstract class RuntimeTest
{
    static readonly string[] ours = ["Runtime", "Halcyra", "Matchmaker", "Brakka", "SessionPeer"];
    static readonly DirectoryInfo scratch = Directory.CreateTempSubdirectory("brakka-test");
    static readonly StaticState atStart;

    /// <summary>The game's data needs the game's classes. Tests of the layers below do without them, and shall hear no complaint.</summary>
    static readonly string gameData = Path.Combine(App.FindResources(), "Assets");
    static bool HasGame => File.Exists(Path.Combine(AppContext.BaseDirectory, "Brakka.dll"));

    /// <summary>Everything worse than a plain message that was logged in this test.</summary>
    protected readonly List<string> Complaints = [];

    /// <summary>Written out, so that it runs first: until then the data folder is the player's own.</summary>
    static RuntimeTest() => atStart = Begin();

    protected RuntimeTest()
    {
        Files.FinishWriting();
        foreach (string file in Directory.EnumerateFiles(App.DataFolder, "*", SearchOption.AllDirectories)) File.Delete(file);
        BeginAnotherRun();
    }

    /// <summary>Forgets everything but what lies in the data folder.</summary>
    protected void BeginAnotherRun()
    {
        atStart.Restore();
        Chance.Seed(1);
        Log.Written += entry =>
        {
            if (entry.Type != LogMessageType.Log && (HasGame || !entry.Message.StartsWith(gameData, StringComparison.Ordinal))) Complaints.Add(entry.Exception?.ToString() ?? entry.Message);
        };
    }

    /// <summary>The others meet no ads, whose networks answer whenever they like.</summary>
    protected static void PlayWithAds() => typeof(App).GetProperty(nameof(App.Arguments))!.SetValue(null, Array.FindAll(App.Arguments, word => word != "-no-ads"));

    /// <summary>An empty folder, gone after the run.</summary>
    protected static DirectoryInfo NewFolder() => scratch.CreateSubdirectory(Guid.NewGuid().ToString("N"));

    /// <summary>Lets frames of a fiftieth of a second pass, each with one physics step.</summary>
    protected static void Pass(double seconds)
    {
        for (int left = (int)Math.Round(seconds / Clock.PhysicsStep); left > 0; left--) FrameLoop.Step(Clock.PhysicsStep);
    }

    static StaticState Begin()
    {
        Environment.SetEnvironmentVariable("BRAKKA_DATA", scratch.CreateSubdirectory("data").FullName);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            Files.FinishWriting();
            scratch.Delete(recursive: true);
        };
        var assemblies = ours.Where(name => File.Exists(Path.Combine(AppContext.BaseDirectory, name + ".dll")))
            .Select(Assembly.Load).Append(typeof(RuntimeTest).Assembly).ToArray();
        Log.Output = null;
        App.Start(["-batchmode", "-no-tutorials", "-no-ads"], App.FindResources(), assemblies);
        return new(assemblies);
    }
}
