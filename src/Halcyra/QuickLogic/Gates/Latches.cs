namespace Halcyra.QuickLogic;

/// <summary>Takes over its data at the moment in which the edge rises, and keeps them.</summary>
public sealed class EdgeLatch : Device
{
    [QlInput("Edge")] public QlFloat Edge = new();
    [QlInput("Data")] public QlFloat Data = new();
    [QlOutput("Out")] public QlFloat Out = new();

    float previousEdge;

    protected override void UpdateLogicInternal()
    {
        if (previousEdge <= 0 && Edge.Value > 0) Out.Value = Data.Value;
        previousEdge = Edge.Value;
    }
}

/// <summary>Holds the first change of its input after a reset. The reset itself is a change if it was high, so that the next rise is ignored.</summary>
public sealed class SrLatch : Device
{
    [QlInput("In")] public QlFloat Input = new();
    [QlInput("Reset")] public QlFloat Reset = new();
    [QlOutput("Out")] public QlFloat Out = new();

    bool hasBeenSet;

    protected override void UpdateLogicInternal()
    {
        if (Reset.Value > 0)
        {
            hasBeenSet = false;
            Input.Value = 0; // What feeds it is heard again at the next question.
        }
        if (hasBeenSet || MathF.Abs(Out.Value - Input.Value) < 0.001f) return;
        hasBeenSet = true;
        Out.Value = Input.Value;
    }
}
