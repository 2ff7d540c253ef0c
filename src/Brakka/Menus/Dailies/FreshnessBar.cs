/*
 * Reads the profile's freshness on every tick and redraws the bar, text and colour when the whole
 * number changes.
 */
using Brakka.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How fresh the player's garage is, out of 100.</summary>
[FindsParts]
public sealed class FreshnessBar : Component
{
    const int MaxFreshness = 100;

    public Image Value = null!, StatusImage = null!;
    public Label BarText = null!;

    /// <summary>
    /// No freshness from 0 up equals -1, so the first tick draws even an empty bar.
    /// </summary>
    int shown = -1;

    protected override void Tick()
    {
        // Rounded up: 0.001 still shows as 1, and 0 means that nothing is left. No profile counts
        // as 0.
        int freshness = (int)MathF.Ceiling((BrakkaPlayerProfile.Instance?.RetentionModule.Freshness ?? 0) * MaxFreshness);
        if (freshness != shown) Show(freshness);
    }

    void Show(int freshness)
    {
        shown = freshness;
        Value.FillAmount = (float)freshness / MaxFreshness;
        BarText.Text = $"{freshness}/{MaxFreshness}";
        StatusImage.Color = Palette.Get(freshness > 0 ? "Good" : "Off");
    }
}
