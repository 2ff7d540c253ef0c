/*
 * Turns controls on the screen into input for player 0. In that player's update the processor
 * drops destroyed controls, refreshes the others, runs the base update and then the bindings,
 * which read the press and release flags just refreshed. Action maps go through UiDevice instead,
 * which passes each control's current value to its mapping. Both paths look the control up by name
 * every time, so it can be replaced without binding or mapping again.
 */
using Halcyra.World;

namespace Halcyra.Controls;

/// <summary>The controls on the screen, for the first player. They are known by name only, so maps and bindings may be older than they.</summary>
public sealed class UiInputProcessor : InputProcessor
{
    readonly List<IUiInputComponent> components = [];
    readonly List<UiInputBinding> bindings = [];

    public UiInputProcessor() : base(new UiProfileManager(), new UiActionMapper()) => AddDevice(UiDevice = new(this));

    public UiDevice UiDevice { get; }

    public void AddComponent(IUiInputComponent component) => components.Add(component);

    /// <summary>Makes any element an input, under its name.</summary>
    public void AddUiBehaviour(Component? element)
    {
        // The new button isn't put in the list here: its OnCreate does that through
        // InputManager.Instance.
        if (element.Exists() && !element.Get<UiInputButton>().Exists()) element.Object.Add<UiInputButton>();
    }

    public void AddUiBehaviours(params IEnumerable<Component?> elements)
    {
        foreach (var element in elements) AddUiBehaviour(element);
    }

    /// <summary>The youngest of that name, if any.</summary>
    public IUiInputComponent? GetUiComponent(string name)
    {
        // Destroyed controls stay in the list until player 0's next update, so they are skipped
        // here and an older one of the same name can answer.
        for (int i = components.Count - 1; i >= 0; i--)
            if (components[i].GetName() == name && components[i].Exists()) return components[i];
        return null;
    }

    public override void UpdateControllerInput(Controller controller, int playerIndex)
    {
        if (playerIndex == 0)
        {
            // Only for player 0, because UpdateInput moves the collected presses into the frame
            // flags and clears them: a second call in one frame would wipe IsDownFrame.
            components.RemoveAll(static component => !component.Exists());
            foreach (var component in components) component.UpdateInput();
        }
        base.UpdateControllerInput(controller, playerIndex);
        if (playerIndex != 0) return;
        // By index, since a foreach would throw if the list changed during the loop.
        for (int i = 0; i < bindings.Count; i++) bindings[i].Update();
    }

    public override void AddBinding(string name, ConCommandBase command, ConCommandBase? toggleOffCommand)
    {
        // Keeps one binding per name: a new one replaces the old.
        Unbind(name);
        bindings.Add(new(this, name, command, toggleOffCommand));
    }

    /// <summary>None while there is no such control.</summary>
    public override ButtonBinding? GetBinding(string name) =>
        GetUiComponent(name).Exists() ? bindings.Find(binding => binding.InputComponentName == name) : null;

    public override bool Unbind(string name) => bindings.RemoveAll(binding => binding.InputComponentName == name) > 0;

    public override void UnbindAll() => bindings.Clear();
}

public sealed class UiInputBinding(UiInputProcessor processor, string name, ConCommandBase command, ConCommandBase? toggleOffCommand)
    : ButtonBinding(command, toggleOffCommand)
{
    public string InputComponentName => name;

    protected override bool ShouldInvoke => processor.GetUiComponent(name).OrNull()?.IsDownFrame ?? false;
    protected override bool ShouldToggleOff => processor.GetUiComponent(name).OrNull()?.IsUpFrame ?? false;
}

/// <summary>Has no buttons of its own: its maps begin at the controls.</summary>
public sealed class UiDevice(UiInputProcessor processor) : InputDevice(processor)
{
    public override void Apply(ControllerInput input)
    {
        // A control that doesn't exist counts as 0, and its mapping is still applied.
        foreach (var mapping in processor.ActionMapper.ActionMappings)
            if (mapping is UiActionMapping { UiComponentName: var name }) mapping.ApplyInput(processor.GetUiComponent(name).OrNull()?.GetValue() ?? 0, input);
    }
}

sealed class UiActionMapping : ActionMapping
{
    public string UiComponentName = "";
}

sealed class UiActionMapper() : ActionMapper("ui")
{
    /// <summary>
    /// Accepts any word without looking for the control, which may be created later.
    /// </summary>
    protected override ActionMapping ReadSource(string word) => new UiActionMapping { UiComponentName = word };
}

sealed class UiProfileManager() : InputProfileManager("ui", "uidevice", "UI");
