/*
 * Plays the reward sequence for dailies completed in a match. Show keeps the progression, writes
 * the headlines and starts Play, which fades in, counts both currencies up, pulses them, waits,
 * fades out and reports through OnClosed. ShowMoney reads the kept progression, so Show has to
 * come first. Count and wait run on unscaled time, so a changed time scale doesn't stretch them.
 */
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>After a match: the dailies that were completed in it, and the money they have brought.</summary>
[FindsParts]
public sealed class CompletedDailiesPanel : Component
{
    const float FadeDuration = 0.15f, PulseDuration = 0.2f;

    /// <summary>Seconds.</summary>
    public float RewardCountDuration = 2, CloseDelay = 1;

    public CanvasGroup Group = null!;
    public Label DailiesText = null!, SoftText = null!, HardText = null!;

    PlayerProgression progression = null!;

    public event Action? OnClosed;

    public void Show(PlayerProgression match)
    {
        progression = match;
        DailiesText.Text = string.Join('\n', match.CompletedDailies.Select(daily => daily.Difficulty == DailyDifficulty.High ? "Bonus daily completed!" : "Daily completed!"));
        // Written before the panel becomes active, so that it doesn't open with old amounts.
        ShowMoney(0);
        Object.IsActive = true;
        StartRoutine(Play());
    }

    IEnumerator<Wait> Play()
    {
        yield return Wait.For(UiEffects.Fade(UiEffects.FadeMode.FadeIn, Fade, fadeInDuration: FadeDuration, startScale: new(1.5f)));
        for (float time = 0; time < RewardCountDuration; time += Clock.UnscaledDelta)
        {
            ShowMoney(time / RewardCountDuration);
            yield return Wait.Frame;
        }
        // In the loop the share stays below 1, so the full amounts are written here. With a
        // duration of 0 the loop is skipped and this alone shows them.
        ShowMoney(1);
        foreach (var text in (Label[])[SoftText, HardText]) UiEffects.Pulsate(text, PulseDuration, 1, new(1.5f));
        yield return Wait.UnscaledSeconds(CloseDelay);
        yield return Wait.For(UiEffects.Fade(UiEffects.FadeMode.FadeOut, Fade, fadeOutDuration: FadeDuration));
        // Listeners run while the panel is still active.
        OnClosed.InvokeEach();
        Object.IsActive = false;
    }

    void Fade(float alpha, System.Numerics.Vector3 scale) => (Group.Alpha, Transform.LocalScale) = (alpha, scale);

    /// <summary>
    /// The part is the share of the reward to show: 0.5 of 2 seconds gives 0.25, and of 400 that is
    /// 100.
    /// </summary>
    void ShowMoney(float part)
    {
        Write(SoftText, CurrencyType.Soft);
        Write(HardText, CurrencyType.Hard);

        void Write(Label label, CurrencyType type) => label.Text = $"{MathF.Round(part * progression.GetDailyCurrencyReward(type)):N0}";
    }
}
