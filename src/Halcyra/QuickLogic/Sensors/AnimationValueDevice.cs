/*
 * Compares its two fields in LateTick with what they were the tick before, and sends through
 * RefreshOutput when they differ.
 */
namespace Halcyra.QuickLogic;

/// <summary>Lets an animation send a signal: it moves these two fields.</summary>
public sealed class AnimationValueDevice : Device
{
    public bool EnableOutput;
    public float OutputValue = 1;

    [QlOutput("Out")] public QlFloat Output = new();

    bool wasEnabled;
    float previousValue;

    protected override void LateTick()
    {
        // While EnableOutput is off, a moving OutputValue sends nothing.
        if (EnableOutput != wasEnabled || EnableOutput && MathF.Abs(OutputValue - previousValue) > 0.0001f) RefreshOutput();
        (wasEnabled, previousValue) = (EnableOutput, OutputValue);
    }

    public void RefreshOutput() => Output.Value = EnableOutput ? OutputValue : 0;
}
