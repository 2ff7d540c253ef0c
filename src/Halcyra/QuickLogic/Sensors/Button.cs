namespace Halcyra.QuickLogic;

/// <summary>A switch for whatever comes from outside: a menu, an animation, somebody's look.</summary>
[NameInFiles("Switch")]
public sealed class Button : Device
{
    public float OnValue = 1, OffValue;

    [QlOutput("Out")] public QlFloat Out = new();

    public float Value { get => Out.Value; set => Out.Value = value; }

    public void TestToggle() => Value = Value >= OnValue ? OffValue : OnValue;
}
