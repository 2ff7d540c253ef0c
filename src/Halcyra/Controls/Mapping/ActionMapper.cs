using System.Globalization;

namespace Halcyra.Controls;

/// <summary>The action maps of one kind of device, as the lines of configs make them: "kb_action_map W Accelerate +".</summary>
public abstract class ActionMapper
{
    InputCategory? currentCategory;

    /// <param name="prefix">What the kind's console commands begin with.</param>
    protected ActionMapper(string prefix)
    {
        _ = new ConCommand($"{prefix}_action_category", SetCategory);
        _ = new ConCommand($"{prefix}_action_map", arguments => Map(arguments, ReadSource));
    }

    public List<ActionMapping> ActionMappings { get; } = [];
    public List<ActionMapping> ButtonAxisMappings { get; } = [];
    public List<ActionMapping> AnalogAxisMappings { get; } = [];

    /// <summary>The last one of each button of the device.</summary>
    public ActionMapping?[] ButtonAxisMappingsByButton { get; } = new ActionMapping?[InputManager.MaxButtonCount];

    public void AddActionMapping(ActionMapping mapping)
    {
        ActionMappings.Add(mapping);
        if (mapping.FromAnalogAxis >= 0) AnalogAxisMappings.Add(mapping);
        if (mapping.FromButton < 0) return;
        ButtonAxisMappings.Add(mapping);
        if (mapping.FromButton < ButtonAxisMappingsByButton.Length) ButtonAxisMappingsByButton[mapping.FromButton] = mapping;
    }

    /// <summary>None if the first word of a line names no input.</summary>
    protected abstract ActionMapping? ReadSource(string word);

    /// <summary>A source, an action, and maybe a sign.</summary>
    protected void Map(string[] arguments, Func<string, ActionMapping?> readSource)
    {
        if (!currentCategory.Exists() || arguments.Length is not (2 or 3)) return;
        if (currentCategory.GetAction(arguments[1]).OrNull() is not { } action)
        {
            HcDebug.LogWarning(InputManager.LogCategory,
                $"Could not map action \"{arguments[1]}\" because the action could not be found on category \"{currentCategory.Id}\".");
            return;
        }
        int sign = 0;
        if (arguments is [_, _, var text] && !InputProfileManager.TryParseAxisSign(text.FirstOrDefault(), out sign)) return;
        if (readSource(arguments[0]) is not { } mapping) return;
        (mapping.Action, mapping.Sign) = (action, sign);
        AddActionMapping(mapping);
    }

    /// <summary>An axis of the device by its number. One that it doesn't have is refused.</summary>
    protected static ActionMapping? ReadAxis(string word) =>
        IsNumber(word, InputManager.MaxAnalogAxisCount, "axis", out int axis) ? new() { FromAnalogAxis = axis } : null;

    protected static ActionMapping? ReadButton(string word) =>
        IsNumber(word, InputManager.MaxButtonCount, "button", out int button) ? new() { FromButton = button } : null;

    static bool IsNumber(string word, int count, string what, out int number)
    {
        if (!int.TryParse(word, NumberStyles.Integer, CultureInfo.InvariantCulture, out number)) return false;
        if ((uint)number < count) return true;
        HcDebug.LogWarning(InputManager.LogCategory, $"Could not map action: there is no {what} {number}, only 0 to {count - 1}.");
        return false;
    }

    void SetCategory(string[] arguments)
    {
        if (arguments is not [var id]) return;
        if (InputManager.Instance.GetCategory(id).OrNull() is { } category) currentCategory = category;
        else HcDebug.LogWarning(InputManager.LogCategory, $"Could not set category for action mapping because category \"{id}\" could not be found.");
    }
}
