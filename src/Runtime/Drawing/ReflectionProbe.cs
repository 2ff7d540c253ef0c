namespace Runtime.Drawing;

/// <summary>
/// The surroundings of a place, for paint and glass to mirror: set its texture as the "_ReflectionMap" of a material. The
/// picture is taken once, when the scene is first drawn.
/// </summary>
public sealed class ReflectionProbe : Component
{
    internal static readonly List<ReflectionProbe> Running = [];

    readonly Panorama panorama = new();

    /// <summary>What doesn't move: a car has no place in the reflections of others.</summary>
    public LayerMask Layers = LayerMask.All;

    public Texture Texture => panorama;

    /// <summary>What a material without a picture of its own mirrors: the first one, once it was taken.</summary>
    internal static Texture? Common => Running.Count > 0 && Running[0].panorama.IsTaken ? Running[0].panorama : null;

    internal void TakeIfDue(SceneRenderer renderer)
    {
        if (!panorama.IsTaken) panorama.Take(renderer, Transform.Position, Layers);
    }

    protected internal override void OnActivated() => Running.Add(this);
    protected internal override void OnDeactivated() => Running.Remove(this);
}
