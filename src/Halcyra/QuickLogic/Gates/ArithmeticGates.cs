using System.Globalization;

namespace Halcyra.QuickLogic;

/// <summary>An input with a name of its own.</summary>
public sealed class NamedInput
{
    public string Name = "Value";
    public QlFloat Value = new();
}

/// <summary>Adds up as many inputs as its list is long.</summary>
public abstract class SumDevice : Device
{
    protected abstract IReadOnlyList<NamedInput> Summands { get; }

    protected override IEnumerable<QlFieldInfo> FindListedPorts() => Summands.Select(summand => new QlFieldInfo(summand.Name, IsInput: true, summand.Value));

    protected float GetSum()
    {
        float sum = 0;
        for (int i = 0; i < Summands.Count; i++) sum += Summands[i].Value.Value;
        return sum;
    }
}

public sealed class AddGate : SumDevice
{
    public List<NamedInput> Values = [];

    [QlOutput("Out")] public QlFloat Out = new();

    protected override IReadOnlyList<NamedInput> Summands => Values;
    protected override void UpdateLogicInternal() => Out.Value = GetSum();
}

/// <summary>For trying out listed ports: what comes in, added up.</summary>
public sealed class DynamicTestDevice : SumDevice
{
    public List<NamedInput> TestValues = [];

    [QlOutput("Sum")] public QlFloat SumOutput = new();

    protected override IReadOnlyList<NamedInput> Summands => TestValues;
    protected override void UpdateLogicInternal() => SumOutput.Value = GetSum();
}

/// <summary>Small changes of the product aren't passed on.</summary>
public sealed class MultiplyGate : TwoInputGate
{
    protected override void UpdateLogicInternal()
    {
        float product = In1.Value * In2.Value;
        if (!(MathF.Abs(Out.Value - product) < 0.001f)) Out.Value = product;
    }
}

/// <summary>Writes a number into a text.</summary>
public sealed class FloatToStringGate : Device
{
    /// <summary>{0} is the number, {0,6} the same on the right of six places.</summary>
    public string Format = "{0}";

    [QlInput("In")] public QlFloat In = new();
    [QlOutput("Out")] public QlString Out = new();

    float previous = float.MaxValue;

    protected override void UpdateLogicInternal()
    {
        if (MathF.Abs(In.Value - previous) < 0.001f) return;
        previous = In.Value;
        Out.Value = Write(previous.ToString("G7", CultureInfo.CurrentCulture));
    }

    string Write(string number)
    {
        try { return string.Format(Format, number); }
        catch (FormatException)
        {
            Warn($"The format \"{Format}\" of {Name} can't be read: it shows the number alone.");
            Format = "{0}";
            return number;
        }
    }
}
