/*
 * Carries a pawn's input between peers: Pawn fills it from a message, then applies it to its own
 * input and any controller's.
 */
using Halcyra.Controls;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>What a player held down at one moment.</summary>
public sealed class InputState : BufferedState
{
    readonly sbyte[] analogAxes = new sbyte[InputManager.MaxAnalogAxisCount];

    public ushort Buttons { get; private set; }
    public ReadOnlySpan<sbyte> AnalogAxes => analogAxes;

    public void Deserialize(MessageReader reader, InputSetup setup)
    {
        Buttons = reader.ReadUInt16();
        // One signed byte per listed action; axes that the setup doesn't list keep their old
        // values.
        foreach (var action in setup.AnalogAxisActions) analogAxes[action.AxisIndex] = reader.ReadSByte();
    }

    public void Apply(ControllerInput target)
    {
        target.SetButtons(Buttons);
        target.SetAnalogAxes(analogAxes);
    }
}
