/*
 * Joins one mouse to the manager that keeps its profiles and to the mapper that ties its inputs to
 * actions. Building the processor builds both, and their constructors register the "mouse_"
 * console commands. The profile commands add mappings and filters to the profile begun by
 * "mouse_create", while "mouse_action_map_axis" goes to the mapper.
 */
using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>One mouse, for the first player. Its buttons run no commands.</summary>
public sealed class MouseInputProcessor : InputProcessor
{
    public MouseInputProcessor() : base(new MouseProfileManager(), new MouseActionMapper()) => AddDevice(Mouse = new(this));

    public Mouse Mouse { get; }
}

sealed class MouseActionMapper : ActionMapper
{
    public MouseActionMapper() : base("mouse") => _ = new ConCommand("mouse_action_map_axis", arguments => Map(arguments, ReadAxis));

    protected override ActionMapping? ReadSource(string word) => ReadButton(word);
}

sealed class MouseProfileManager : InputProfileManager
{
    public MouseProfileManager() : base("mouse", "mouse", "Mice")
    {
        AddCommand("map", "[<input button> <output button>] or [<input button> <mouse axis> <axis sign>]", 2..3, MapButton);
        AddCommand("map_axis", "<input axis> <output axis>", 2..2, MapAxis);
        AddAxisCommands("snap", "invert", "deadzone", "rest", "sensitivity", "gravity");
    }

    /// <summary>
    /// Checks the source button here and leaves the target to the inherited overload: "0 1" leads
    /// to button 1, "0 1 -" to the negative side of axis 1.
    /// </summary>
    void MapButton(InputProfile profile, string[] arguments)
    {
        if (ReadNumber(arguments[0], Input.Mouse.Buttons.Count, $"Invalid input button \"{arguments[0]}\".") is { } button)
            MapButton(profile, button, arguments, "output button");
    }

    static void MapAxis(InputProfile profile, string[] arguments)
    {
        // Only 0 and 1 pass, because Mouse has names for two axes.
        if (ReadNumber(arguments[0], 2, $"Invalid axis \"{arguments[0]}\".") is { } from
            && ReadNumber(arguments[1], InputManager.MaxAnalogAxisCount, $"Invalid to-axis \"{arguments[1]}\".") is { } to)
            profile.AddMapping(new AnalogAxisMapping { FromAnalogAxis = from, ToAnalogAxis = to });
    }
}
