/*
 * Tries a word as a button name first, and only then as an axis.
 */
namespace Halcyra.Controls;

sealed class GamepadActionMapper() : ActionMapper("gp")
{
    protected override ActionMapping? ReadSource(string word) =>
        GamepadInputProcessor.Find(word) is { } button ? new() { FromButton = (int)button } : ReadAxis(word);
}
