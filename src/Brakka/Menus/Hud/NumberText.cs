using System.Globalization;

namespace Brakka.Menus;

/// <summary>Numbers that are shown again and again, written only once.</summary>
static class NumberText
{
    static readonly string?[] numbers = new string?[10000], times = new string?[3600], hundredths = new string?[100];

    public static string Of(int number) => number >= 0 && number < numbers.Length ? numbers[number] ??= Write(number) : Write(number);

    /// <summary>Minutes and seconds, like 1:05.</summary>
    public static string OfTime(int seconds) => seconds >= 0 && seconds < times.Length ? times[seconds] ??= WriteTime(seconds) : WriteTime(seconds);

    /// <summary>Like "07.</summary>
    public static string OfHundredths(int number) => hundredths[number] ??= $"\"{number:00}";

    static string Write(int number) => number.ToString("N0", CultureInfo.InvariantCulture);
    static string WriteTime(int seconds) => $"{seconds / 60}:{seconds % 60:00}";
}
