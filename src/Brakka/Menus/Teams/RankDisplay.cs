using Brakka.Leagues;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The letter of a grade on its colour, and perhaps a number beside it.</summary>
[FindsParts]
public sealed class RankDisplay : Component
{
    public Label RankText = null!;
    public Label? LevelText;

    public void Configure(Driver driver) => Configure(driver.Stats.Quality, driver.Stats.Level);

    public void Configure(Quality? quality, int level = 0)
    {
        if (LevelText.Exists()) LevelText.Text = $"{level}";
        if (!quality.Exists()) return;
        RankText.Text = quality.Letter;
        Get<Dye>()!.Hue = quality.Color;
    }
}
