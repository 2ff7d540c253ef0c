namespace Halcyra.QuickLogic;

public sealed class ConstantValueField : AnyValue
{
    public string FieldName = "New field";
    public QlValueType FieldType;
}

/// <summary>A table of values: each is an output with a name of its own.</summary>
public sealed class ConstantValue : Device
{
    public List<ConstantValueField> Values = [];

    protected override IEnumerable<QlFieldInfo> FindListedPorts() => Values.Select(entry => new QlFieldInfo(entry.FieldName, IsInput: false, entry.Get(entry.FieldType)));
}
