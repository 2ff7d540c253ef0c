/*
 * Times a manager lookup, a log line that is gated off, and a start of the whole program. Each
 * divides the time of one loop by Calls, so LookUp and LogNothing have to make exactly that many
 * calls. Start runs the game as a process of its own five times and reports the median.
 */
using System.Diagnostics;
using Halcyra.World;

namespace Benchmarks;

static class Core
{
    const int Calls = 10_000_000;

    static readonly LogCategory quiet = new("benchmark", "Benchmark");

    public static void Run()
    {
        HalcyraCore.KickStart();
        Each("Manager<T>.Instance", "under 5", LookUp);
        Each("A log line that is gated off", "no garbage", LogNothing);
        Start();
    }

    static void LookUp()
    {
        // Were IsLeaving true, the loop would end early and the time per call would come out far
        // too small.
        for (int i = 0; i < Calls; i++)
            if (SceneManager.Instance.IsLeaving) return;
    }

    static void LogNothing()
    {
        // The goal of 0 bytes is met only if the interpolated text isn't put together for a line
        // that is dropped.
        for (int i = 0; i < Calls; i++) HcDebug.Log(quiet, Verbosity.Detailed, $"Call {i} of {Calls}.");
    }

    static void Each(string name, string goal, Action manyCalls)
    {
        for (int i = 0; i < 3; i++) manyCalls();
        long garbage = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        manyCalls();
        var time = Stopwatch.GetElapsedTime(start);
        // This is the sum over ten million calls, not a share of one, so even a rare allocation
        // shows.
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        Measure.Print(name, time.TotalNanoseconds / Calls, "ns", goal);
        Measure.Print(name + ", garbage", garbage, "bytes", "0");
    }

    /// <summary>From the start of the process to its end after the first frame, with the game's first scene, as players start it.</summary>
    static void Start()
    {
        string house = Path.GetDirectoryName(App.FindResources())!;
        RunOneFrame(Path.Combine(house, "play")); // Builds the program.
        // Nothing runs yet: the five processes start one after another when Order reads the
        // sequence below.
        var times = Enumerable.Range(0, 5).Select(_ => RunOneFrame("dotnet", Path.Combine(house, "src/Brakka/bin/Play/Brakka.dll")).TotalSeconds);
        Measure.Print("Starting without a window, one frame, and ending", times.Order().ElementAt(2), "s", "under 0.5");
    }

    static TimeSpan RunOneFrame(string program, params string[] arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = Process.Start(new ProcessStartInfo(program, [.. arguments, "-batchmode", "-quit-after", "0"]) { RedirectStandardOutput = true })!;
        // Reading to the end comes before waiting, or a child that fills the pipe would block and
        // never exit.
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return Stopwatch.GetElapsedTime(start);
    }
}
