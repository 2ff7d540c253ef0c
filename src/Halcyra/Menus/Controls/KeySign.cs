using Halcyra.Controls;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// Shows which key does something, or which button of a gamepad: for the device that the player has in his hands. For
/// fingers it isn't seen.
/// </summary>
[FindsParts]
public sealed class KeySign : Component
{
    /// <summary>An action, like "Nitro", or a command, like "click RespawnButton", as the configs write it.</summary>
    public string Does = "";

    /// <summary>For what has a fixed place, like "Escape" and "B" in menus.</summary>
    public string Key = "", PadButton = "";

    public Label KeyText = null!;

    InputDeviceType? shownFor;

    protected override void Tick()
    {
        var device = InputManager.Instance.DeviceInHand;
        if (shownFor == device) return;
        shownFor = device;
        Object.GetOrAdd<CanvasGroup>().Alpha = device == InputDeviceType.Touch ? 0 : 1;
        if (device == InputDeviceType.Gamepad) KeyText.Text = Choose(PadButton, FindPadButton()).Replace("Center1", "Select").Replace("Center3", "Start");
        else KeyText.Text = Choose(Key, FindKey()).Replace("Alpha", "").Replace("Arrow", "");
    }

    static string Choose(string fix, string found) => fix != "" ? fix : found;

    string FindKey()
    {
        var keyboard = InputManager.Instance.KeyboardInputProcessor;
        if (FindAction(keyboard) is { } mapping) return $"{(Runtime.Devices.Key)mapping.FromButton}";
        return keyboard.Bindings.FirstOrDefault(binding => binding.Command.GetInvocationString() == Does)?.Key.ToString() ?? "";
    }

    string FindPadButton()
    {
        var pads = InputManager.Instance.GamepadInputProcessor;
        if (FindAction(pads) is { } mapping) return $"{(GamepadButton)mapping.FromButton}";
        return Enum.GetNames<GamepadButton>().Where(name => name != nameof(GamepadButton.None)).FirstOrDefault(name => pads.GetBinding(name)?.Command.GetInvocationString() == Does) ?? "";
    }

    ActionMapping? FindAction(InputProcessor processor) => processor.ActionMapper.ActionMappings.Find(mapping => mapping.Action.Id == Does && mapping.FromButton >= 0);
}
