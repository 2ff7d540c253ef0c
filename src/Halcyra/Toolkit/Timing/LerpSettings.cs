namespace Halcyra.Toolkit;

public enum LerpMethod
{
    /// <summary>The same distance every second.</summary>
    Linear,

    /// <summary>A share of what is left: quick at first, slow at the end.</summary>
    Smoothed,
    Instant,
}

/// <summary>How values move. Several smoothers may share one; a change counts from the next step on.</summary>
public sealed class LerpSettings
{
    public LerpMethod Method = LerpMethod.Smoothed;
    public float Speed = 12;
    public TimeSpace TimeSpace;

    public LerpSettings() { }

    public LerpSettings(LerpMethod method, float speed, TimeSpace timeSpace) => (Method, Speed, TimeSpace) = (method, speed, timeSpace);

    /// <summary>Linear, over a distance of 1 in the given seconds.</summary>
    public LerpSettings(float duration, TimeSpace timeSpace) : this(LerpMethod.Linear, 1 / duration, timeSpace) { }

    /// <summary>Seconds for a distance of 1, as another view of the speed.</summary>
    public float Duration
    {
        get => Speed > 0 ? 1 / Speed : float.PositiveInfinity;
        set => Speed = value > 0 ? 1 / value : float.PositiveInfinity;
    }
}
