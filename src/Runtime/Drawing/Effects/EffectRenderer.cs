namespace Runtime.Drawing;

/// <summary>Particles, trails and lines: made anew in each frame, and see-through.</summary>
public abstract class EffectRenderer : Renderer
{
    /// <summary>Whatever is in the air is drawn over it.</summary>
    internal virtual bool LiesOnGround => false;

    internal abstract void AddTo(EffectList list);
}
