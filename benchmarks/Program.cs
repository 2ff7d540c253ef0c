using System.Diagnostics;
using System.Reflection;

namespace Benchmarks;

/// <summary>Runs every public static method called "Run" of this program's classes, or only those named as arguments.</summary>
static class Program
{
    static void Main(string[] wanted)
    {
        Environment.SetEnvironmentVariable("BRAKKA_DATA", Directory.CreateTempSubdirectory("brakka-benchmarks").FullName);
        App.Start(["-batchmode"], App.FindResources(), Assembly.Load("Halcyra"), Assembly.Load("Brakka"), typeof(Program).Assembly);
        foreach (var area in typeof(Program).Assembly.GetTypes().OrderBy(type => type.Name))
            if (area.GetMethod("Run", BindingFlags.Static | BindingFlags.Public, []) is { } run && (wanted.Length == 0 || wanted.Contains(area.Name)))
                run.Invoke(null, null);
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
