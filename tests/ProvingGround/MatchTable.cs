/*
 * Turns match records into console text in two ways. Print lists a single match with a row for
 * each player, and its titles, widths and cells belong together by index, so a new column needs an
 * entry at the same place in all three. PrintSummary adds up a list of matches and hands its
 * figures to Say. Both write numbers in the invariant culture, whatever the language of the
 * machine.
 */
using System.Globalization;

namespace ProvingGround;

/// <summary>Prints how rounds went.</summary>
static class MatchTable
{
    static readonly string[] titles = ["place", "driver", "car", "score", "wrecks", "wrecked", "fell", "unpushed", "hits", "walls", "metres", "still s", "flags", "finish s"];
    /// <summary>
    /// A positive width aligns to the right, a negative one to the left: -20 puts the blanks behind
    /// the name.
    /// </summary>
    static readonly int[] widths = [6, -20, -11, 6, 7, 8, 5, 9, 5, 6, 7, 8, 6, 9];

    public static void Print(string title, MatchRecord match)
    {
        System.Console.WriteLine(title);
        PrintRow(titles);
        // Nothing is sorted here: the place is the index plus one, so the ranking is the order of
        // Players.
        for (int i = 0; i < match.Players.Length; i++)
        {
            var player = match.Players[i];
            PrintRow(i + 1, player.Player.Name, player.Car, player.Score, player.Wrecks, player.Wrecked, player.Falls, player.FallsUnpushed, player.Hits, player.Walls,
                player.Driven, player.Still, player.Flags, player.Finished);
        }
    }

    /// <summary>All rounds together: what the drivers are tuned by.</summary>
    public static void PrintSummary(IReadOnlyList<MatchRecord> matches)
    {
        double length = matches.Sum(match => match.Length);
        int wrecks = matches.Sum(match => match.Sum(player => player.Wrecked)), falls = matches.Sum(match => match.Sum(player => player.Falls));
        Say("first hit after", matches.Max(match => match.FirstHit), "s at the latest");
        Say("a wreck each", length / wrecks, "s");
        if (falls > 0) Say("pushed", 100.0 * (falls - matches.Sum(match => match.Sum(player => player.FallsUnpushed))) / falls, $"% of {falls} who fell");
        Say("longest standstill", matches.Max(match => match.Players.Max(player => player.Still)), "s");
        Say("standing", 100.0 * matches.Sum(match => match.Sum(player => player.IdleSteps)) / matches.Sum(match => match.Sum(player => player.Steps)), "% of the time");
        // Divides by the seconds of all drivers together: 40 walls among 8 drivers in 150 s are 60
        // * 40 / 1200 = 2 a minute for each.
        Say("into a wall", 60 * matches.Sum(match => match.Sum(player => player.Walls)) / matches.Sum(match => match.Length * match.Players.Length), "times a minute");
        Say("without a score", matches.Sum(match => match.Sum(player => player.Score == 0 ? 1 : 0)), $"of {matches.Sum(match => match.Players.Length)}");
        if (matches.Any(match => match.Carriers > 0))
        {
            Say("a new carrier each", length / matches.Sum(match => match.Carriers), "s");
            Say("without a new carrier", matches.Max(match => match.LongestWithoutNewCarrier), "s at the longest");
            Say("kept it beyond 20 s", 100 * matches.Sum(match => match.Overtime) / length, "% of the time");
        }
        if (matches.Any(match => match.Players.Any(player => player.Finished is not null)))
            Say("finished", matches.Average(match => match.Sum(player => player.Finished is null ? 0 : 1)), "a round");
        // The first match decides for the whole list, which therefore must not be empty.
        if (matches[0].GuestPlace > 0) Say("the test driver comes in at", matches.Average(match => match.GuestPlace), "on average");
        Say("speed", length / matches.Sum(match => match.RealSeconds), "times real time");
    }

    static void Say(string what, double figure, string unit) =>
        System.Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {what} {figure:0.#} {unit}"));

    /// <summary>
    /// Builds a format for each cell, such as "{0,6:0.#} " for width 6. Texts ignore the 0.# part,
    /// and null, as for somebody who did not finish, leaves blanks that TrimEnd cuts off at the end
    /// of the row.
    /// </summary>
    static void PrintRow(params object?[] cells) =>
        System.Console.WriteLine(string.Concat(cells.Select((cell, i) => string.Format(CultureInfo.InvariantCulture, $"{{0,{widths[i]}:0.#}} ", cell))).TrimEnd());
}
