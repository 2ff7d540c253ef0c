using System.Numerics;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Large words and signs come out of the screen and go again. A new one on the same object takes the place of the old.</summary>
static class Popping
{
    const float FadeTime = 0.3f, StartScale = 1.5f;

    /// <param name="stayTime">Seconds; none for what stays.</param>
    public static void Show(SceneObject shown, float? stayTime, float fadeTime = FadeTime, float startScale = StartScale)
    {
        shown.IsActive = true;
        var group = shown.GetOrAdd<CanvasGroup>();
        var mode = stayTime is null ? UiEffects.FadeMode.FadeIn : UiEffects.FadeMode.FadeIn | UiEffects.FadeMode.FadeOut;
        UiManager.StartUiRoutine(UiEffects.Fade(mode, Pose, null, fadeTime, fadeTime, stayTime ?? 0, new Vector3(startScale)), shown);

        void Pose(float alpha, Vector3 scale)
        {
            if (shown.Exists()) (group.Alpha, shown.Transform.LocalScale) = (alpha, scale);
        }
    }
}
