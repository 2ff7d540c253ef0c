using Halcyra.World;

namespace Halcyra.QuickLogic;

/// <summary>Sets off an explosion each time it works while its input is high.</summary>
public sealed class ExplosionDevice : Device
{
    public Explosion? Explosion;

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Input.Value >= High) Explosion.OrNull()?.Explode();
    }
}
