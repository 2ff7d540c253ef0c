namespace Halcyra.Controls;

/// <summary>The actions that one kind of pawn reads, in a fixed order: that in which they are sent.</summary>
public abstract class InputSetup : DataAsset
{
    /// <summary>The default one, if it names none.</summary>
    public InputCategory? Category;

    public IReadOnlyList<Action> Actions { get; private set; } = [];
    public Action[] ButtonAxisActions { get; private set; } = [];
    public Action[] AnalogAxisActions { get; private set; } = [];

    public virtual void Initialize()
    {
        if (!Category.Exists()) Category = InputManager.Instance.OrNull()?.DefaultInputCategory;
        Actions = GetActions();
        ButtonAxisActions = [.. Actions.Where(action => action.InputType == ActionInputType.Button)];
        AnalogAxisActions = [.. Actions.Where(action => action.InputType == ActionInputType.Axis)];
    }

    protected abstract IReadOnlyList<Action> GetActions();
}
