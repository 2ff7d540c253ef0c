namespace Brakka.Menus;

static class PlayerColors
{
    const float LeastBrightness = 0.35f, MostWhite = 0.5f;

    /// <summary>The colour of a player or a team, bright enough for the dark plates of the display: pure blue isn't.</summary>
    public static Color OnDark(this Color color)
    {
        float brightness = 0.21f * color.R + 0.72f * color.G + 0.07f * color.B;
        return Color.Lerp(color, Color.White.WithAlpha(color.A), MostWhite * Math.Max(1 - brightness / LeastBrightness, 0));
    }
}
