/*
 * Turns the words of accelerometer commands into mappings and angles of a profile. The constructor
 * ties each command to its handler, which warns about a word it can't read and then leaves the
 * profile as it was.
 */
using System.Globalization;

namespace Halcyra.Controls;

sealed class AccelerometerProfileManager : InputProfileManager
{
    const int Axes = 3;

    public AccelerometerProfileManager() : base("accel", "accelerometer", "Accelerometers")
    {
        AddCommand("map", "[<from axis> <to axis>] or [<from axis> <to axis> <to axis sign>]", 2..3, MapAxis);
        AddCommand("maxangle", "<accel axis> <max angle (0-90)>", 2..2, SetMaxAngle);
        AddAxisCommands("invert");
    }

    /// <summary>
    /// SetMaxAngle casts to this type, so it must stay the one created here.
    /// </summary>
    protected override InputProfile CreateProfile(string[] names) => new AccelerometerProfile { Names = names };

    static void MapAxis(InputProfile profile, string[] arguments)
    {
        const string Complaint = "Failed to parse accelerometer mapping: invalid";
        string what = arguments.Length == 2 ? "to-axis" : "parameter";
        // The second word is read only if the first was valid, so a bad command gives one
        // complaint.
        if (ReadNumber(arguments[0], Axes, $"Invalid accelerometer from-axis \"{arguments[0]}\".") is not { } from
            || ReadNumber(arguments[1], InputManager.MaxAnalogAxisCount, $"{Complaint} {what} \"{arguments[1]}\".") is not { } to) return;
        // Without a third word the sign is 0; null means that the word was unreadable, and no
        // mapping is added.
        int? sign = arguments is [_, _, var text] ? ReadSign(text, $"{Complaint} sign parameter \"{text}\".") : 0;
        if (sign is not null) profile.AddMapping(new AnalogAxisMapping { FromAnalogAxis = from, ToAnalogAxis = to, ToAnalogAxisSign = sign.Value });
    }

    static void SetMaxAngle(InputProfile profile, string[] arguments)
    {
        const string Complaint = "Could not set max angle of accel axis: invalid";
        // Only the format is checked here; SetMaxAxisAngle refuses an axis out of range and clamps
        // the angle. IsFinite matters because NaN would pass through that clamp and be stored.
        if (!int.TryParse(arguments[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out int axis)) Warn($"{Complaint} axis \"{arguments[0]}\".");
        else if (float.TryParse(arguments[1], NumberStyles.Float, CultureInfo.InvariantCulture, out float angle) && float.IsFinite(angle))
            ((AccelerometerProfile)profile).SetMaxAxisAngle(axis, angle);
        else Warn($"{Complaint} angle \"{arguments[1]}\".");
    }
}
