using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>Every key that is mapped to an action acts, whatever the profile says; that makes axes of keys.</summary>
public sealed class Keyboard(InputProcessor processor) : InputDevice(processor)
{
    protected internal override float GetButtonValue(int key) => Input.Keyboard.IsHeld((Key)key) && !Input.Keyboard.IsWriting((Key)key) ? 1 : 0;

    public override void Apply(ControllerInput input)
    {
        foreach (var mapping in Processor.ActionMapper.ButtonAxisMappings) mapping.ApplyInput(GetButtonValue(mapping.FromButton), input);
        ApplyAnalogAxes(input);
    }
}
