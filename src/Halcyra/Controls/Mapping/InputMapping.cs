namespace Halcyra.Controls;

/// <summary>Feeds something that a device reports into one of its axes.</summary>
public abstract class InputMapping
{
    public abstract void TunnelInput(InputDevice device);
}

/// <summary>From a button to a button of the profile, or to one end of an axis.</summary>
public sealed class ButtonMapping : InputMapping
{
    public int FromButton, ToButton = -1, ToAnalogAxis = -1, ToAnalogAxisSign = 1;

    public override void TunnelInput(InputDevice device)
    {
        float value = device.GetButtonValue(FromButton);
        if (ToAnalogAxis >= 0) device.AnalogAxes[ToAnalogAxis].Update(value * ToAnalogAxisSign, skipSensitivities: false);
        if (ToButton >= 0) device.ButtonAxes[ToButton].Update(value, skipSensitivities: true);
    }
}

/// <summary>From an axis, or one half of it, to an axis or a button of the profile.</summary>
public sealed class AnalogAxisMapping : InputMapping
{
    /// <summary>A sign takes that half of the source only, as a positive value; 0 takes all of it.</summary>
    public int FromAnalogAxis, FromAnalogAxisSign;

    /// <summary>The target's sign is laid over the size of the value; 0 keeps it as it is.</summary>
    public int ToAnalogAxis = -1, ToAnalogAxisSign, ToButton = -1;

    public override void TunnelInput(InputDevice device)
    {
        float value = device.GetAnalogAxisValue(FromAnalogAxis);
        if (FromAnalogAxisSign != 0) value = Math.Max(value * FromAnalogAxisSign, 0);
        if (ToAnalogAxis >= 0)
            device.AnalogAxes[ToAnalogAxis].Update(ToAnalogAxisSign == 0 ? value : MathF.Abs(value) * ToAnalogAxisSign, skipSensitivities: false);
        if (ToButton >= 0) device.ButtonAxes[ToButton].Update(value, skipSensitivities: false);
    }
}
