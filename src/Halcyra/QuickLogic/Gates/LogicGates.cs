/*
 * Turns numbers into answers of 1 or 0. TwoInputQuestion reads both inputs of TwoInputGate, asks
 * IsSo and writes Out, so a further comparison has to supply just IsSo. RangeChecker, InverseGate
 * and LargeOrGate declare their own ports and write their output themselves. The thresholds
 * differ: AndGate, OrGate, XorGate and LargeOrGate count anything above 0, InverseGate counts from
 * High on.
 */
namespace Halcyra.QuickLogic;

/// <summary>Makes one number of two.</summary>
public abstract class TwoInputGate : Device
{
    [QlInput("In1")] public QlFloat In1 = new();
    [QlInput("In2")] public QlFloat In2 = new();
    [QlOutput("Out")] public QlFloat Out = new();
}

/// <summary>Says whether something is so of two inputs: 1 or 0.</summary>
public abstract class TwoInputQuestion : TwoInputGate
{
    /// <summary>Numbers that are nearer than this are equal.</summary>
    protected const float Tolerance = 0.001f;

    protected abstract bool IsSo(float one, float other);

    protected override void UpdateLogicInternal() => Out.Value = IsSo(In1.Value, In2.Value) ? 1 : 0;
}

public sealed class AndGate : TwoInputQuestion
{
    protected override bool IsSo(float one, float other) => one > 0 && other > 0;
}

public sealed class OrGate : TwoInputQuestion
{
    protected override bool IsSo(float one, float other) => one > 0 || other > 0;
}

public sealed class XorGate : TwoInputQuestion
{
    /// <summary>
    /// The comparisons bind tighter than the inequality, so two truths are compared, not two
    /// numbers: 1 and 2 are both above 0 and give 0.
    /// </summary>
    protected override bool IsSo(float one, float other) => one > 0 != other > 0;
}

public sealed class EqualGate : TwoInputQuestion
{
    /// <summary>
    /// 5 and 5.0005 count as equal, 5 and 5.01 don't.
    /// </summary>
    protected override bool IsSo(float one, float other) => MathF.Abs(one - other) < Tolerance;
}

public sealed class NotEqualGate : TwoInputQuestion
{
    protected override bool IsSo(float one, float other) => MathF.Abs(one - other) > Tolerance;
}

public sealed class GreaterThanGate : TwoInputQuestion
{
    /// <summary>
    /// No tolerance here: 5.0005 is greater than 5, though EqualGate calls them equal.
    /// </summary>
    protected override bool IsSo(float one, float other) => one > other;
}

public sealed class LessThanGate : TwoInputQuestion
{
    protected override bool IsSo(float one, float other) => one < other;
}

public sealed class RangeChecker : Device
{
    public float MinRange, MaxRange = 50;

    [QlInput("Input")] public QlFloat Input = new();
    [QlOutput("Output")] public QlFloat Output = new();

    /// <summary>
    /// Both ends belong to the range: with 0 and 50, an input of 50 gives 1 and 50.5 gives 0.
    /// </summary>
    protected override void UpdateLogicInternal() => Output.Value = Input.Value >= MinRange && Input.Value <= MaxRange ? 1 : 0;
}

/// <summary>High when its input isn't.</summary>
public sealed class InverseGate : Device
{
    [QlInput("In")] public QlFloat Input = new();
    [QlOutput("Out")] public QlFloat Output = new();

    /// <summary>
    /// An input of 0.5 is still below High and gives 1.
    /// </summary>
    protected override void UpdateLogicInternal() => Output.Value = Input.Value >= High ? 0 : 1;
}

/// <summary>As many inputs as its list is long: In1, In2 and so on.</summary>
public sealed class LargeOrGate : Device
{
    public List<QlFloat> Parameters = [];

    [QlOutput("Out")] public QlFloat Output = new();

    /// <summary>
    /// Names follow the place in the list, starting at In1 for index 0. Taking out an entry renames
    /// those after it, and wires find ports by name.
    /// </summary>
    protected override IEnumerable<QlFieldInfo> FindListedPorts() => Parameters.Select((input, index) => new QlFieldInfo($"In{index + 1}", IsInput: true, input));

    protected override void UpdateLogicInternal()
    {
        bool isHigh = false;
        foreach (var input in Parameters) isHigh |= input.Value > 0;
        // Compares the wanted state with the present one and writes only when they differ.
        if (isHigh != MathF.Abs(Output.Value) > 0.001f) Output.Value = isHigh ? 1 : 0;
    }
}
