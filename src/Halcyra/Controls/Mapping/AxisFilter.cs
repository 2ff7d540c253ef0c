/*
 * Reads the config lines that tune one axis of a profile. Each entry of the table pairs the
 * wording of a command with a setter. The reader checks the axis number first, then the value, and
 * only then calls the setter, so a bad line changes nothing.
 */
using System.Globalization;

namespace Halcyra.Controls;

/// <summary>One way in which a profile filters an axis, as its console command reads it.</summary>
/// <param name="What">What messages call it; they call its axis and its value by the next two.</param>
sealed record AxisFilter(string Syntax, string What, string Axis, string Value, Action<InputAxis, float> Set, bool IsWhole = false)
{
    /// <summary>
    /// Setters bend odd values instead of refusing them: a deadzone of -0.2 becomes 0, a rest of -5
    /// becomes -1, a flag of 2 means on, and a negative sensitivity or gravity brings back the
    /// default.
    /// </summary>
    public static readonly Dictionary<string, AxisFilter> All = new()
    {
        ["snap"] = new("<joy axis> <snap (0/1)>", "snapping", "axis", "snap flag", (axis, flag) => axis.Snap = flag > 0, IsWhole: true),
        ["invert"] = new("<joy axis> <invert (0/1)>", "inversion", "axis", "inversion flag", (axis, flag) => axis.Invert = flag > 0, IsWhole: true),
        ["deadzone"] = new("<joy axis> <deadzone>", "deadzone", "joy axis", "deadzone", (axis, size) => axis.Deadzone = Math.Max(size, 0)),
        ["rest"] = new("<joy axis> <rest position (between -1 and 1)>", "resting position", "joy axis", "resting position",
            (axis, position) => axis.RestingPosition = Math.Sign(position), IsWhole: true),
        ["sensitivity"] = new("<analog axis> <sensitivity>", "sensitivity", "analog axis", "sensitivity", (axis, speed) => axis.Sensitivity = speed < 0 ? InputAxis.DefaultSensitivity : speed),
        ["gravity"] = new("<analog axis> <gravity>", "gravity", "analog axis", "gravity", (axis, speed) => axis.Gravity = speed < 0 ? InputAxis.DefaultGravity : speed),
    };

    public void Read(InputProfile profile, string axisWord, string valueWord)
    {
        string complaint = $"Failed to set axis {What}: invalid";
        if (InputProfileManager.ReadNumber(axisWord, InputManager.MaxAnalogAxisCount, $"{complaint} {Axis} \"{axisWord}\".") is not { } axis) return;
        // Flags and resting positions must be whole: "0.5" is refused for snap but taken for
        // deadzone.
        var style = IsWhole ? NumberStyles.Integer : NumberStyles.Float;
        // Parsing alone would let "NaN" and "Infinity" through to the axis.
        if (float.TryParse(valueWord, style, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)) Set(profile.Axes[axis], value);
        else InputProfileManager.Warn($"{complaint} {Value} \"{valueWord}\".");
    }
}
