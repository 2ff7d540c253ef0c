using System.Globalization;
using Runtime.Networking;

namespace Halcyra.Controls;

/// <summary>A value that devices feed, filtered: an axis of a device, or one that a car reads.</summary>
public sealed class InputAxis(string name = "")
{
    /// <summary>So fast that a key takes effect in the frame in which it is pressed or let go.</summary>
    public const float DefaultSensitivity = 1000, DefaultGravity = 1000;

    const float SmallestInput = 0.001f, RestLimit = 0.0001f;

    public string Name = name;

    /// <summary>-1 to 1, of a button 0 to 1.</summary>
    public float Value;

    /// <summary>It jumps to -1, 0 or 1.</summary>
    public bool Snap;

    public bool Invert;

    /// <summary>What isn't beyond it counts as 0.</summary>
    public float Deadzone;

    /// <summary>1 or -1 for a trigger, which rests at that end and then reads 0; 0 for a stick.</summary>
    public int RestingPosition;

    /// <summary>The most that the value changes in a real second: towards an input, and back to 0 without one.</summary>
    public float Sensitivity = DefaultSensitivity, Gravity = DefaultGravity;

    float previousValue;
    bool skipGravity;

    /// <summary>It left its rest in the last frame, or came back to it.</summary>
    public bool IsDownFrame { get; private set; }
    public bool IsUpFrame { get; private set; }

    /// <summary>Takes over the filters of another one.</summary>
    public void Configure(InputAxis from) =>
        (Snap, Invert, Deadzone, RestingPosition, Sensitivity, Gravity) =
        (from.Snap, from.Invert, from.Deadzone, from.RestingPosition, from.Sensitivity, from.Gravity);

    /// <summary>Feeds in what a device says. An input of 0 changes nothing: another device may hold the axis.</summary>
    public void Update(float input, bool skipSensitivities)
    {
        if (RestingPosition != 0) input = Math.Clamp((input - RestingPosition) / (-2f * RestingPosition), 0, 1);
        if (Invert) input = -input;
        if (MathF.Abs(input) <= Deadzone) input = 0;
        int sign = MathF.Abs(input) > SmallestInput ? MathF.Sign(input) : 0;
        skipGravity |= sign != 0;
        if (Snap) Value = sign;
        else if (sign != 0) Value = skipSensitivities ? input : Maths.MoveTowards(Value, input, Sensitivity * Clock.UnscaledDelta);
    }

    /// <summary>Once a frame, after all devices.</summary>
    public void LateTick()
    {
        if (!skipGravity) Value = Maths.MoveTowards(Value, 0, Gravity * Clock.UnscaledDelta);
        skipGravity = false;
        (float now, float before) = (MathF.Abs(Value), MathF.Abs(previousValue));
        IsDownFrame = now > RestLimit && before < RestLimit;
        IsUpFrame = now < RestLimit && before > RestLimit;
        previousValue = Value;
    }

    /// <summary>One byte, -127 to 127.</summary>
    public void Serialize(MessageWriter writer) => writer.Write((sbyte)MathF.Round(Math.Clamp(Value, -1, 1) * sbyte.MaxValue));

    public void Deserialize(MessageReader reader) => Deserialize(reader.ReadSByte());

    /// <summary>A byte that was read already. -128, which nobody honest sends, counts as -1.</summary>
    public void Deserialize(sbyte value) => Value = Math.Max(value / (float)sbyte.MaxValue, -1);

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
