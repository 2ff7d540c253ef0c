/*
 * Turns the words of gamepad commands into entries of an InputProfile. The constructor ties each
 * command to a handler, and the handlers take buttons by name through GamepadInputProcessor.Find.
 * SetAsFallback and MapAxis touch the profile only after the words they need were read, so a bad
 * command leaves it unchanged.
 */
using Runtime.Devices;

namespace Halcyra.Controls;

sealed class GamepadProfileManager : InputProfileManager
{
    public GamepadProfileManager() : base("gp", "gamepad", "Gamepads")
    {
        AddCommand("fallback", "<platform name>", 1..1, SetAsFallback);
        AddCommand("map", "[<joy button> <gamepad button>] or [<joy button> <gamepad axis> <axis sign>]", 2..3, MapButton);
        AddCommand("map_axis", "[<input axis> <output axis/button>] or [<input axis> <axis sign> <gamepad button>]", 2..3, MapAxis);
        AddAxisCommands("snap", "invert", "deadzone", "rest");
    }

    /// <summary>
    /// Takes names such as "LB" where a button is expected; null tells the caller that the
    /// complaint was already made.
    /// </summary>
    protected override int? ReadButton(string word, string complaint)
    {
        if (GamepadInputProcessor.Find(word) is { } button) return (int)button;
        Warn(complaint);
        return null;
    }

    static void SetAsFallback(InputProfile profile, string[] arguments)
    {
        // TryParse also accepts numbers, even ones that no platform has; IsDefined keeps those
        // out.
        if (Enum.TryParse<FallbackPlatform>(arguments[0], ignoreCase: true, out var platform) && Enum.IsDefined(platform))
            profile.FallbackPlatforms.Add(platform);
        else Warn($"Can't set gamepad \"{profile.Name}\" as fallback: invalid platform \"{arguments[0]}\".");
    }

    void MapButton(InputProfile profile, string[] arguments)
    {
        // The range is that of the first pad place, whichever device the profile describes. With
        // 20 buttons, 0 to 19 are valid.
        int count = Input.Pads[0].Buttons.Count;
        if (ReadNumber(arguments[0], count, $"Invalid joy button \"{arguments[0]}\". The joy button has to be an integer up to a maximum of {count - 1}.") is { } button)
            MapButton(profile, button, arguments, "gamepad button");
    }

    /// <summary>An axis of the device, maybe a sign that takes one half of it, and a button or an axis of the profile.</summary>
    void MapAxis(InputProfile profile, string[] arguments)
    {
        const string Complaint = "Failed to parse gamepad axis mapping: invalid";
        const int LastAxis = Pad.Axes - 1;
        if (ReadNumber(arguments[0], Pad.Axes, $"Invalid joy axis \"{arguments[0]}\". The joy axis has to be an integer up to a maximum of {LastAxis}.") is not { } from) return;
        // Two words mean the whole axis, sign 0. With three, the sign is in the middle, which is
        // why the target below is taken from the end.
        int? sign = arguments.Length == 2 ? 0 : ReadSign(arguments[1], $"{Complaint} sign paramter \"{arguments[1]}\".");
        if (sign is null) return;
        string target = arguments[^1], what = arguments.Length == 2 ? "axis / button parameter" : "gamepad button";
        var mapping = new AnalogAxisMapping { FromAnalogAxis = from, FromAnalogAxisSign = sign.Value };
        // The two readings can't collide: Find refuses words that begin with a digit, so "3" is an
        // axis and "A" a button.
        if (GamepadInputProcessor.Find(target) is { } button) mapping.ToButton = (int)button;
        else if (ReadNumber(target, InputManager.MaxAnalogAxisCount, $"{Complaint} {what} \"{target}\".") is { } axis) mapping.ToAnalogAxis = axis;
        else return;
        // Reached with exactly one target set, the button or the axis.
        profile.AddMapping(mapping);
    }
}
