using System.Diagnostics;
using System.Globalization;
using PowerCut;

// dotnet run --project tests/PowerCut -c Release -- Savings [--cuts 100] [--players 4]
// Plays a trial in a real game without a picture, kills that at a random moment, starts it again on the same data, and
// compares what is there. With several players, as many games run side by side.
// To add a trial, add a class like those in Trials.
if (args is [Power.InGame, var played]) return GameSide.Run(Trial.Named(played)!);

int Option(string name, int otherwise) =>
    Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? int.Parse(args[at + 1], CultureInfo.InvariantCulture) : otherwise;

if (args.Length == 0 || Trial.Named(args[0]) is null)
{
    System.Console.Error.WriteLine($"Which trial? These are: {string.Join(", ", Trial.Names)}");
    return 1;
}
int cuts = Option("--cuts", 20), players = Option("--players", 1), wrong = 0;
var time = Stopwatch.StartNew();
Parallel.For(0, players, new() { MaxDegreeOfParallelism = players }, player =>
{
    var folder = Directory.CreateTempSubdirectory("brakka-power");
    int own = (cuts + player) / players; // Together they come to the number asked for.
    try
    {
        Power.Cut(Trial.Named(args[0])!, own, folder, line => System.Console.WriteLine($"{player + 1}: {line}"));
        folder.Delete(recursive: true);
    }
    catch (Exception exception)
    {
        Interlocked.Increment(ref wrong);
        System.Console.Error.WriteLine($"{player + 1}: WRONG, see {folder}\n{exception.Message}");
    }
});
System.Console.WriteLine(wrong == 0 ? $"{cuts} cuts in {time.Elapsed.TotalMinutes:0.0} minutes, and nothing was wrong after any of them." : $"{wrong} of {players} players found something wrong.");
return wrong == 0 ? 0 : 1;
