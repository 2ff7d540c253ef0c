namespace Halcyra.Controls;

/// <summary>Turns what the devices say into what the players do, once a frame.</summary>
[InitialisedAtStart]
public class InputManager : Manager<InputManager>
{
    public const int MaxButtonCount = 16, MaxAnalogAxisCount = 10;

    public static readonly LogCategory LogCategory = new("input", "Input");

    /// <summary>For pawns and players that name none.</summary>
    public InputCategory? DefaultInputCategory;
}
