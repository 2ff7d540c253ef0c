namespace Halcyra.Controls;

/// <summary>Leads from one input of a device to an action.</summary>
public class ActionMapping
{
    public Action Action = null!;

    /// <summary>Where it comes from; the other one is -1.</summary>
    public int FromButton = -1, FromAnalogAxis = -1;

    /// <summary>1 or -1 takes the upper half of the source only and gives it this sign; 0 takes all as it is.</summary>
    public int Sign;

    public void ApplyInput(float value, ControllerInput input)
    {
        if (Sign != 0 && Action.InputType == ActionInputType.Axis)
        {
            if (value < 0) return;
            value *= Sign;
        }
        InputCategory.GetInputAxis(input, Action)?.Update(value, skipSensitivities: false);
    }
}
