namespace Halcyra.QuickLogic;

/// <summary>Passes on one of its inputs: that with the number "Index". They are called 0, 1 and so on.</summary>
public sealed class ArrayDevice : Device
{
    public QlValueType Type;
    public List<AnyValue> Elements = [];

    [QlInput("Index")] public QlFloat Index = new();
    [QlOutput("Count")] public QlFloat Count = new();

    readonly AnyValue output = new();

    protected override IEnumerable<QlFieldInfo> FindListedPorts() =>
        [.. Elements.Select((element, index) => new QlFieldInfo($"{index}", IsInput: true, element.Get(Type))), new("Output", IsInput: false, output.Get(Type))];

    protected override void UpdateLogicInternal()
    {
        Count.Value = Elements.Count;
        PickIndex((int)MathF.Round(Index.Value));
    }

    /// <summary>An index that there isn't changes nothing.</summary>
    public void PickIndex(int index)
    {
        if (index >= 0 && index < Elements.Count) output.Copy(Elements[index], Type);
    }
}
