namespace Halcyra.Sessions;

/// <summary>What a component was like at one moment on the peer that decides about it. Such records are used again and again.</summary>
public abstract class BufferedState
{
    /// <summary>The network clock when it was sent.</summary>
    public float Time { get; set; }

    /// <summary>Before it is filled again: resets what the reading doesn't.</summary>
    public virtual void Clear() { }
}
