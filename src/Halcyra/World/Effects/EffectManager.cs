namespace Halcyra.World;

/// <summary>Has a place for whatever flies about in a scene.</summary>
public sealed class EffectManager : Manager<EffectManager>
{
    public override bool IsPersistentManager => false;

    public Transform EffectsRoot { get; set; } = null!;

    protected override void AwakeManager() => EffectsRoot = SceneObject.Create("Effects", Transform).Transform;
}
