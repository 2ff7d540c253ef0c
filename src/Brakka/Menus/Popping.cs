using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Large words and signs come out of the screen and go again. A new one on the same object takes the place of the old. It
/// runs on the clock of the match, and leaves no garbage however often it begins.
/// </summary>
public sealed class Popping : Component
{
    const float FadeTime = 0.3f, StartScale = 1.5f;

    float fadeTime, stayTime, startScale, pulseScale;
    double start;
    bool waits;

    /// <param name="stayTime">Seconds; without an end for what stays.</param>
    /// <param name="waits">Until it can be seen. Otherwise nobody hears later what happened while the display was hidden.</param>
    public static void Show(SceneObject shown, float stayTime, float fadeTime = FadeTime, float startScale = StartScale, bool waits = false)
    {
        shown.IsActive = true;
        var popping = shown.GetOrAdd<Popping>();
        (popping.fadeTime, popping.stayTime, popping.startScale, popping.pulseScale) = (fadeTime, stayTime, startScale, 1);
        popping.Begin(waits);
    }

    /// <summary>Becomes larger for a moment.</summary>
    public static void Pulsate(SceneObject shown, float time, float scale)
    {
        var popping = shown.GetOrAdd<Popping>();
        (popping.fadeTime, popping.stayTime, popping.startScale, popping.pulseScale) = (time, float.PositiveInfinity, 1, scale);
        popping.Begin(waitsToBeSeen: false);
    }

    protected override void Tick()
    {
        if (waits) (waits, start) = (false, Clock.Time);
        float time = (float)(Clock.Time - start), left = fadeTime + stayTime + fadeTime - time;
        if (left <= 0) Object.IsActive = false;
        else Pose(time, left);
        if (float.IsPositiveInfinity(left) && time >= fadeTime) IsEnabled = false;
    }

    void Begin(bool waitsToBeSeen)
    {
        (IsEnabled, waits, start) = (true, waitsToBeSeen, Clock.Time);
        Pose(0, float.PositiveInfinity);
    }

    void Pose(float time, float left)
    {
        float come = Math.Clamp(time / fadeTime, 0, 1), rest = (1 - come) * (1 - come);
        float pulse = 1 + (pulseScale - 1) * MathF.Sin(come * MathF.PI);
        Transform.LocalScale = new(Maths.Lerp(1, startScale, rest) * pulse);
        if (pulseScale == 1) Object.GetOrAdd<CanvasGroup>().Alpha = Math.Min(come, Math.Clamp(left / fadeTime, 0, 1));
    }
}
