/*
 * Finds actions by id, and the axis of a controller's input that an action drives; lookups by id
 * find nothing until Initialize has filled the table, which InputManager does when it adds the
 * category.
 */
namespace Halcyra.Controls;

/// <summary>Actions that belong together, like those of cars.</summary>
public sealed class InputCategory : DataAsset
{
    readonly Dictionary<string, Action> actionsById = [];

    public new string Id = "categoryid";
    public new string Name = "New category";
    public Action[] Actions = [];

    public void Initialize()
    {
        actionsById.Clear();
        // Of two actions with the same id, the later one wins.
        foreach (var action in Actions) actionsById[action.Id] = action;
    }

    public Action? GetAction(string id) => actionsById.GetValueOrDefault(id);

    public InputAxis? GetInputAxis(ControllerInput? input, string actionId) => GetInputAxis(input, GetAction(actionId));

    public static InputAxis? GetInputAxis(ControllerInput? input, Action? action) => action.OrNull()?.InputType switch
    {
        ActionInputType.Axis => input?.AnalogAxes[action!.AxisIndex],
        ActionInputType.Button => input?.ButtonAxes[action!.ButtonIndex],
        _ => null,
    };
}
