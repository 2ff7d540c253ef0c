/*
 * Holds a walker's input actions and hands them to InputSetup as one list; a new field must join
 * that list too.
 */
using Halcyra.Controls;

namespace Halcyra.Characters;

/// <summary>What somebody on foot can do.</summary>
public sealed class CharacterInputSetup : InputSetup
{
    public Controls.Action? MoveX, MoveY, LookX, LookY, Sprint, Jump, Fire1, Fire2, Fire3, Reload;

    protected override IReadOnlyList<Controls.Action> GetActions() => [MoveX!, MoveY!, LookX!, LookY!, Sprint!, Jump!, Fire1!, Fire2!, Fire3!, Reload!];
}
