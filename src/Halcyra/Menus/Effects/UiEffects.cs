/*
 * Runs fades and pulses as routines that UiManager keeps for the object concerned. The overloads
 * with a Graphic start such a routine, while those that return an enumerator hold the steps and
 * report values to a callback. Both rest on Follow, which reads a curve by the unscaled time that
 * has passed. Buttons work differently: the alpha of their CanvasGroup draws nearer to its end
 * frame by frame.
 */
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Fades and pulses of what is seen, in real time. An object has one effect at a time: a new one takes the place of the old.</summary>
public static class UiEffects
{
    [Flags]
    public enum FadeMode { FadeIn = 1, FadeOut = 2 }

    public enum ButtonFadeMode { FadeIn, FadeOut }

    /// <summary>
    /// A button's alpha comes ever closer to its end without quite reaching it; from this distance
    /// on it is simply set.
    /// </summary>
    const float SameAlpha = 0.01f;

    /// <summary>The scale grows from the given one to its own, if one is given.</summary>
    public static void FadeIn(Graphic graphic, float duration, Vector3? startScale = null, Action? onCompleted = null) =>
        Fade(graphic, FadeMode.FadeIn, onCompleted, duration, startScale: startScale);

    public static void FadeOut(Graphic graphic, float duration, Vector3? endScale = null, Action? onCompleted = null) =>
        Fade(graphic, FadeMode.FadeOut, onCompleted, fadeOutDuration: duration, endScale: endScale);

    /// <summary>
    /// The duration counts for each way: 0.5 with a stay of 2 takes about 3 seconds.
    /// </summary>
    public static void FadeInOut(Graphic graphic, float duration, float stayTime, Action? onCompleted = null) =>
        Fade(graphic, FadeMode.FadeIn | FadeMode.FadeOut, onCompleted, duration, duration, stayTime);

    public static void Fade(Graphic graphic, FadeMode mode, Action? onCompleted = null, float fadeInDuration = 0, float fadeOutDuration = 0,
        float stayTime = 0, Vector3? startScale = null, Vector3? endScale = null)
    {
        // The colour is taken once, at the start: a colour set by others during the fade is
        // overwritten by the next step.
        var (color, rect) = (graphic.Color, graphic.Rect);
        UiManager.StartUiRoutine(Fade(mode, Show, onCompleted, fadeInDuration, fadeOutDuration, stayTime, startScale, endScale), graphic.Object);

        void Show(float alpha, Vector3 scale)
        {
            if (!graphic.Exists()) return;
            graphic.Color = color.WithAlpha(alpha);
            rect.Transform.LocalScale = scale;
        }
    }

    /// <summary>The steps alone, for whoever shows alpha and scale himself.</summary>
    public static IEnumerator<Wait> Fade(FadeMode mode, Action<float, Vector3> onUpdate, Action? onCompleted = null, float fadeInDuration = 0,
        float fadeOutDuration = 0, float stayTime = 0, Vector3? startScale = null, Vector3? endScale = null)
    {
        // Without a given scale both ends of the blend are one, so the scale is held at one.
        var (start, end) = (startScale ?? Vector3.One, endScale ?? Vector3.One);
        if (mode.HasFlag(FadeMode.FadeIn)) yield return Wait.For(Follow(CurveType.Rise, fadeInDuration, v => onUpdate(v, Vector3.Lerp(start, Vector3.One, v))));
        if (mode == (FadeMode.FadeIn | FadeMode.FadeOut)) yield return Wait.UnscaledSeconds(stayTime);
        // The value is both the alpha and the share of full scale: with an end scale of 2, a value
        // of 0.25 gives 1.75.
        if (mode.HasFlag(FadeMode.FadeOut)) yield return Wait.For(Follow(CurveType.Fall, fadeOutDuration, v => onUpdate(v, Vector3.Lerp(end, Vector3.One, v))));
        // Reached only when the steps run out: an effect that is stopped or replaced before
        // doesn't call it.
        onCompleted?.Invoke();
    }

    /// <summary>Between its own scale and the given one.</summary>
    public static void Pulsate(Graphic graphic, float timePerWave, float waves, Vector3 maxScale, Action? onCompleted = null)
    {
        var transform = graphic.Transform;
        UiManager.StartUiRoutine(Pulsate(timePerWave, waves, maxScale, scale => transform.LocalScale = scale, onCompleted), graphic.Object);
    }

    public static IEnumerator<Wait> Pulsate(float timePerWave, float waves, Vector3 maxScale, Action<Vector3> onUpdate, Action? onCompleted = null)
    {
        yield return Wait.For(Follow(CurveType.RiseFall, timePerWave, v => onUpdate(Vector3.Lerp(Vector3.One, maxScale, v)), waves));
        onCompleted?.Invoke();
    }

    /// <summary>Reports a curve in every frame, and its end exactly.</summary>
    static IEnumerator<Wait> Follow(CurveType curve, float timePerWave, Action<float> onValue, float waves = 1)
    {
        // With 0.5 seconds per wave and 3 waves it runs for 1.5 seconds; at 0.75 the curve is
        // asked for 1.5, the middle of the second wave. With a time of 0 the loop is skipped, so
        // nothing is divided by it.
        for (float elapsed = 0; elapsed < timePerWave * waves; elapsed += Clock.UnscaledDelta)
        {
            onValue(CurveTools.GetCurveValue(curve, elapsed / timePerWave));
            yield return Wait.Frame;
        }
        onValue(CurveTools.GetCurveValue(curve, waves));
    }

    /// <summary>Fades a button if it isn't as wanted; hidden, it can't be pressed.</summary>
    public static void FadeButton(Button button, bool shouldBeVisible, float fadeSpeed)
    {
        button.Object.IsActive = true;
        // Interactable tells which way the last fade went, so repeated calls with the same wish
        // don't start it again.
        if (button.Interactable != shouldBeVisible) FadeButton(button, shouldBeVisible ? ButtonFadeMode.FadeIn : ButtonFadeMode.FadeOut, fadeSpeed);
    }

    public static void FadeButton(Button button, ButtonFadeMode mode, float fadeSpeed)
    {
        UiManager.StopUiRoutines(button.Object);
        button.Tints.Disabled = button.Tints.Normal; // It fades instead of changing its colour.
        button.Interactable = mode == ButtonFadeMode.FadeIn;
        UiManager.StartUiRoutine(UpdateButtonFade(button, mode, fadeSpeed), button.Object);
    }

    static IEnumerator<Wait> UpdateButtonFade(Button button, ButtonFadeMode mode, float fadeSpeed)
    {
        float end = mode == ButtonFadeMode.FadeIn ? 1 : 0;
        var group = button.Object.GetOrAdd<CanvasGroup>();
        while (Math.Abs(group.Alpha - end) > SameAlpha)
        {
            // Takes a share of what is left: with a delta of 0.02 and a speed of 5 that is a
            // tenth, so 1 becomes 0.9, then 0.81. The speed must be above 0, or the loop wouldn't
            // end.
            group.Alpha = Maths.Lerp(group.Alpha, end, Clock.UnscaledDelta * fadeSpeed);
            yield return Wait.Frame;
        }
        group.Alpha = end;
    }
}
