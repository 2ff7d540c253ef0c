namespace Runtime.Drawing;

/// <summary>Particles, trails and lines: made anew in each frame, and see-through.</summary>
public abstract class EffectRenderer : Renderer
{
    internal abstract void AddTo(EffectList list);
}
