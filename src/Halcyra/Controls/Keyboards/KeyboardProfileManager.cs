/*
 * Sets up the console commands with which keyboard profiles map keys to buttons or axes and invert
 * axes.
 */
using Runtime.Devices;

namespace Halcyra.Controls;

sealed class KeyboardProfileManager : InputProfileManager
{
    public KeyboardProfileManager() : base("kb", "keyboard", "Keyboards")
    {
        AddCommand("map", "[<keycode> <button index>] or [<keycode> <analog axis> <analog axis sign>]", 2..3, MapKey);
        AddAxisCommands("invert");
    }

    void MapKey(InputProfile profile, string[] arguments)
    {
        // Upper and lower case must match; an unknown key only warns.
        if (KeyboardState.Find(arguments[0], anyCase: false) is { } key) MapButton(profile, (int)key, arguments, "button");
        else Warn($"Invalid keycode \"{arguments[0]}\".");
    }
}
