namespace Halcyra.Toolkit;

/// <summary>Parts of a wave between 0 and 1, over a time of 1.</summary>
public enum CurveType { RiseFall, FallRise, Rise, Fall }

/// <summary>Soft curves, and routines that follow them on scaled time.</summary>
public static class CurveTools
{
    public static float GetCurveValue(CurveType type, float t) => type switch
    {
        CurveType.RiseFall => (1 - MathF.Cos(MathF.Tau * t)) / 2,
        CurveType.FallRise => (1 + MathF.Cos(MathF.Tau * t)) / 2,
        CurveType.Rise => (1 - MathF.Cos(MathF.PI * t)) / 2,
        CurveType.Fall => (1 + MathF.Cos(MathF.PI * t)) / 2,
        _ => 0,
    };

    /// <summary>Quick at first, slow at the end.</summary>
    public static float BiasOne(float t) => 1 - (1 - t) * (1 - t);

    /// <summary>Reports waves of 0, 1, 0 from some point of the first one on, and the end of the last one exactly.</summary>
    public static IEnumerator<Wait> Pulsate(float startingTime, float timePerWave, float waves, Action<float> onValue)
    {
        for (float elapsed = 0; elapsed < timePerWave * waves; elapsed += Clock.Delta)
        {
            onValue(GetCurveValue(CurveType.RiseFall, startingTime + elapsed / timePerWave));
            yield return Wait.Frame;
        }
        onValue(GetCurveValue(CurveType.RiseFall, startingTime + waves));
    }

    public static IEnumerator<Wait> Pulsate(float timePerWave, float waves, Action<float> onValue) => Pulsate(0, timePerWave, waves, onValue);

    public static IEnumerator<Wait> PulsateOnce(float timePerWave, Action<float> onValue) => Pulsate(0, timePerWave, 1, onValue);

    /// <summary>From 0 to 1.</summary>
    public static IEnumerator<Wait> FadeIn(float duration, Action<float> onValue) => Pulsate(0, duration * 2, 0.5f, onValue);

    /// <summary>From 1 to 0.</summary>
    public static IEnumerator<Wait> FadeOut(float duration, Action<float> onValue) => Pulsate(0.5f, duration * 2, 0.5f, onValue);
}
