using System.Globalization;

namespace ProvingGround;

/// <summary>What the driver does from a moment on.</summary>
/// <param name="Throttle">Below 0 brakes, then drives backwards.</param>
/// <param name="Steering">1 is full lock to the right.</param>
readonly record struct Controls(float Time, float Throttle, float Steering, float Handbrake);

/// <summary>
/// A drive written down: lines of time in seconds, throttle, steering and handbrake. Each holds until the time of
/// the next one, and the last one ends the drive.
/// </summary>
sealed class DriveScript(Controls[] lines)
{
    public float Length => lines[^1].Time;

    public Controls At(float time) => lines.LastOrDefault(line => line.Time <= time + 0.001f);

    public static DriveScript Read(string file)
    {
        var lines = File.ReadLines(file).Select(line => line.Split('#')[0].Split([' ', ',', '\t'], StringSplitOptions.RemoveEmptyEntries))
            .Where(words => words.Length > 0).Select(words => Parse(words, file)).ToArray();
        return lines.Length > 0 ? new(lines) : throw new FormatException($"{file} is empty");
    }

    static Controls Parse(string[] words, string file)
    {
        var numbers = words.Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : float.NaN).ToArray();
        return numbers is [var time, var throttle, var steering, var handbrake] && float.IsFinite(time + throttle + steering + handbrake)
            ? new(time, throttle, steering, handbrake)
            : throw new FormatException($"{file}: '{string.Join(' ', words)}' is no line like \"2.5 1 -0.3 0\"");
    }
}
