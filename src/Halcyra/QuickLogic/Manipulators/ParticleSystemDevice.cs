using Runtime.Drawing;

namespace Halcyra.QuickLogic;

/// <summary>Lets sparks or smoke come while its input is high.</summary>
public sealed class ParticleSystemDevice : Device
{
    public ParticleEffect? Target;
    public PlaybackBehaviour InputBehaviour = PlaybackBehaviour.StopOnInputLoss;

    /// <summary>When it stops, what flies about is gone at once.</summary>
    public bool ClearsOnStop;
    public bool PlayWithChildren;

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Input.Value >= High) Target.OrNull()?.Play(PlayWithChildren);
        else if (InputBehaviour == PlaybackBehaviour.StopOnInputLoss) Target.OrNull()?.Stop(PlayWithChildren, ClearsOnStop);
    }
}
