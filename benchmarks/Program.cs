using System.Diagnostics;
using System.Reflection;

namespace Benchmarks;

/// <summary>
/// Runs the public static method "Run" of those of this program's classes that are named as arguments, or of all. Each has
/// a process of its own, so that nothing of one disturbs the next.
/// </summary>
static class Program
{
    static int Main(string[] wanted)
    {
        var areas = typeof(Program).Assembly.GetTypes().Select(type => type.GetMethod("Run", BindingFlags.Static | BindingFlags.Public, []))
            .OfType<MethodInfo>().ToDictionary(run => run.DeclaringType!.Name);
        if (wanted.FirstOrDefault(name => !areas.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no area {unknown}. These are: {string.Join(", ", areas.Keys.Order())}");
            return 1;
        }
        if (wanted.Length != 1) return (wanted.Length > 0 ? wanted : [.. areas.Keys.Order()]).Max(RunApart);
        Start();
        areas[wanted[0]].Invoke(null, null);
        return 0;
    }

    static int RunApart(string area)
    {
        using var process = Process.Start("dotnet", [typeof(Program).Assembly.Location, area]);
        process.WaitForExit();
        return process.ExitCode;
    }

    static void Start()
    {
        var data = Directory.CreateTempSubdirectory("brakka-benchmarks");
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            Files.FinishWriting();
            data.Delete(recursive: true);
        };
        Environment.SetEnvironmentVariable("BRAKKA_DATA", data.FullName);
        App.Start(["-batchmode", "-no-tutorials", "-no-ads"], App.FindResources(), Assembly.Load("Halcyra"), Assembly.Load("Brakka"), typeof(Program).Assembly);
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
