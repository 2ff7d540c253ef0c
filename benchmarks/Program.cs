using System.Diagnostics;
using System.Reflection;

namespace Benchmarks;

/// <summary>Runs every public static method called "Run" of this program's classes, or only those named as arguments.</summary>
static class Program
{
    static int Main(string[] wanted)
    {
        var data = Directory.CreateTempSubdirectory("brakka-benchmarks");
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            Files.FinishWriting();
            data.Delete(recursive: true);
        };
        Environment.SetEnvironmentVariable("BRAKKA_DATA", data.FullName);
        App.Start(["-batchmode"], App.FindResources(), Assembly.Load("Halcyra"), Assembly.Load("Brakka"), typeof(Program).Assembly);
        var areas = typeof(Program).Assembly.GetTypes().Select(type => type.GetMethod("Run", BindingFlags.Static | BindingFlags.Public, []))
            .OfType<MethodInfo>().ToDictionary(run => run.DeclaringType!.Name);
        if (wanted.FirstOrDefault(name => !areas.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no area {unknown}. These are: {string.Join(", ", areas.Keys.Order())}");
            return 1;
        }
        foreach (string name in wanted.Length > 0 ? wanted : [.. areas.Keys.Order()])
        {
            areas[name].Invoke(null, null);
            Scenes.Active.Roots.ToList().ForEach(root => root.Destroy());
            FrameLoop.Step(0.02);
        }
        return 0;
    }
}

/// <summary>Measures and prints: name, figure, unit, goal.</summary>
static class Measure
{
    /// <summary>The median of many runs once warm, in milliseconds, and the garbage that one run leaves.</summary>
    public static void Milliseconds(string name, double goal, Action run, int runs = 300, int warmUp = 300, long? mostGarbage = null)
    {
        for (int i = 0; i < warmUp; i++) run();
        Thread.Sleep(200); // Lets the compiler's second tier finish.
        for (int i = 0; i < warmUp; i++) run();
        var times = new double[runs];
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < runs; i++)
        {
            long start = Stopwatch.GetTimestamp();
            run();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        garbage = (GC.GetAllocatedBytesForCurrentThread() - garbage) / runs;
        Array.Sort(times);
        Print(name, times[runs / 2], "ms", $"under {goal}");
        Print(name + ", garbage", garbage, "bytes", mostGarbage is null ? "" : $"under {mostGarbage}");
    }

    public static void Print(string name, double figure, string unit, string goal) =>
        Console.WriteLine(FormattableString.Invariant($"{name}, {figure:0.####}, {unit}, {goal}"));
}
