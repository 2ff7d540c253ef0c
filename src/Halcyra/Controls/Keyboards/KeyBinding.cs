/*
 * Answers from the keyboard's state when a key's commands are due.
 */
using Runtime.Devices;

namespace Halcyra.Controls;

public sealed class KeyBinding(KeyboardInputProcessor processor, Key key, ConCommandBase command, ConCommandBase? toggleOffCommand)
    : ButtonBinding(command, toggleOffCommand)
{
    public Key Key => key;

    protected override bool ShouldInvoke => Input.Keyboard.IsDown(key) && !Input.Keyboard.IsUsed(key) && processor.RunsCommands(key);
    /// <summary>
    /// Unlike a press, a release counts even while the player types.
    /// </summary>
    protected override bool ShouldToggleOff => Input.Keyboard.IsUp(key);
}
