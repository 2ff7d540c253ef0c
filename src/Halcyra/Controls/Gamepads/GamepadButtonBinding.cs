namespace Halcyra.Controls;

/// <summary>Belongs to the pad that the first player has at the time.</summary>
public sealed class GamepadButtonBinding(GamepadInputProcessor processor, GamepadButton button, ConCommandBase command, ConCommandBase? toggleOffCommand)
    : ButtonBinding(command, toggleOffCommand)
{
    public GamepadButton Button => button;

    protected override bool ShouldInvoke => Gamepad?.GetButtonDown(button) ?? false;
    protected override bool ShouldToggleOff => Gamepad?.GetButtonUp(button) ?? false;

    Gamepad? Gamepad => (Gamepad?)processor.GetDeviceByPlayer(0);
}
