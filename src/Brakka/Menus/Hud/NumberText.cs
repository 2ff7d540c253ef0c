/*
 * Turns numbers into display text and keeps the strings in arrays, so a label refreshed each frame
 * costs no new string once a value has been seen. Values outside the arrays are written anew,
 * except hundredths, which must lie within 0 to 99.
 */
using System.Globalization;

namespace Brakka.Menus;

/// <summary>Numbers that are shown again and again, written only once.</summary>
static class NumberText
{
    const int MostPlayers = 32;

    /// <summary>
    /// Slots fill on first use. The number is the index, but a place is found at players * 32 +
    /// place, so 2/8 lies at 258.
    /// </summary>
    static readonly string?[] numbers = new string?[10000], times = new string?[3600], hundredths = new string?[100], gains = new string?[2000], places = new string?[MostPlayers * MostPlayers];

    public static string Of(int number) => number >= 0 && number < numbers.Length ? numbers[number] ??= Write(number) : Write(number);

    /// <summary>Minutes and seconds, like 1:05.</summary>
    public static string OfTime(int seconds) => seconds >= 0 && seconds < times.Length ? times[seconds] ??= WriteTime(seconds) : WriteTime(seconds);

    /// <summary>Like "07.</summary>
    public static string OfHundredths(int number) => hundredths[number] ??= $"\"{number:00}";

    /// <summary>Like +100 or -20.</summary>
    public static string OfGain(int number) => number >= 0 && number < gains.Length ? gains[number] ??= $"+{Write(number)}" : number < 0 ? Write(number) : $"+{Write(number)}";

    /// <summary>Like 2/8; "-" for who has no place.</summary>
    public static string OfPlace(int place, int players) =>
        place is > 0 and < MostPlayers && players is > 0 and < MostPlayers ? places[players * MostPlayers + place] ??= $"{place}/{players}" : $"{(place > 0 ? place : "-")}/{players}";

    /// <summary>
    /// The invariant culture groups thousands alike on every system: 1234 gives 1,234.
    /// </summary>
    static string Write(int number) => number.ToString("N0", CultureInfo.InvariantCulture);
    static string WriteTime(int seconds) => $"{seconds / 60}:{seconds % 60:00}";
}
