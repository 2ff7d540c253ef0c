using System.Globalization;

namespace Brakka.Menus;

/// <summary>Numbers that are shown again and again, written only once.</summary>
static class NumberText
{
    sealed class Texts(int count, Func<int, string> write)
    {
        readonly string?[] known = new string?[count];

        public string this[int number] => number >= 0 && number < known.Length ? known[number] ??= write(number) : write(number);
    }

    const int MostPlayers = 32;

    static readonly Texts numbers = new(10000, Write), gains = new(2000, number => number < 0 ? Write(number) : $"+{Write(number)}");
    static readonly Texts points = new(10000, number => $"{Write(number)} pts"), ownPoints = new(10000, number => $"{Write(number)} pts <color=orange>(YOU)</color>");
    static readonly Texts times = new(3600, seconds => $"{seconds / 60}:{seconds % 60:00}"), hundredths = new(100, number => $"\"{number:00}");
    static readonly Texts places = new(MostPlayers * MostPlayers, number => $"{number % MostPlayers}/{number / MostPlayers}");

    public static string Of(int number) => numbers[number];

    /// <summary>Like +100 or -20.</summary>
    public static string OfGain(int number) => gains[number];

    /// <summary>Like 250 pts, with a mark behind those of the player himself.</summary>
    public static string OfPoints(int number, bool areOwn) => areOwn ? ownPoints[number] : points[number];

    /// <summary>Minutes and seconds, like 1:05.</summary>
    public static string OfTime(int seconds) => times[seconds];

    /// <summary>Like "07.</summary>
    public static string OfHundredths(int number) => hundredths[number];

    /// <summary>Like 2/8; - for who has no place.</summary>
    public static string OfPlace(int place, int players) =>
        place is > 0 and < MostPlayers && players is > 0 and < MostPlayers ? places[players * MostPlayers + place] : $"{(place > 0 ? place : "-")}/{players}";

    static string Write(int number) => number.ToString("N0", CultureInfo.InvariantCulture);
}
