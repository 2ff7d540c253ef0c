namespace Halcyra.Core;

/// <summary>What the player typed into the console lately, to be leafed through.</summary>
public static partial class Console
{
    const int MaxUserInputHistorySize = 20;

    static readonly List<string> userInputHistory = [];

    /// <summary>Where the player stands while leafing, else -1.</summary>
    static int historyPosition = -1;

    /// <summary>Runs what the player typed, and shows and remembers it.</summary>
    public static void SubmitUserInput(string line)
    {
        RecordUserInput(line);
        Print($"] {line}");
        Submit(line);
    }

    public static void RecordUserInput(string line)
    {
        StopUserInputHistoryCycling();
        if (userInputHistory.LastOrDefault() == line) return;
        if (userInputHistory.Count == MaxUserInputHistorySize) userInputHistory.RemoveAt(0);
        userInputHistory.Add(line);
    }

    /// <summary>The line to show: a positive direction leads to older ones, a negative one to newer ones; none beyond the ends.</summary>
    public static string? CycleUserInput(int direction)
    {
        int next = historyPosition >= 0 ? historyPosition - Math.Sign(direction) : direction > 0 ? userInputHistory.Count - 1 : 0;
        if (direction == 0 || next < 0 || next >= userInputHistory.Count) return null;
        historyPosition = next;
        return userInputHistory[next];
    }

    public static void StopUserInputHistoryCycling() => historyPosition = -1;
}
